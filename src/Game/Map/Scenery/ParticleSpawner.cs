using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Game.Core.Pools;
using Game.UI.Placement;

namespace Game.Map.Scenery;

/// <summary>A kind of effect in the map's scenery, such as the smoke of a chimney.</summary>
public sealed class SagamapParticleIdentifier : DataAsset
{
    [Field] private ParticleController particleTemplate;
    [Field] private int initialPoolSize = 1;

    public ParticleController ParticleTemplate => particleTemplate;
    public int InitialPoolSize => initialPoolSize;
}

/// <summary>Starts its effect afresh each time it is taken from the pool.</summary>
public sealed class ParticleController : Behaviour, IOnSpawn
{
    void IOnSpawn.OnSpawn()
    {
        foreach (ParticleEmitter emitter in GetComponentsInChildren<ParticleEmitter>()) emitter.Play();
    }
}

/// <summary>Shows an effect while its rectangle is in view. All spawners of a kind share a pool, which goes with the scene.</summary>
public sealed class ParticleSpawner : InterfaceBehaviour, IParticleSpawner
{
    [Field] private SagamapParticleIdentifier particle;
    [Field] private Vector3 scale = Vector3.One, offset;

    private ParticleController particleInstance;

    public UIRect SpawnerRect => UIRect;
    public bool IsShowing => particleInstance != null;

    public bool Show()
    {
        if (IsShowing) return false;
        particleInstance = SimplePool.Spawn(particle.ParticleTemplate, Transform);
        particleInstance.Transform.LocalPosition = offset;
        particleInstance.Transform.LocalScale = scale;
        return true;
    }

    public bool Hide()
    {
        if (!IsShowing) return false;
        SimplePool.Despawn(particleInstance);
        particleInstance = null;
        return true;
    }

    protected override void Initialize()
    {
        SimplePool.Preload(particle.ParticleTemplate, particle.InitialPoolSize, SceneObject.Scene, allowDestroying: true);
        ParticlesManager manager = SagaMapService.Instance.ParticlesManager;
        manager.ParticleSpawnerEnabled(this);
        Life.AtEnd(() => manager.ParticleSpawnerDisabled(this));
    }
}
