using System.Numerics;
using Engine.Animation;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;

namespace Services.StandIns;

/// <summary>A short note from a stand-in. It slides in at the top right, below those that are there, and leaves by itself or on a click.</summary>
public sealed class StandInToast : Behaviour
{
    private const float SlideSeconds = 0.25f, StaySeconds = 6, Gap = 12;

    [Field] private Button card;
    [Field] private Image icon;
    [Field] private Label title, text;

    private int row;

    /// <summary>Main thread only. What is being said already is not said twice.</summary>
    public static void Show(string picture, string title, string text, Action onClick = null)
    {
        StandInToast[] shown = [.. Loaded.All<StandInToast>().Where(static other => other.IsActiveAndEnabled)];
        if (Array.Exists(shown, other => other.text.Text == text)) return;
        StandInToast toast = Instantiate(Library.Get<StandInToast>(nameof(StandInToast)));
        KeepAcrossScenes(toast);
        while (Array.Exists(shown, other => other.row == toast.row)) toast.row++;
        (toast.icon.Sprite, toast.title.Text, toast.text.Text) = (Pictures.Get(picture), title, text);
        if (onClick != null) toast.card.OnClick.Add(onClick);
    }

    protected override void Begin()
    {
        UIRect rect = card.UIRect;
        rect.AnchoredPosition -= new Vector2(0, row * (rect.Height + Gap));
        float outside = rect.AnchoredPosition.X;
        rect.SlideToX(-rect.Width - outside, SlideSeconds).WithEase(Ease.QuadOut).Unscaled().OnComplete(() =>
            rect.SlideToX(outside, SlideSeconds).WithDelay(StaySeconds).WithEase(Ease.QuadIn).Unscaled().OnComplete(Leave));
        card.OnClick.Add(Leave);
    }

    private void Leave() => Destroy(SceneObject);
}
