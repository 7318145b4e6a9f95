/*
 * Checks how content written as text becomes assets, templates, scenes, pictures and sounds, and
 * how it behaves when it is damaged or replaced. Each test gives TestRun a set of paths and texts,
 * then asks Library, Templates, ContentLoader or Palette for the result and mostly compares
 * ContentMistakes, where problems are collected instead of thrown. The later tests lay a second
 * source over the running content with ContentFiles.Replace and look at objects fetched before,
 * which must change in place.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Sound;
using Xunit;

namespace Engine.Tests.Content;

/// <summary>
/// Has a field for each kind of value the reader must handle: number, reference, list, nested
/// object, dictionary, event, colour, picture and sound.
/// </summary>
public class Planet : DataAsset
{
    [Field] public int moons;
    [Field] public Planet neighbour;
    [Field] public List<Vector2> places = [];
    [Field] public Climate climate;
    [Field] public Dictionary<DayOfWeek, int> seasons = [];
    [Field] public AuthoredEvent onVisit = new();
    [Field] public Color light;
    [Field(Optional = true)] public Sprite face;
    [Field(Optional = true)] public Texture map;
    [Field(Optional = true)] public AudioClip song;
    public int Visits { get; private set; }
    public string SeenAtStart { get; private set; }

    /// <summary>
    /// Keeps what the asset could see at this moment, so a test can tell whether links were set
    /// before the call.
    /// </summary>
    protected override void OnAssetEnabled() => SeenAtStart = neighbour?.Name;
    public void Visit() => Visits++;
}

[Fields]
public class Climate
{
    [Field] public float warmth;
}

public class ContentTests
{
    [Fact]
    public void AssetsAreFilledAndLinkedBeforeTheyKnow()
    {
        using TestRun game = new(("assets/planets.json", """
            [ // two that know each other
              { "type": "Planet", "name": "Ozhar", "moons": 2, "neighbour": "@Norr", "places": [[1, 2.5]],
                "climate": { "warmth": 0.5 }, "onVisit": "@Norr.Visit" },
              { "type": "Planet", "name": "Norr", "neighbour": "@Ozhar" },
            ]
            """));
        // Ozhar names Norr before Norr is defined, and Norr points back. SeenAtStart is only
        // filled if both assets exist and are linked before either is told.
        Planet ozhar = Library.Get<Planet>("Ozhar");
        Assert.Equal((2, "Norr", new Vector2(1, 2.5f), 0.5f), (ozhar.moons, ozhar.SeenAtStart, ozhar.places[0], ozhar.climate.warmth));
        ozhar.onVisit.Invoke();
        Assert.Equal(1, ozhar.neighbour.Visits);
        Assert.Empty(ContentMistakes.All);
    }

    [Fact]
    public void AllMistakesAreToldWithTheirPlaceAndAHint()
    {
        using TestRun game = new(("assets/planets.json", """
            [
              { "type": "Planet", "name": "Ozhar",
                "moon": 2, "places": null,
                "neighbour": "@Nor" },
              { "type": "Plane", "name": "Saltmere" },
              { "type": "Planet", "name": "Norr", "moons": "many" }
            ]
            """), ("assets/broken.json", "{ \"type\": }"));
        Assert.Equal(
        [
            "assets/broken.json:1:",
            "assets/planets.json:5: There is no asset type \"Plane\". Did you mean \"Planet\"?",
            "assets/planets.json:3: Planet has no field \"moon\". Did you mean \"moons\"?",
            "assets/planets.json:3: \"null\" is no list of Vector2.",
            "assets/planets.json:4: There is no Planet \"Nor\". Did you mean \"Norr\"?",
            "assets/planets.json:6: \"many\" is no whole number.",
        ], ContentMistakes.All.Select(static mistake => mistake.StartsWith("assets/broken") ? mistake[..21] : mistake));
    }

    [Fact]
    public void WhatIsWholeIsReadDespiteWhatIsBroken()
    {
        using TestRun game = new(
            ("palette.json", """{ "sea": "blue" """),
            ("assets/planets.json", """[ 5, { "type": "Planet", "name": "Ozhar", "seasons": { "Spring": 1 }, "moons": 1 } ]"""),
            ("templates/Endless.json", """{ "children": [ { "use": "Endless" } ] }"""),
            ("templates/Hen.json", """{ "Diary": { "successor": "@Egg" } }"""),
            ("templates/Egg.json", """{ "children": [ { "use": "Hen" } ] }"""),
            ("scenes/First.json", """
                { "objects": [
                  7,
                  { "use": "Nothing" },
                  { "name": "Whole", "": 1, "Diary": { "label": "whole" }, "children": ["?", { "name": "Child" }, { "use": "Endless" }, { "use": "Hen" }] } ] }
                """));
        // The scene has a number, an unknown template, an empty key and templates that contain
        // themselves or each other, and the object around them must still stand.
        SceneObject whole = SceneObject.FindNamed("Whole");
        Assert.Equal("whole", whole.GetComponent<Objects.Diary>().label);
        Assert.NotNull(whole.Transform.Find("Child"));
        // The seasons before it in the text are wrong, as Spring is no day of the week, but moons
        // is still read.
        Assert.Equal(1, Library.Get<Planet>("Ozhar").moons);
        // The answer doesn't matter. Asking makes the palette be read, so its mistake stands last
        // in the list.
        Palette.TryGet("sea", out _);
        // Only the place of each mistake is compared: it is the part before the first blank.
        Assert.Equal(
        [
            "assets/planets.json:1:", "assets/planets.json:1:", "scenes/First.json:2:", "scenes/First.json:3:", "scenes/First.json:4:",
            "templates/Endless.json:", "templates/Egg.json:1:", "scenes/First.json:4:", "palette.json:1:",
        ], ContentMistakes.All.Select(static mistake => mistake.Split(' ')[0]));
    }

    [Fact]
    public void ATemplateMayBuildOnAnother()
    {
        using TestRun game = new(
            ("templates/Moon.json", """{ "Diary": { "label": "moon" }, "children": [ { "name": "Crater", "Diary": { "label": "crater" } } ] }"""),
            ("templates/Sky.json", """
                { "children": [ { "name": "Big", "use": "Moon", "scale": 2, "Diary": { "friend": "#Crater" }, "#Crater": { "active": false } },
                  { "use": "Moon" } ] }
                """));
        // Both children come from Moon, but only Big changes it: "#Crater" as a value links to the
        // crater inside Big's own copy, and as a key it alters that crater alone. The second child
        // has no name of its own and is found as Moon.
        SceneObject sky = EngineObject.Instantiate(Templates.Get("Sky"));
        Objects.Diary big = sky.Transform.Find("Big").GetComponent<Objects.Diary>();
        Assert.Equal(("moon", "crater", 2f), (big.label, big.friend.label, big.Transform.LocalScale.X));
        Assert.False(big.friend.SceneObject.IsActive);
        Assert.True(sky.Transform.Find("Moon/Crater").SceneObject.IsActive);
        Assert.Empty(ContentMistakes.All);
    }

    [Fact]
    public void ALoadNeverEndsInTheFrameThatAsks()
    {
        using TestRun game = new(("texts/hello.txt", "hello"), ("pictures/sun.svg", "<svg width=\"40\" height=\"30\"/>"));
        ContentLoad<string> text = ContentLoader.Load<string>("texts/hello.txt"), missing = ContentLoader.Load<string>("texts/none.txt");
        ContentLoad<Sprite> picture = ContentLoader.Load<Sprite>("sun"), noPicture = ContentLoader.Load<Sprite>("moon");
        // Gives work on other threads time to finish, so the next line shows that a load which
        // could be ready still waits for the frame.
        Thread.Sleep(20);
        Assert.False(text.IsDone);
        game.Frame();
        Assert.Equal("hello", text.Result);
        Assert.Equal(40, picture.Result.Rect.Width);
        // A missing file also ends its load, without success, so nobody waits for it forever.
        Assert.True(missing.IsDone && !missing.Succeeded && !noPicture.Succeeded);
    }

    [Fact]
    public void ALabelBringsAllThatBelongsToItAndAReleaseLetsGo()
    {
        using TestRun game = new(
            ("labels.json", """{ "moons": ["Big", "Lost", "Small"] }"""),
            ("templates/Big.json", """{ "Diary": { "label": "big" } }"""), ("templates/Small.json", """{ "Diary": { "label": "small" } }"""));
        List<string> came = [];
        ContentLoad<IReadOnlyList<Objects.Diary>> moons = ContentLoader.LoadAll<Objects.Diary>("moons", moon => came.Add(moon.label));
        Assert.False(moons.IsDone);
        game.Frame();
        // Lost has no template: it is left out without stopping the others, and the order of the
        // label is kept.
        Assert.Equal(["big", "small"], came);
        Assert.Equal(2, moons.Result.Count);
        SceneObject big = Templates.Get("Big");
        ContentLoader.Release("Big");
        // After the release a new object is built, while the one still held stays usable.
        Assert.NotSame(big, Templates.Get("Big"));
        Assert.Equal("big", EngineObject.Instantiate(big).GetComponent<Objects.Diary>().label);
    }

    [Fact]
    public void NewContentReachesTheRunningGame()
    {
        using TestRun game = new(
            ("assets/planets.json", """[{ "type": "Planet", "name": "Ozhar", "moons": 2 }, { "type": "Planet", "name": "Norr", "moons": 1 }]"""),
            ("templates/Moon.json", """{ "Diary": { "label": "old" } }"""));
        Planet ozhar = Library.Get<Planet>("Ozhar");
        // Both objects are fetched before the replacement and not again, because the point is that
        // references already held see the new content.
        SceneObject moon = Templates.Get("Moon");
        MemoryContent release = new(
            ("assets/planets.json", """[{ "type": "Planet", "name": "Ozhar", "moons": 3, "neighbour": "@Iska" }, { "type": "Planet", "name": "Iska" }]"""),
            ("templates/Moon.json", """{ "Diary": { "label": "new" } }"""));
        // The first argument is the source to take away and the second the one to lay over, so
        // null on one side only adds or only removes.
        ContentFiles.Replace(null, release);
        // The release doesn't mention Norr, who stays as he was, while Iska is new and can be
        // linked at once.
        Assert.Equal((3, "Iska", 1), (ozhar.moons, ozhar.neighbour.Name, Library.Get<Planet>("Norr").moons));
        Assert.Equal("new", EngineObject.Instantiate(moon).GetComponent<Objects.Diary>().label);
        ContentFiles.Replace(release, null);
        Assert.Equal((2, "old"), (ozhar.moons, EngineObject.Instantiate(moon).GetComponent<Objects.Diary>().label));
        Assert.Empty(ContentMistakes.All);
    }

    [Fact]
    public void WhatAReleaseSpoilsStaysAsItWas()
    {
        using TestRun game = new(
            ("assets/planets.json", """[{ "type": "Planet", "name": "Ozhar", "moons": 2, "neighbour": "@Norr" }, { "type": "Planet", "name": "Norr", "neighbour": "@Ozhar" }]"""),
            ("templates/Moon.json", """{ "Diary": { "label": "old" } }"""), ("templates/Comet.json", """{ "Diary": { "label": "old" } }"""),
            ("templates/Ring.json", """{ "Diary": { "label": "old", "friend": "#Ring" } }"""));
        Planet ozhar = Library.Get<Planet>("Ozhar");
        // Each entry spoils something else: a link to nobody, an unknown type, an object where a
        // reference belongs, a missing comma, and a template whose friend doesn't exist. Comet is
        // whole but lies in another folder.
        ContentFiles.Replace(null, new MemoryContent(
            ("templates/Ring.json", """{ "Diary": { "label": "new" } }"""),
            ("assets/planets.json", """[{ "type": "Planet", "name": "Ozhar", "moons": 3, "neighbour": "@Nor" }, { "type": "Plane", "name": "Iska" }]"""),
            ("assets/norr.json", """{ "type": "Planet", "name": "Norr", "neighbour": {} }"""),
            ("assets/new.json", """{ "type": "Planet" "name": "Iska" }"""),
            ("templates/Moon.json", """{ "Diary": { "label": "new", "friend": "#Nobody" } }"""),
            ("templates/moved/Comet.json", """{ "Diary": { "label": "new" } }""")));
        // Assets are kept field by field: moons becomes 3 although the new neighbour can't be
        // found, and both old links stay.
        Assert.Equal((3, "Norr", ozhar), (ozhar.moons, ozhar.neighbour.Name, ozhar.neighbour.neighbour));
        // Templates are kept as a whole: Moon doesn't take its new label because its friend can't
        // be resolved. Comet is found by its file name, whatever its folder.
        Assert.Equal(["old", "old", "new"], new[] { "Moon", "Ring", "Comet" }.Select(static name => Templates.Get(name).GetComponent<Objects.Diary>().label));
        Assert.Empty(ContentMistakes.All); // it is no damage to the program
    }

    [Fact]
    public void AssetsShowAndSoundAsNewContentHasIt()
    {
        const string hum = """{ "layers": [{ "wave": "Sine", "hold": 1 }] }""", longHum = """{ "layers": [{ "wave": "Sine", "hold": 2 }] }""";
        using TestRun game = new(
            ("assets/planets.json", """{ "type": "Planet", "name": "Ozhar", "light": "dawn", "face": "sun", "map": "sun", "song": "tune" }"""),
            ("palette.json", """{ "dawn": "#400000" }"""),
            ("pictures/sun.svg", "<svg width=\"40\" height=\"30\"/>"), ("sounds/tune.json", """{ "use": "hum" }"""), ("sounds/hum.json", hum));
        Planet ozhar = Library.Get<Planet>("Ozhar");
        Assert.Equal((0x40, 40, 40, 1), Seen());
        // The release replaces hum but not tune, which only uses it, so the song can grow to 2
        // seconds only if the change passes through that use.
        MemoryContent release = new(
            ("palette.json", """{ "dawn": "#500000" }"""), ("pictures/sun.svg", "<svg width=\"50\" height=\"30\"/>"), ("sounds/hum.json", longHum),
            ("pictures/pictures.json", """{ "borders": { "sun": [1, 2, 3, 4] } }"""));
        ContentFiles.Replace(null, release);
        Assert.Equal((0x50, 50, 50, 2), Seen());
        // The border comes from pictures.json, which the first content didn't have, and must reach
        // the sprite the planet already holds.
        Assert.Equal((1, 50), (ozhar.face.Border.X, Pictures.Get("sun").Rect.Width));
        ContentFiles.Replace(release, null);
        Assert.Equal((0x40, 40, 40, 1), Seen());

        (int, int, int, int) Seen() => (((Color32)ozhar.light).R, (int)ozhar.face.Rect.Width, ozhar.map.Width, (int)ozhar.song.Length);
    }
}
