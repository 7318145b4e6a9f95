/*
 * Keeps the label's plain text apart from its dots and rebuilds the label from both at each step,
 * so dots never pile up. Begin takes the first plain text, and a LocalizedText on the same object,
 * if there is one, renews it on each update.
 */
using Engine.Interface;
using Game.Localization;

namespace Game.UI.Texts;

/// <summary>Adds dots to a label, one after the other, to show that something goes on.</summary>
public sealed class TextWithEllipsisAnimation : Behaviour
{
    private const int MostPoints = 4;

    [Field] private float frequency = 0.5f;

    private Label text;
    private int numOfPoints;
    private float nextTextUpdateTime;
    private string textWithoutEllipsis;

    protected override void Initialize()
    {
        text = GetComponent<Label>();
        LocalizedText localizedText = GetComponent<LocalizedText>();
        if (localizedText != null) localizedText.OnTextUpdated += _ => textWithoutEllipsis = text.Text;
    }

    protected override void Begin()
    {
        textWithoutEllipsis = text.Text;
        nextTextUpdateTime = Time.Now;
    }

    protected override void Update()
    {
        if (Time.Now <= nextTextUpdateTime) return;
        // Runs 0, 1, 2, 3 and back to 0, so at most three dots show; frequency is the seconds
        // between steps.
        numOfPoints = (numOfPoints + 1) % MostPoints;
        nextTextUpdateTime = Time.Now + frequency;
        text.Text = textWithoutEllipsis + new string('.', numOfPoints);
    }
}
