using System.Runtime.Serialization;
using Game.Promotions.Data;

namespace Game.Promotions.Offers;

/// <summary>A switch of a display that may leave the decision to the component that shows it.</summary>
public enum TernaryBoolean { Default = 0, Yes = 10, No = 20 }

/// <summary>One way in which an offer is shown, as it is authored.</summary>
[Fields, DataContract]
public sealed class PromotionDisplayConfig
{
    [Field(Optional = true)] private EmbeddedJson setsData;

    [Field, DataMember] public DisplayType Type { get; private set; } = new();

    /// <summary>The template of its layout.</summary>
    [Field, DataMember] public string AssetPath { get; private set; } = "";

    [Field, DataMember] public TernaryBoolean SendAnalyticsEvents { get; private set; }
    [Field, DataMember] public TernaryBoolean KeepInFocusIfDeactivatedWhileOnFocus { get; private set; }

    /// <summary>The flags, numbers and texts that fill the layout, by the names of its sets; nothing if there are none.</summary>
    public IReadOnlyDictionary<string, object> SetsData =>
        field ??= setsData?.Node.Members.ToDictionary(static set => set.Key, static set => EmbeddedJson.PlainValueOf(set.Value));
}

/// <summary>A display of a running offer. It is made anew ever so often, so ask the offer for it each time.</summary>
[DataContract]
public sealed class PromotionDisplay
{
    public PromotionDisplay(PromotionDisplayConfig config, string offerId) => SetState(config, offerId);

    /// <summary>The template of its layout.</summary>
    [DataMember] public string DisplayName { get; private set; }

    [DataMember] public DisplayType DisplayType { get; private set; }
    [DataMember] public string OfferId { get; private set; }
    [DataMember] public TernaryBoolean SendAnalyticsEvents { get; private set; }
    [DataMember] public TernaryBoolean KeepInFocusIfDeactivatedWhileOnFocus { get; private set; }

    /// <summary>Whether the player has seen it since the offer became active or its popup trigger fired.</summary>
    [DataMember] public bool Shown { get; set; }

    /// <summary>Whether a display's switch is on, given that of the component that shows it.</summary>
    public static bool IsOn(TernaryBoolean ofDisplay, TernaryBoolean ofComponent) =>
        (ofDisplay == TernaryBoolean.Default ? ofComponent : ofDisplay) == TernaryBoolean.Yes;

    internal void SetState(PromotionDisplayConfig config, string offerId)
    {
        DisplayName = config.AssetPath;
        DisplayType = config.Type;
        OfferId = offerId;
        SendAnalyticsEvents = config.SendAnalyticsEvents;
        KeepInFocusIfDeactivatedWhileOnFocus = config.KeepInFocusIfDeactivatedWhileOnFocus;
    }
}
