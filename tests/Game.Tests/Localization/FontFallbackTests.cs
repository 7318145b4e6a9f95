/*
 * Checks how a fallback font is picked from the device's own fonts by a list of wanted file names,
 * and how its index is kept in device storage. The test runs against the fonts really installed,
 * so what it expects is worked out from their list.
 */
using Engine.Content;
using Engine.Tests;
using Engine.Text;
using Game.Localization;
using Game.Persistence;
using Xunit;

namespace Game.Tests.Localization;

public class FontFallbackTests
{
    [Fact]
    public void TheFirstNameThatFitsAFileWinsAndIsRemembered()
    {
        // With a single font, first and last would be the same and the order could not be tested.
        Assert.SkipWhen(DeviceFonts.Files.Count < 2, "There are no fonts on this machine.");
        string first = Path.GetFileName(DeviceFonts.Files[0]), last = Path.GetFileName(DeviceFonts.Files[^1]);
        using TestRun game = new(("assets/fonts.json", $$"""
            { "type": "FontFallbackBootstrap", "name": "Fonts", "projectFonts": ["Roboto"], "fallbackFontNames": ["No such font", "{{last}}", "{{first}}"] }
            """));
        FontFallbackBootstrap bootstrap = Library.Get<FontFallbackBootstrap>("Fonts");

        bootstrap.Initialize();
        Assert.Equal(DeviceFonts.Files.Count - 1, Remembered);
        Assert.Equal(Font.FromFile(DeviceFonts.Files[^1]).Name, Font.Default.Fallbacks[^1].Name);

        // One past the last valid index, so the remembered font cannot be used and the names have
        // to be searched again.
        Remembered = DeviceFonts.Files.Count; // fonts have been removed from the device
        Assert.True(bootstrap.TryGetTargetDeviceFont(out _));
        Assert.Equal(DeviceFonts.Files.Count - 1, Remembered);
    }

    private static int Remembered
    {
        get => PersistenceService.Get<int>("CACHED_FONT_INDEX", scope: PersistenceScope.Device);
        set => PersistenceService.Set("CACHED_FONT_INDEX", value, scope: PersistenceScope.Device);
    }
}
