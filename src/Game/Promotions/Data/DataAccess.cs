using System.Numerics;
using System.Runtime.Serialization;
using Engine.Content;
using Engine.Drawing;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;

namespace Game.Promotions.Data;

/// <summary>Lets a property of an offer, or of a part of its layout, depend on the player: a tree of decisions picks its value.</summary>
[Fields]
public sealed class DataAccess : IFieldListener
{
    /// <summary>All that a tree in XML may be made of.</summary>
    private static readonly Type[] dataAccessableTypes =
    [
        typeof(List<string>), typeof(Color), typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(List<DataNode>), typeof(OfferType),
        typeof(StoreChanges[]), typeof(ProductInfoOperation), typeof(IntUserPropertyInfo), typeof(FloatUserPropertyInfo), typeof(BoolUserPropertyInfo),
        typeof(StringUserPropertyInfo), typeof(DateTimeUserPropertyInfo), typeof(DisplayType), typeof(PromotionDisplayConfig[]), typeof(ActionConfig[]),
    ];

    private const int MostNodes = 1000;

    private static readonly Lazy<DataContractSerializer> xml = new(static () => new(typeof(DataNode), dataAccessableTypes));

    /// <summary>The tree as JSON.</summary>
    [Field(Optional = true)] private EmbeddedJson jsonSerializedData;

    /// <summary>Else the tree as XML, in Base64.</summary>
    [Field] private string serializedData = "";

    private BindableProperty property;
    private bool isUseless;

    /// <summary>Whose property it is; that of whoever holds the binding, unless told.</summary>
    [Field(Optional = true)] public EngineObject TargetObject { get; private set; }

    /// <summary>One of those that <see cref="BindableProperty"/> lists.</summary>
    [Field] public string PropertyName { get; private set; } = "";

    public DataNode RootNode { get; private set; }

    /// <summary>Works out the value and writes it. Where the tree has none that fits, the property stays as it is.</summary>
    public void Process(EngineObject holder)
    {
        if (isUseless) return;
        if (property?.FindOwner(TargetObject != null ? TargetObject : holder) is { } owner) property.Write(owner, RootNode?.Resolve());
        else
        {
            isUseless = true; // some are asked in every frame
            Log.Warning("DataAccess: PropertyInfo not defined");
        }
    }

    void IFieldListener.AfterFieldsRead()
    {
        property = BindableProperty.Find(PropertyName);
        if (jsonSerializedData != null) RootNode = DataNode.Read(jsonSerializedData.Node, property?.ValueType);
        else if (serializedData != "") RootNode = (DataNode)xml.Value.ReadObject(new MemoryStream(Convert.FromBase64String(serializedData)));

        int left = MostNodes;
        if (RootNode?.HasAtMost(ref left) != false) return;
        RootNode = null;
        throw new ContentException($"The tree of {PropertyName} leads back to itself, or has more than {MostNodes} nodes.");
    }
}
