using System.Collections;
using System.Numerics;
using Engine.Interface;
using Game.Core.Pools;
using Game.UI.Flights;
using Game.UI.Marks;
using Game.Variables;

namespace Game.Map.Cities;

/// <summary>Flies a city's prize from the map to the controls: coins to the album, hearts to the lives.</summary>
public sealed class CityPrizeCanvasAnimation : Behaviour
{
    private const int Items = 5, Explosions = 10;
    private const float ExplosionSeconds = 3;

    [Field] private ItemsMoveWithEmphasisAnimation coinAnimation, heartAnimation;
    [Field] private SceneObject explosionTemplate;
    [Field] private CameraVariable sagaMapCamera;
    /// <summary>Seconds in which the player sees the full lives before anything else comes.</summary>
    [Field] private float nextLevelDelay = 1.5f;

    private bool isFlying, isSkipped;

    /// <summary>Steps of a routine that fly the prize and give it.</summary>
    public IEnumerator Animate(CityPrize prize)
    {
        (isFlying, isSkipped) = (true, false);
        SimplePool.Preload(explosionTemplate, Explosions, SceneObject.Scene, allowDestroying: true);
        Vector3 start = sagaMapCamera.Value.WorldToScreen(prize.Transform.Position) with { Z = 0 };
        prize.SceneObject.SetActive(false);
        Fly(coinAnimation, start, UITag.WorldTourButton, -80, 250, null);
        Fly(heartAnimation, start, UITag.WalletHeartIcon, -40, 280, () => isFlying = false);
        while (isFlying) yield return null;
        CityPrize.Give();
        for (float end = Time.Now + nextLevelDelay; Time.Now < end && !isSkipped;) yield return null;
    }

    public void Skip()
    {
        isSkipped = true;
        coinAnimation.StopAnimation(callOnFinished: true);
        heartAnimation.StopAnimation(callOnFinished: true);
    }

    /// <summary>The items first burst out, at an angle from upwards. Without a goal on the screen they count as arrived.</summary>
    private void Fly(ItemsMoveWithEmphasisAnimation flight, Vector3 start, UITag goal, float angle, float offset, Action onFinished)
    {
        flight.StartPosition.Position = start;
        flight.MidPositionOffsetRelativeToStartPosition = Vector3.Transform(Vector3.UnitY * offset, Transform.RotationBy(angle));
        flight.EndPosition = UIMark.ContainsAny(goal) ? UIMark.GetComponentInTag<UIRect>(goal) : null;
        flight.StartAnimation(Items, onFinished, onItemArrival: Explode);

        void Explode() => SimplePool.Spawn(explosionTemplate, flight.EndPosition).DespawnAfterSeconds(ExplosionSeconds);
    }
}
