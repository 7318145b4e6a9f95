using Engine.Drawing;
using Engine.Interface;

namespace Game.Progression.DailyBonus;

/// <summary>One day of the streak, with its box.</summary>
public sealed class DailyBonusAnimationCard : Behaviour
{
    [Field] private Label title;
    [Field] private Image image;

    public void SetCardTitle(string text) => title.Text = text;

    public void SetBox(Sprite sprite, float scale)
    {
        image.Sprite = sprite;
        image.Transform.LocalScale = new(scale);
    }
}
