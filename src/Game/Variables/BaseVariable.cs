using Game.Persistence;
using Game.Variables.History;

namespace Game.Variables;

/// <summary>
/// A named, observable value that parts of the game share without knowing each other.
/// It starts each run at its initial value; only its owner loads and saves it.
/// </summary>
public abstract class BaseVariable : DataAsset, ISerializableAsset
{
    [Field(Saved = false)] private string serializationKey = "";
    [Field(Saved = false)] private bool serializeAsJson;

    protected IHistoryElement historyElement;

    /// <summary>Raised after every change, with the variable itself.</summary>
    public event Action<BaseVariable> OnUntypedValueChanged;

    public virtual string SerializationKey => serializationKey;

    /// <summary>Whether the player data stores this variable as JSON text rather than by its own <see cref="Save"/>.</summary>
    public bool SerializeAsJson => serializeAsJson;

    protected override void OnAssetEnabled() => ResetVariable();

    /// <summary>The variable's undo history, always the same one.</summary>
    public virtual IHistoryElement GetHistoryElement()
    {
        Log.Error("Can't get history element from a BaseVariable object. Call it on derived classes only.");
        return null;
    }

    /// <summary>Reads the value stored under the key followed by the asset's name.</summary>
    public virtual void Load(string key, string domain, PersistenceScope scope, string userId) =>
        Log.Error("Load not supported for this variable type.");

    /// <summary>Silently returns to the initial value.</summary>
    public virtual void ResetVariable() => Log.Error("Reset not supported for this variable type.");

    public virtual void Save(string key, string domain, PersistenceScope scope, string userId) =>
        Log.Error("Save not supported for this variable type.");

    /// <summary>The current value as text, for the debug tools.</summary>
    public virtual string ValuesAsString()
    {
        Log.Error("ValuesAsString not supported for this variable type.");
        return "";
    }

    public virtual void Delete(string key, string domain, PersistenceScope scope, string userId) =>
        Log.Error("DeleteStoreData not supported for this variable type.");

    protected void FireOnUntypedValueChanged() => OnUntypedValueChanged?.Invoke(this);
}
