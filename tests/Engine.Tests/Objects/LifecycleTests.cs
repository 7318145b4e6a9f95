/*
 * Checks when the hooks of a Behaviour are called: on creation, activation, copying, scene
 * changes, closing and destruction. Diary writes each hook into a shared list, and Take returns
 * that list as one text and empties it, so an assertion covers what happened since the last Take.
 * Some tests therefore call Take once just to drop the entries made while setting up. Each test
 * opens a TestRun, given its templates or scenes as JSON where it needs them, and moves time on
 * with Frame. MeddlingTests uses Diary as well.
 */
using System.Numerics;
using Engine.Objects;
using Engine.Running;
using Engine.Scenes;
using Xunit;

namespace Engine.Tests.Objects;

/// <summary>Writes down every hook that is called on it.</summary>
public class Diary : Behaviour
{
    public static readonly PerRun<List<string>> Entries = new(static () => []);

    /// <summary>
    /// An empty label makes Note write the bare hook name. Set after AddComponent, it comes too
    /// late for Initialize and Activate, which have already been written by then.
    /// </summary>
    [Field] public string label = "";
    [Field] public Diary friend;
    [Field] public SceneObject successor;
    /// <summary>
    /// Without [Field] this value is not carried over to a copy, which the copy test relies on.
    /// </summary>
    public string unauthored;

    protected override void Initialize() => Note("Initialize");
    protected override void Activate() => Note("Activate");
    protected override void Begin() => Note("Begin");
    protected override void Update() => Note("Update");
    protected override void LateUpdate() => Note("LateUpdate");
    protected override void Deactivate() => Note("Deactivate");
    protected override void Teardown() => Note("Teardown");
    protected override void Paused(bool paused) => Note($"Paused {paused}");
    protected override void Quitting() => Note("Quitting");

    private void Note(string hook) => Entries.Value.Add(label == "" ? hook : $"{label} {hook}");

    public static string Take()
    {
        string text = string.Join(", ", Entries.Value);
        Entries.Value.Clear();
        return text;
    }
}

public class FaultyBehaviour : Behaviour
{
    /// <summary>
    /// Throws in each Update to show that the error is logged and the other objects still run.
    /// </summary>
    protected override void Update() => throw new InvalidOperationException("broken");
}

public class LifecycleTests
{
    [Fact]
    public void HooksFollowTheLifeOfAnObject()
    {
        using TestRun game = new();
        SceneObject owner = new("Owner");
        owner.AddComponent<Diary>();
        // AddComponent calls both hooks before it returns; Begin waits for the next frame.
        Assert.Equal("Initialize, Activate", Diary.Take());
        game.Frame();
        Assert.Equal("Begin, Update, LateUpdate", Diary.Take());
        owner.SetActive(false);
        game.Frame();
        owner.SetActive(true);
        // The frame spent inactive leaves no trace, and switching on again does not repeat
        // Initialize.
        Assert.Equal("Deactivate, Activate", Diary.Take());
        owner.GetComponent<Diary>().Enabled = false;
        game.Frame();
        Assert.Equal("Deactivate", Diary.Take());
        EngineObject.Destroy(owner);
        // Destroy only marks the object: until the next frame it still compares as alive.
        Assert.True(owner != null);
        game.Frame();
        // There is no second Deactivate, because the component was already disabled.
        Assert.Equal("Teardown", Diary.Take());
        // A destroyed object equals null through its own == operator, while the reference is still
        // there; "is" asks about the reference and so tells the two apart.
        Assert.True(owner == null && owner is not null);
    }

    [Fact]
    public void AnInactiveObjectSleepsUntilItIsActivated()
    {
        using TestRun game = new();
        SceneObject parent = new("Parent"), child = new("Child");
        parent.SetActive(false);
        child.Transform.SetParent(parent.Transform);
        // Under an inactive parent even Initialize is put off, not just Activate.
        child.AddComponent<Diary>();
        game.Frame();
        Assert.Equal("", Diary.Take());
        parent.SetActive(true);
        parent.SetActive(false);
        game.Frame();
        // On and off again without a frame between: the object wakes and sleeps but has not begun.
        // Begin comes with the first frame in which it is active, after the second activation.
        Assert.Equal("Initialize, Activate, Deactivate", Diary.Take());
        parent.SetActive(true);
        game.Frame();
        Assert.Equal("Activate, Begin, Update, LateUpdate", Diary.Take());
    }

