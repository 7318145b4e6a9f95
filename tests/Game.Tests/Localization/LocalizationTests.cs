/*
 * Checks how texts are looked up by key, how labels follow a change of language, and what happens
 * when a language or a single text cannot be used. Each test gets its own run with small language
 * files in memory. Loading finishes only while frames go by, so the helpers at the end run frames
 * until the task is done.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests;
using Engine.Tests.Content;
using Game.Localization;
using Xunit;

namespace Game.Tests.Localization;

public sealed class LocalizationTests : IDisposable
{
    /// <summary>
    /// The files hold faults on purpose: "number" is not a string, and the xx file breaks off in
    /// the middle.
    /// </summary>
    private readonly TestRun game = new(
        ("texts/en_text.json", """{ "tea": "Tea", "cups": "{0} cups", "number": 5 }"""),
        ("texts/es_text.json", """{ "cups": "{0} tazas" }"""),
        ("texts/xx_text.json", "{ \"tea\": "),
        ("templates/Sign.json", """{ "Label": {}, "LocalizedText": { "localizationKey": "tea" } }"""));

    [Fact]
    public void ATextComesFromTheLanguageElseFromEnglishElseItIsTheKey()
    {
        // Before any language is loaded, a key comes back as it is.
        Assert.Equal("tea", LocalizationService.GetLocalizedText("tea"));
        Start("en");
        Assert.Equal(("Tea", "void-language"), (LocalizationService.GetLocalizedText("tea"), LocalizationService.CurrentLanguage));

        Start("es");

        // One case each: only in English, in Spanish, in English but not a string, and in no file.
        // The last two give the key.
        Assert.Equal(["Tea", "{0} tazas", "number", "milk"], new[] { "tea", "cups", "number", "milk" }.Select(LocalizationService.GetLocalizedText));
    }

    [Fact]
    public void WhatAReleaseLeavesOutOrSpoilsStaysAsItWas()
    {
        // Has to be in place before the languages are read. The null and the unclosed placeholder
        // are passed over one by one, while the new key beside them is taken.
        ContentFiles.Replace(null, new MemoryContent(("texts/en_text.json", """{ "tea": null, "cups": "{0 mugs", "milk": "Milk" }""")));
        Start("en");
        Assert.Equal(["Tea", "{0} cups", "Milk"], new[] { "tea", "cups", "milk" }.Select(LocalizationService.GetLocalizedText));
    }

    [Fact]
    public void LabelsFollowTheLanguage()
    {
        Start("en");
        int cups = 3;
        Label bound = NewLabel(), gone = NewLabel();
        LocalizedKey key = new("cups"), stale = new("cups");
        // The number is passed as a function, so a change of language reads it anew and shows 4
        // later on.
        key.Setup(bound, () => cups);
        stale.Setup(gone, () => gone.Text.Length);
        LocalizedText sign = EngineObject.Instantiate(Templates.Get("Sign")).GetComponent<LocalizedText>();
        game.Frame();
        Assert.Equal(("3 cups", "Tea"), (bound.Text, sign.Text));

        // The key of this label stays set up, and its function reads the destroyed label. The
        // change of language must get past that without an error.
        EngineObject.DestroyNow(gone.SceneObject);
        sign.LocalizationKey = "cups";
        cups = 4;
        Change("es");
        Assert.Equal(("4 tazas", "{0} tazas"), (bound.Text, sign.Text));

        // Both ways of letting go: a text set directly frees the sign from its key, and a null
        // label frees the key from its label. Each then keeps its text when the language changes.
        sign.Text = "Closed";
        key.Setup(null);
        Change("en");
        Assert.Equal(("4 tazas", "Closed"), (bound.Text, sign.Text));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The first has a file that cannot be parsed, the second has no file at all.
    /// </summary>
    [Theory]
    [InlineData("xx")]
    [InlineData("fr")]
    public void ALanguageThatCannotBeReadChangesNothing(string code)
    {
        Start("es");
        // Added only after the start, whose own update would otherwise fail the test.
        LocalizationService.LanguageUpdated += static _ => Assert.Fail("Nothing has changed.");

        Assert.False(Change(code).IsSuccessful);

        Assert.Equal("es", LocalizationService.CurrentLanguage);
        Assert.Contains(game.Errors, error => error.Contains($"\"{code}\""));
    }

    public void Dispose() => game.Dispose();

    private void Start(string language) =>
        Finish(DefaultLocalizationService.BuildAndSetAsImplementationAsync(new LanguageBuilderFromAddressable(["en", "es"]), "en", language));

    private LanguageChangeResult Change(string language)
    {
        Task<LanguageChangeResult> change = LocalizationService.ChangeLanguageAsync(language);
        // Must come before Result is read: waiting there would block the thread that runs the
        // frames, and the change could not finish.
        Finish(change);
        return change.Result;
    }

    /// <summary>Languages are read elsewhere, but taken over on the main thread.</summary>
    private void Finish(Task task)
    {
        while (!task.IsCompleted) game.Frame();
        // Throws the task's own exception if it failed, not one wrapped in an AggregateException.
        task.GetAwaiter().GetResult();
    }

    private static Label NewLabel() => SceneObject.CreateWith<UIRect>("Label").AddComponent<Label>();
}
