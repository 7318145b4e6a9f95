/*
 * Lists by name the properties that a decision tree may set, each with a typed setter. DataAccess
 * looks its entry up once its fields are read, and uses ValueType to read the leaves of a JSON
 * tree. When it processes the binding, FindOwner picks the object and Write sets the value.
 * FindOwner has to come first, because Write casts the owner without checking it.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;

namespace Game.Promotions.Data;

/// <summary>A property that a <see cref="DataAccess"/> may write. Campaigns can be downloaded, so there are these and no others.</summary>
internal sealed record BindableProperty(Type OwnerType, Type ValueType, Action<object, object> Write)
{
    /// <summary>
    /// The key is the bare property name, without its owner's type. A second entry of the same
    /// name, for another type, would silently replace the first. Renaming a property in code
    /// changes its key too, and content that still uses the old name would no longer find it.
    /// </summary>
    private static readonly Dictionary<string, BindableProperty> all = new()
    {
        [nameof(OfferConfig.ShouldInstanceOffer)] = Of<OfferConfig, bool>(static (offer, value) => offer.ShouldInstanceOffer = value),
        [nameof(OfferConfig.IsEnabled)] = Of<OfferConfig, bool>(static (offer, value) => offer.IsEnabled = value),
        [nameof(OfferConfig.IsAuto)] = Of<OfferConfig, bool>(static (offer, value) => offer.IsAuto = value),
        [nameof(OfferConfig.IsVisible)] = Of<OfferConfig, bool>(static (offer, value) => offer.IsVisible = value),
        [nameof(OfferConfig.OfferPriority)] = Of<OfferConfig, int>(static (offer, value) => offer.OfferPriority = value),
        [nameof(OfferConfig.DisplayConfigs)] = Of<OfferConfig, PromotionDisplayConfig[]>(static (offer, value) => offer.DisplayConfigs = value),
        [nameof(OfferConfig.ActionConfigs)] = Of<OfferConfig, ActionConfig[]>(static (offer, value) => offer.ActionConfigs = value),
        [nameof(OfferConfig.StoreChanges)] = Of<OfferConfig, StoreChanges[]>(static (offer, value) => offer.StoreChanges = value),
        [nameof(OfferConfig.NotificationConfigs)] = Of<OfferConfig, NotificationConfig[]>(static (offer, value) => offer.NotificationConfigs = value),

        [nameof(ProductText.OriginalString)] = Of<ProductText, string>(static (text, value) => text.OriginalString = value),
        [nameof(ProductText.LocalizeString)] = Of<ProductText, bool>(static (text, value) => text.LocalizeString = value),
        [nameof(ProductTextComponent.Operation)] = Of<ProductTextComponent, ProductInfoOperation>(static (text, value) => text.Operation = value),
        [nameof(ActionComponent.ActionID)] = Of<ActionComponent, string>(static (button, value) => button.ActionID = value),
        [nameof(Label.Text)] = Of<Label, string>(static (label, value) => label.Text = value),
        [nameof(Label.FontSize)] = Of<Label, float>(static (label, value) => label.FontSize = value),
        [nameof(Graphic.Color)] = Of<Graphic, Color>(static (graphic, value) => graphic.Color = value),
        [nameof(Image.Sprite)] = Of<Image, Sprite>(static (image, value) => image.Sprite = value),
        [nameof(UIRect.AnchoredPosition)] = Of<UIRect, Vector2>(static (rect, value) => rect.AnchoredPosition = value),
        [nameof(Transform.LocalScale)] = Of<Transform, Vector3>(static (place, value) => place.LocalScale = value),
        [nameof(Transform.LocalRotation)] = Of<Transform, Quaternion>(static (place, value) => place.LocalRotation = value),
    };

    /// <summary>
    /// Null for a name that isn't listed; DataAccess then writes nothing and logs a warning once.
    /// </summary>
    public static BindableProperty Find(string name) => all.GetValueOrDefault(name);

    /// <summary>The target if it has this property, or else the component on it that does.</summary>
    public EngineObject FindOwner(EngineObject target) =>
        OwnerType.IsInstanceOfType(target) ? target : (target as SceneObject)?.Components.FirstOrDefault(OwnerType.IsInstanceOfType);

    /// <summary>
    /// Hides the two types behind object, so that setters of different types fit in one dictionary.
    /// </summary>
    private static BindableProperty Of<TOwner, TValue>(Action<TOwner, TValue> write) => new(typeof(TOwner), typeof(TValue), (owner, value) =>
    {
        // Null or a value of another type is dropped, which is how a tree without a fitting value
        // leaves the property alone. Nothing is converted: an int 12 doesn't set FontSize, which
        // takes a float.
        if (value is TValue fitting) write((TOwner)owner, fitting);
    });
}
