using Game.Core.Bootstrap;

namespace Game.UI;

/// <summary>Makes the object that brings the player's keys to the screens, for the whole run.</summary>
public sealed class EventSystemBootstrap : BootstrapServiceBase<EventSystemBootstrap>
{
    [Field] private SceneObject eventSystemPrefab;

    public override void Initialize() => KeepAcrossScenes(Instantiate(eventSystemPrefab));
}
