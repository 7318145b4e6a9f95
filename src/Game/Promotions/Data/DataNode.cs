using System.Runtime.Serialization;
using Engine.Content;

namespace Game.Promotions.Data;

/// <summary>A decision, which reads a value of the game and takes the first entry whose condition it meets; or, without entries, a leaf.</summary>
[DataContract]
public sealed class DataNode
{
    [DataMember] private List<DataNode> Entries { get; set; }
    [DataMember] private DataNode Default { get; set; }
    [DataMember] private object Value { get; set; }

    /// <summary>When this node is taken, as an entry of its parent.</summary>
    [DataMember] private UserPropertyInfo UserPropertyInfo { get; set; }

    [DataMember] private int MethodId { get; set; }
    [DataMember] private object[] Parameters { get; set; }

    /// <summary>With one, the game is asked once, and again only after one of the reset events.</summary>
    [DataMember] private string PersistenceKey { get; set; }

    [DataMember] private string[] PersistenceResetEvents { get; set; }

    /// <param name="valueType">What the leaves hold; plain values if that is not known.</param>
    public static DataNode Read(ContentNode node, Type valueType)
    {
        return new()
        {
            Entries = Member(nameof(Entries))?.Items.Select(entry => Read(entry, valueType)).ToList(),
            Default = Member(nameof(Default)) is { } otherwise ? Read(otherwise, valueType) : null,
            Value = Member(nameof(Value)) is not { } value ? null
                : valueType == null ? EmbeddedJson.PlainValueOf(value) : ContentReader.ReadAlone(valueType, value),
            UserPropertyInfo = Typed<UserPropertyInfo>(nameof(UserPropertyInfo)),
            MethodId = Typed<int>(nameof(MethodId)),
            Parameters = Member(nameof(Parameters))?.Items.Select(EmbeddedJson.PlainValueOf).ToArray(),
            PersistenceKey = Typed<string>(nameof(PersistenceKey)),
            PersistenceResetEvents = Typed<string[]>(nameof(PersistenceResetEvents)),
        };

        ContentNode Member(string name) => node[name] is { Kind: not NodeKind.Null } member ? member : null;

        T Typed<T>(string name) => Member(name) is { } member ? (T)ContentReader.ReadAlone(typeof(T), member) : default;
    }

    /// <summary>Whether it is whole, with no more than so many nodes. One that leads back to itself has no end of them.</summary>
    internal bool HasAtMost(ref int left)
    {
        if (--left < 0 || Default?.HasAtMost(ref left) == false) return false;
        foreach (DataNode entry in Entries ?? [])
        {
            if (entry?.HasAtMost(ref left) != true) return false;
        }
        return true;
    }

    public object Resolve()
    {
        if (Entries != null && ReadGameValue() is { } value)
        {
            foreach (DataNode entry in Entries)
            {
                if (entry.UserPropertyInfo?.Check(value) == true) return entry.Resolve();
            }
        }
        return Default != null ? Default.Resolve() : Value;
    }

    private object ReadGameValue()
    {
        if (string.IsNullOrEmpty(PersistenceKey)) return AskGame();
        DataAccessPersistenceManager memory = PromoSystem.Instance.DataAccessPersistenceManager;
        if (memory.TryToGetPersistenceInfo(PersistenceKey, out PersistenceInfo remembered)) return remembered.Value;
        object value = AskGame();
        memory.StoreDataAccessPersistenceInfo(PersistenceKey, PersistenceResetEvents, value);
        return value;
    }

    /// <summary>What the game fails to tell counts as no value: an offer is no reason for a match or a save to fail.</summary>
    private object AskGame()
    {
        object value = null;
        Guard.Call(() => value = PromoManager.Instance.DataAccessDelegate.Execute(MethodId, Parameters));
        return value;
    }
}