    [Fact]
    public void ACopyTakesAuthoredFieldsAndPointsIntoItself()
    {
        using TestRun game = new(("templates/Pair.json", """
            { "Diary": { "label": "one", "friend": "#Inner" }, "position": [1, 2], "children": [ { "name": "Inner", "Diary": { "label": "two" } } ] }
            """));
        SceneObject template = Engine.Content.Templates.Get("Pair");
        template.GetComponent<Diary>().unauthored = "kept back";
        Diary copy = EngineObject.Instantiate(template.GetComponent<Diary>(), new Vector3(5, 6, 0), Quaternion.Identity);
        // The whole copied tree is initialised before any part is activated, so Activate can count
        // on its children being ready. The template itself has written nothing.
        Assert.Equal("one Initialize, two Initialize, one Activate, two Activate", Diary.Take());
        // Index 0 is the copy itself and index 1 its child Inner. The reference must lead to that
        // child and not to the one in the template.
        Assert.Same(copy.GetComponentsInChildren<Diary>()[1], copy.friend);
        Assert.Equal("Pair(Clone)", copy.Name);
        Assert.Null(copy.unauthored);
        // The position passed in replaces the template's own (1, 2).
        Assert.Equal(new Vector3(5, 6, 0), copy.Transform.Position);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void AFaultEndsOnlyItsOwnCall()
    {
        using TestRun game = new();
        new SceneObject("Faulty").AddComponent<FaultyBehaviour>();
        new SceneObject("Sound").AddComponent<Diary>();
        Diary.Take();
        game.Frame();
        Assert.Equal("Begin, Update, LateUpdate", Diary.Take());
        Assert.Contains(game.Errors, static error => error.Contains("broken"));
    }

    [Fact]
    public void ASceneLeavesBeforeTheNextOneComes()
    {
        using TestRun game = new(("scenes/Second.json", """{ "objects": [ { "name": "New", "Diary": { "label": "new" } } ] }"""));
        new SceneObject("Old").AddComponent<Diary>().label = "old";
        SceneObject kept = new("Kept");
        EngineObject.KeepAcrossScenes(kept);
        SceneManager.Loaded += static (scene, mode) => Diary.Entries.Value.Add($"{scene.Name} loaded");
        Diary.Take();
        SceneLoad load = SceneManager.Load("Second");
        // Load merely asks for the scene; the change takes place in the next frame.
        Assert.False(load.IsDone);
        game.Frame();
        // The old scene is torn down completely before the first new object wakes. Loaded comes
        // after the new objects are active but before they begin, all in the same frame.
        Assert.Equal("old Deactivate, old Teardown, new Initialize, new Activate, Second loaded, new Begin, new Update, new LateUpdate", Diary.Take());
        Assert.Equal("Second", SceneManager.ActiveScene.Name);
        Assert.True(kept != null);
    }

    [Fact]
    public void OfScenesAskedForAtOnceOnlyTheLastComes()
    {
        using TestRun game = new(("scenes/Second.json", "{}"), ("scenes/Third.json", "{}"));
        SceneManager.Loaded += static (scene, _) => Diary.Entries.Value.Add(scene.Name);
        Diary.Take();
        SceneLoad passedOver = SceneManager.Load("Second");
        SceneManager.Load("Third");
        game.Frame();
        // Second is dropped without being loaded, yet its SceneLoad reports done, so code waiting
        // for it does not wait for ever.
        Assert.Equal(("Third", true), (Diary.Take(), passedOver.IsDone));
    }

    [Fact]
    public void ClosingPausesThenQuitsThenTearsDownThenWrites()
    {
        using TestRun game = new();
        new SceneObject("Owner").AddComponent<Diary>();
        Application.Closed += static () => Diary.Entries.Value.Add("last write");
        Diary.Take();
        game.Close();
        // Closed comes after the last Teardown, so a handler can still write out what the objects
        // stored while they were being torn down.
        Assert.Equal("Paused True, Quitting, Deactivate, Teardown, last write", Diary.Take());
    }

    [Fact]
    public void PlacementSurvivesANewParent()
    {
        using TestRun game = new();
        Transform parent = new SceneObject("Parent").Transform, child = new SceneObject("Child").Transform;
        parent.Position = new(10, 0, 0);
        parent.LocalAngle = 90;
        parent.LocalScale = new(2, 2, 1);
        child.Position = new(1, 2, 3);
        child.SetParent(parent);
        Assert.True(Vector3.Distance(new(1, 2, 3), child.Position) < 1e-5f);
        // The child keeps its world angle of 0 under a parent turned by 90, which makes -90, given
        // as 270.
        Assert.Equal(270, child.LocalAngle, 3);
        child.LocalPosition = Vector3.UnitX;
        // One unit along x is doubled by the parent's scale, turned by 90 degrees into (0, 2, 0)
        // and added to the parent's position (10, 0, 0).
        Assert.True(Vector3.Distance(new(10, 2, 0), child.Position) < 1e-5f);
    }
}
