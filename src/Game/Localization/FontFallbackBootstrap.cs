using Engine.Interface;
using Engine.Text;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Persistence;

namespace Game.Localization;

/// <summary>
/// Lends the game's fonts one of the device's for the characters they lack. The font is sought once and then remembered.
/// </summary>
[DebuggableClass("Font Fallback")]
public sealed class FontFallbackBootstrap : AssetServiceBase
{
    private const string CACHED_FONT_INDEX_KEY = "CACHED_FONT_INDEX";

    /// <summary>Parts of the names of font files. The first that fits any file wins.</summary>
    [Field] private string[] fallbackFontNames = [];
    [Field] private Font[] projectFonts = [];

    public override void Initialize()
    {
        DebugMenu.RegisterDebuggableObject(this);
        if (TryGetTargetDeviceFont(out Font font))
        {
            foreach (Font project in projectFonts) project.Fallbacks.Add(font);
        }
        else
        {
            Log.Error("Failed to find alternative font on the device, please add more font options on the FontFallbackBootstrap");
        }
    }

    public bool TryGetTargetDeviceFont(out Font font)
    {
        int remembered = Preferences.Get(CACHED_FONT_INDEX_KEY, -1);
        if (remembered >= 0 && remembered < DeviceFonts.Files.Count)
        {
            font = Font.FromFile(DeviceFonts.Files[remembered]);
            if (font != null) return true;
        }
        foreach (string name in fallbackFontNames)
        {
            for (int i = 0; i < DeviceFonts.Files.Count; i++)
            {
                if (!Path.GetFileName(DeviceFonts.Files[i]).Contains(name, StringComparison.OrdinalIgnoreCase)) continue;
                font = Font.FromFile(DeviceFonts.Files[i]);
                if (font == null) continue;
                Preferences.Set(CACHED_FONT_INDEX_KEY, i);
                return true;
            }
        }
        font = null;
        return false;
    }

    protected override void OnAssetDestroyed() => DebugMenu.UnregisterDebuggableObject(this);

    [DebuggableAction("Clear stored font index")]
    private void ClearStoredFontPath() => Preferences.Delete(CACHED_FONT_INDEX_KEY);

    [DebuggableAction("Print Available Fonts")]
    private void PrintAvailableFonts()
    {
        string fonts = string.Join('\n', DeviceFonts.Files);
        Log.Info(fonts);
        DebugMenu.Log(fonts);
    }

    /// <summary>Puts a character into every text that the game's fonts don't have.</summary>
    [DebuggableAction("Apply random characters to visible text")]
    private void DebugCharacters()
    {
        foreach (Label label in Loaded.All<Label>())
        {
            if (label.Text.Length < 2 || label.Text.Contains('<')) continue; // it would break a tag
            char[] characters = label.Text.ToCharArray();
            characters[RandomNumbers.Range(0, characters.Length - 1)] = '\u20AA';
            label.Text = new string(characters);
        }
    }
}
