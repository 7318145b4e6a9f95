using Game.Promotions.Data;

namespace Game.Promotions.Layouts;

/// <summary>Lets parts of a layout depend on the player.</summary>
public sealed class DataAccessComponent : ReloadableComponent
{
    [Field] public Dictionary<string, DataAccess> DataAccessDictionary { get; private set; } = [];

    public override void ReloadComponent()
    {
        foreach (DataAccess binding in DataAccessDictionary.Values) binding.Process(SceneObject);
        IsReady = true;
    }
}
