using System.Collections;
using Engine.Interface;
using Game.Core;
using Game.Localization;

namespace Game.UI.Texts;

/// <summary>Gives several labels one font size: the largest at which each text fits its label.</summary>
public sealed class FontSizeEqualizer : Behaviour
{
    [Field] private Label[] labels = [];
    [Field] private float minSize = 30;
    [Field] private float maxSize = 100;

    private Routine syncFontSizeCoroutine;

    /// <summary>To be called when a text has changed. The sizes follow in the next frame, when layouts have settled.</summary>
    public void SyncFontSizes()
    {
        CoroutineSurrogate.StopAndClear(ref syncFontSizeCoroutine);
        syncFontSizeCoroutine = CoroutineSurrogate.StartCoroutine(SyncFontSizesNextFrame());
    }

    protected override void Initialize()
    {
        if (labels.Length == 0) return;
        LocalizationService.LanguageUpdated += OnLanguageUpdated;
        SyncFontSizes();
    }

    protected override void Teardown()
    {
        LocalizationService.LanguageUpdated -= OnLanguageUpdated;
        CoroutineSurrogate.StopAndClear(ref syncFontSizeCoroutine);
    }

    private void OnLanguageUpdated(string language) => SyncFontSizes();

    private IEnumerator SyncFontSizesNextFrame()
    {
        yield return null;
        float fitting = maxSize;
        foreach (Label label in labels)
        {
            label.MinSize = minSize;
            label.MaxSize = maxSize;
            fitting = Math.Min(fitting, label.LaidOutFontSize);
        }
        foreach (Label label in labels) label.FontSize = label.MinSize = label.MaxSize = fitting;
    }
}
