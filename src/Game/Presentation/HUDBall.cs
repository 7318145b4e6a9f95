using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.Presentation;

/// <summary>The picture of a ball on the screen, ticked off once it is potted.</summary>
public sealed class HUDBall : Behaviour
{
    [Field] private Image face;
    /// <summary>What darkens a potted ball, and the tick on it.</summary>
    [Field] private SceneObject potted;

    public void Show(int number, bool isPotted)
    {
        SceneObject.SetActive(true);
        face.Sprite = Pictures.Get($"ball-{number}");
        if (potted.IsActive == isPotted) return;
        potted.SetActive(isPotted);
        if (!isPotted) return;
        Transform.LocalScale = new(1.35f);
        Transform.ScaleTo(1, 0.32f).WithEase(Ease.BackOut);
    }
}
