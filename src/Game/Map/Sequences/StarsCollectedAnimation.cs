using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Game.Audio;
using Game.Core.Pools;
using Game.Progression.StarRoad;
using Game.UI;
using Game.UI.Marks;
using Game.Variables;

namespace Game.Map.Sequences;

/// <summary>Flies the stars that a level has just brought from its stop to the star road's button, where each is counted.</summary>
public sealed class StarsCollectedAnimation : Behaviour
{
    private const int MostStars = 3;
    private const float ExplosionSeconds = 2;

    [Field] private StarRoadButtonVariable starRoadButton;
    [Field] private CollectingStarVFX vfxStarTemplate;
    [Field] private SceneObject vfxExplosionTemplate;
    [Field] private CameraVariable mainCamera;
    [Field] private AudioEvent starsFlowingSound;
    [Field] private float duration = 1.2f;
    [Field] private float starsLaunchInterval = 0.15f;

    private int starsUnderWay;

    public bool IsPlaying => starsUnderWay > 0;

    public void StartAnimation(LevelLauncher origin, int count)
    {
        if (count == 0 || starRoadButton.Value == null || !UIMark.ContainsAny(UITag.StarRoadButtonStar)) return; // the road may not be open yet
        starsFlowingSound.Trigger(1);
        starsUnderWay = Math.Min(count, MostStars);
        for (int i = 0; i < starsUnderWay; i++)
        {
            Vector3 place = origin.StarImages[starsUnderWay - 1 - i].Transform.Position;
            Tween.Call(starsLaunchInterval * i, () => Launch(place)).OwnedBy(this);
        }
    }

    protected override void Initialize() => SimplePool.Preload(vfxExplosionTemplate, MostStars, SceneObject.Scene, allowDestroying: true);

    private void Launch(Vector3 placeOnMap)
    {
        Transform icon = UIMark.GetComponentInTag<Transform>(UITag.StarRoadButtonStar);
        CollectingStarVFX star = Instantiate(vfxStarTemplate, Transform);
        star.Transform.Position = mainCamera.Value.WorldToScreen(placeOnMap) with { Z = 0 };
        star.DOBezierPath(Transform.InverseTransformPoint(icon.Position), duration, () =>
        {
            starsUnderWay--;
            starRoadButton.Value.StarCollected();
            SimplePool.Spawn(vfxExplosionTemplate, icon).DespawnAfterSeconds(ExplosionSeconds);
        });
    }
}

/// <summary>A star in flight, with its trail. A press has it arrive at once.</summary>
public sealed class CollectingStarVFX : Behaviour
{
    private const float SecondsAfterArrival = 2;

    [Field] private SceneObject star;
    [Field] private ParticleEmitter trail;
    /// <summary>How far it swings out to the right as it leaves, and comes from below as it arrives.</summary>
    [Field] private float swing = 200;

    /// <param name="destination">In its parent's units.</param>
    public void DOBezierPath(Vector3 destination, float duration, Action onComplete)
    {
        Vector3 start = Transform.LocalPosition;
        CubicPath path = new(start, start + swing * Vector3.UnitX, destination - swing * Vector3.UnitY, destination);
        Tween flight = Transform.Follow(path, duration).WithEase(Ease.SineIn).OnComplete(() =>
        {
            star.SetActive(false);
            trail.Stop();
            Tween.Call(SecondsAfterArrival, () => Destroy(SceneObject)).OwnedBy(this);
            onComplete();
        });
        SkipInput.OnTriggeredEvent += flight.Complete;
        Life.AtEnd(() => SkipInput.OnTriggeredEvent -= flight.Complete);
    }
}
