using Engine.Drawing;
using Engine.Interface;
using Game.Core;
using Game.Variables;

namespace Game.UI.Placement;

/// <summary>Has a particle effect that is only worth its work while it is seen. Showing what shows, or hiding what is hidden, does nothing.</summary>
public interface IParticleSpawner
{
    UIRect SpawnerRect { get; }
    bool Show();
    bool Hide();
}

/// <summary>Lets the map's particle effects play only while they are on the screen.</summary>
public sealed class ParticlesManager : DataAsset, IOnUpdate
{
    [Field] private CameraVariable sagaMapCamera;

    private readonly List<IParticleSpawner> activeSpawners = [];

    public void Initialize() => BehaviourEvents.Instance.SubscribeToUpdateLoop(this);
    public void Teardown()
    {
        if (!ApplicationEvents.IsQuitting) BehaviourEvents.Instance.UnsubscribeToUpdateLoop(this);
    }

    public void ParticleSpawnerEnabled(IParticleSpawner spawner) => activeSpawners.Add(spawner);
    public void ParticleSpawnerDisabled(IParticleSpawner spawner) => activeSpawners.Remove(spawner);

    public void OnUpdate()
    {
        Camera camera = sagaMapCamera.Value;
        for (int i = 0; i < activeSpawners.Count; i++)
        {
            if (activeSpawners[i].SpawnerRect.IsVisibleFrom(camera)) activeSpawners[i].Show();
            else activeSpawners[i].Hide();
        }
    }
}
