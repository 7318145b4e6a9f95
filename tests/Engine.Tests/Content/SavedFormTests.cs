/*
 * Checks the text form in which an asset's fields are saved and read back. Tests write an Album,
 * read text into another and compare the two forms, or feed damaged text and look at what is left.
 * Reading fills an existing object, so what the text lacks or may not set keeps its value.
 */
using System.Numerics;
using System.Text.Json;
using Engine.Content;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Content;

public class SavedFormTests
{
    public class Album : DataAsset
    {
        [Field] private string title = "";
        [Field(Saved = false)] private string motto = "authored";
        [Field] private List<Page> pages = [];
        [Field] private Album next;

        /// <summary>
        /// Lets the tests see the private fields, which are saved all the same because the
        /// attribute decides and not the access.
        /// </summary>
        public (string Title, string Motto, List<Page> Pages, Album Next) State => (title, motto, pages, next);
    }

    [Fields]
    public class Page
    {
        [Field] public Vector2 Corner;
        [Field] public int? Number;
        [Field] public string Name = "untold";
        public string Unsaved = "as made";
    }

    [Fact]
    public void OnlySavedFieldsAreWrittenAndComeBack()
    {
        using TestRun run = new(("assets/albums.json", """
            [ { "type": "Album", "name": "First", "title": "Łódź + \"sea\"", "pages": [{ "Corner": [1.5, 2], "Number": 3 }, {}], "next": "@Second" },
              { "type": "Album", "name": "Second" } ]
            """));
        string saved = SavedForm.Write(Library.Get<Album>("First"));
        // The second page was written as {} and gets its defaults spelled out. Unsaved has no
        // attribute and so is missing.
        string[] pages = ["""{"Corner":[1.5,2],"Number":3,"Name":"untold"}""", """{"Corner":[0,0],"Number":null,"Name":"untold"}"""];
        Assert.Equal($$"""{"title":"Łódź + \"sea\"","pages":[{{string.Join(',', pages)}}],"next":"@Second"}""", saved);

        Album copy = DataAsset.Create<Album>();
        SavedForm.Read(saved, copy);
        Assert.Equal(saved, SavedForm.Write(copy));
        // A reference is saved as a name and leads back to the same asset, not to a copy.
        Assert.Same(Library.Get<Album>("Second"), copy.State.Next);
    }

    [Theory]
    [InlineData("""{"title":"new","pages":5}""")]
    [InlineData("""{"title":"new","next":{"$type":"Album"}}""")]
    [InlineData("""{"title":"new" """)]
    [InlineData("[]")]
    [InlineData("")]
    public void ATextThatMakesNoSenseChangesNothing(string text)
    {
        using TestRun run = new();
        Album album = DataAsset.Create<Album>();
        Assert.ThrowsAny<JsonException>(() => SavedForm.Read(text, album));
        // In the first three texts a good title stands before the damage, so an empty title shows
        // that nothing is set until the whole text has been understood.
        Assert.Equal("", album.State.Title);
        // The motto is not a saved field and "later" is unknown: both are passed over without an
        // error.
        SavedForm.Read("""{"title":"new","motto":"saved","later":1}""", album);
        Assert.Equal(("new", "authored"), (album.State.Title, album.State.Motto));
    }

    [Theory]
    [InlineData("""{"title":null,"pages":null}""", """{"title":"","pages":[],"next":null}""")]
    [InlineData(
        """{"pages":[null,{"Corner":[1,2],"Name":null},null]}""",
        """{"title":"","pages":[{"Corner":[1,2],"Number":null,"Name":"untold"}],"next":null}""")]
    public void ANullNeverStandsWhereTheObjectHasSomething(string text, string kept)
    {
        using TestRun run = new();
        Album album = DataAsset.Create<Album>();
        SavedForm.Read(text, album);
        // Null entries drop out of the list, and a null title, list or name leaves the value the
        // object was made with. Number and next may be null.
        Assert.Equal(kept, SavedForm.Write(album));
    }
}
