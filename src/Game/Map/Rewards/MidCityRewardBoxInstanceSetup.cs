using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.Map.Rewards;

/// <summary>A box that waits on the map.</summary>
public sealed class MidCityRewardBoxInstanceSetup : InterfaceBehaviour
{
    private const float FadeSeconds = 0.2f;

    [Field] private Image boxImage;
    [Field] private CanvasGroup group;

    public void UpdateBoxVisual(Sprite sprite) => boxImage.Sprite = sprite;

    /// <summary>Lets it vanish for good.</summary>
    public void FadeOut() => group.FadeTo(0, FadeSeconds).OnComplete(() => Destroy(SceneObject));
}
