using System.Numerics;
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Localization;

namespace Game.Tests;

/// <summary>
/// With ONEOLDCUE_SURVEY set, all that the tests picture or press in is taken in every language and in other windows, into artifacts/survey.
/// Beside them a list names the texts that leave their box, have shrunk too far, or show their key.
/// </summary>
public static class LookSurvey
{
    private const float LeastEasySize = 23;

    private static readonly (string Language, Vector2 Window)[] views = [("en", new(1280, 720)), ("es", new(640, 480)), ("ar", new(2560, 1080))];

    private static readonly HashSet<string> pressed = [];

    public static bool IsAskedFor { get; } = Environment.GetEnvironmentVariable("ONEOLDCUE_SURVEY") != null;

    /// <summary>Takes what a path leads into, the first time that something is pressed there.</summary>
    public static void TakeOnce(PlayedGame game, string path)
    {
        if (path.Split('/') is [string screen, _, ..] && Regex.IsMatch(screen, "(Popup|Screen|Sheet|Frame)$") && pressed.Add(screen)) Take(game, screen);
    }

    /// <summary>No time passes, and afterwards all is as it was.</summary>
    public static void Take(PlayedGame game, string name)
    {
        Vector2 windowBefore = game.Host.Size;
        Dictionary<string, string> shown = TextsOf(LocalizationService.CurrentLanguage is "es" or "ar" ? LocalizationService.CurrentLanguage : "en");
        (Label Label, string Text)[] labels =
            [.. Loaded.All<Label>().Where(static label => label.IsActiveAndEnabled).Select(static label => (label, label.Text))];
        SortedSet<string> faults = [];
        foreach ((string language, Vector2 pictured) in views)
        {
            Dictionary<string, string> texts = TextsOf(language);
            foreach ((Label label, string text) in labels) label.Text = Translate(text, label.GetComponent<LocalizedText>()?.LocalizationKey, shown, texts);
            foreach ((_, Vector2 window) in views)
            {
                Show(window);
                faults.UnionWith(from entry in labels let fault = FaultOf(entry.Label, texts) where fault != null select $"{language}: {fault}");
                if (window == pictured) game.SavePicture($"survey/{name}.{language}", seconds: 0);
            }
        }
        File.WriteAllLines(Path.Combine(PlayedGame.Repository, "artifacts", "survey", name + ".txt"), faults);
        foreach ((Label label, string text) in labels) label.Text = text;
        Show(windowBefore);

        void Show(Vector2 window)
        {
            game.Host.Size = window;
            for (int i = 0; i < 3; i++) game.Frame(0);
        }
    }

    public static Dictionary<string, string> TextsOf(string language)
    {
        string path = $"texts/{language}_text.json";
        return ContentNode.Parse(path, ContentFiles.ReadBytes(path)).Members.ToDictionary(static member => member.Key, static member => member.Value.Text);
    }

    /// <summary>Finds a text by its wording, since what code has put into a label does not follow a change of language.</summary>
    private static string Translate(string text, string key, Dictionary<string, string> from, Dictionary<string, string> to)
    {
        if (key != null && from.GetValueOrDefault(key) == text) return to[key];
        foreach ((string candidate, string wording) in from.OrderByDescending(static pair => pair.Value.Length))
        {
            if (wording == text) return to[candidate];
            if (wording.Split("{0}") is not [string before, string after] || before + after == "") continue;
            if (Regex.Match(text, $"^{Regex.Escape(before)}(.+){Regex.Escape(after)}$") is { Success: true } match)
                return to[candidate].Replace("{0}", Translate(match.Groups[1].Value, null, from, to));
        }
        return text;
    }

    private static string FaultOf(Label label, Dictionary<string, string> texts)
    {
        if (label == null || !label.IsActiveAndEnabled || label.Text == "") return null;
        Vector2 excess = label.LaidOutSize - label.UIRect.Rect.Size;
        string fault = label.Text.Contains('_') && texts.ContainsKey(label.Text) ? "shows its key"
            : excess.X > 2 || excess.Y > label.LaidOutFontSize / 2 ? "leaves its box"
            : label.LaidOutFontSize < Math.Min(label.FontSize * 0.8, LeastEasySize) ? $"has shrunk from {label.FontSize:0} to {label.LaidOutFontSize:0}" : null;
        return fault == null ? null : $"{label.Transform.Parent.SceneObject.Name}/{label.SceneObject.Name} {fault}: {label.Text.ReplaceLineEndings(" ")}";
    }
}
