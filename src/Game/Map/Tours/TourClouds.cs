using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.Map.Tours;

/// <summary>A bank of clouds that is solid for the width of the view, and ragged beyond on both sides.</summary>
public sealed class TourClouds : InterfaceBehaviour
{
    [Field] private UIRect view;
    [Field] private SceneObject newLevelsComingSoonText;
    [Field] private float animationTime = 0.8f;

    public float AnimationTime => animationTime;

    public bool NewLevelsComingSoonEnabled
    {
        set => newLevelsComingSoonText.SetActive(value);
    }

    /// <summary>Where the middle of the bank is in the world.</summary>
    public Vector3 Center => UIRect.TransformPoint(new(UIRect.Rect.Center, 0));

    public Tween PlaySlideToPositionAnim(Vector3 worldPosition) => Transform.MoveTo(worldPosition, animationTime).WithEase(Ease.ExpoInOut);

    protected override void Activate() => Update();

    protected override void Update() => UIRect.Width = view.Width;
}
