using Game.Core.Bootstrap;

namespace Game.Menus;

/// <summary>Makes the object on which reminders and the services library live, for the whole run.</summary>
public sealed class DeviceServicesBootstrap : AssetServiceBase
{
    [Field] private SceneObject services;

    public override void Initialize() => KeepAcrossScenes(Instantiate(services));
}
