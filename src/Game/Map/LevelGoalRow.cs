/*
 * Fills one row from a goal: the sprite is looked up through Pictures by the goal's Picture, while
 * the text is taken as it is.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Presentation;

namespace Game.Map;

/// <summary>A line of a level's card.</summary>
public sealed class LevelGoalRow : Behaviour
{
    [Field] private Image picture;
    [Field] private Label label;

    public void Show(LevelGoal goal)
    {
        picture.Sprite = Pictures.Get(goal.Picture);
        label.Text = goal.Text;
    }
}
