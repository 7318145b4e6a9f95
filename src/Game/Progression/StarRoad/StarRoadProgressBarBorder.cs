using Engine.Drawing;
using Engine.Interface;

namespace Game.Progression.StarRoad;

/// <summary>A piece of the road that looks different once the stars have come this far.</summary>
public sealed class StarRoadProgressBarBorder : Behaviour
{
    [Field] private Sprite emptySprite, filledSprite;

    public void SetFilled(bool filled) => GetComponent<Image>().Sprite = filled ? filledSprite : emptySprite;
}
