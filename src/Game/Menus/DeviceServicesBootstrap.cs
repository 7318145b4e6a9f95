using Engine.Content;
using Game.Core.Bootstrap;
using Game.Debug;

namespace Game.Menus;

/// <summary>Makes the object on which reminders and the services library live, for the whole run.</summary>
[DebuggableClass("Services Library")]
public sealed class DeviceServicesBootstrap : AssetServiceBase
{
    [Field] private SceneObject services;

    private SceneObject shownTestView;

    public override void Initialize()
    {
        KeepAcrossScenes(Instantiate(services));
        DebugMenu.RegisterDebuggableObject(this);
    }

    [DebuggableAction("Toggle Test View")]
    public void ToggleTestView()
    {
        if (shownTestView == null) shownTestView = Instantiate(Templates.Get("ServicesTestView"));
        else Destroy(shownTestView);
    }
}
