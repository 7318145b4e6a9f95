/*
 * Checks that the engine keeps its order when a hook throws, switches off or destroys its own
 * object, makes new objects or asks for another scene. A test plans a deed for a hook by name; the
 * first Meddler to reach that hook takes the deed out and runs it. A Diary on the same object or
 * on a new one records what the rest of the engine did meanwhile. The plan must be in place before
 * the hook is due, which for Initialize and Activate means before the component is added or
 * copied.
 */
using Engine.Objects;
using Engine.Running;
using Engine.Scenes;
using Xunit;

namespace Engine.Tests.Objects;

/// <summary>Does in each hook, once, what a test has in mind.</summary>
public class Meddler : Behaviour
{
    /// <summary>
    /// Holds at most one deed for each hook, shared by the Meddlers of a run; planning the same
    /// hook again replaces the former deed.
    /// </summary>
    private static readonly PerRun<Dictionary<string, Action<Meddler>>> plans = new(static () => []);

    public static void Plan(string hook, Action<Meddler> deed) => plans.Value[hook] = deed;

    protected override void Initialize() => Do("Initialize");
    protected override void Activate() => Do("Activate");
    protected override void Begin() => Do("Begin");
    protected override void Update() => Do("Update");
    protected override void LateUpdate() => Do("LateUpdate");
    protected override void Deactivate() => Do("Deactivate");
    protected override void Teardown() => Do("Teardown");
    protected override void Focused(bool focused) => Do("Focused");
    protected override void Paused(bool paused) => Do("Paused");
    protected override void Quitting() => Do("Quitting");

    private void Do(string hook)
    {
        // The deed is removed before it runs, so one that leads to the same hook again, such as
        // destroying the object in Teardown, does not call itself without end.
        if (plans.Value.Remove(hook, out Action<Meddler> deed)) deed(this);
    }
}

/// <summary>Hooks that interfere with the very life they belong to.</summary>
public class MeddlingTests
{
    private static SceneObject Build()
    {
        SceneObject owner = new("Owner");
        // Meddler goes first so that Diary, as the next component, shows what a disturbance does
        // to those after it.
        owner.AddComponent<Meddler>();
        owner.AddComponent<Diary>();
        return owner;
    }

    [Fact]
    public void AFaultInAnyHookIsLoggedAndStopsNobodyElse()
    {
        using TestRun game = new();
        // Listed in the order in which the hooks are called, because the logged errors are
        // compared with this list in sequence.
        string[] hooks = ["Initialize", "Activate", "Begin", "Update", "LateUpdate", "Paused", "Quitting", "Deactivate", "Teardown"];
        foreach (string hook in hooks) Meddler.Plan(hook, _ => throw new InvalidOperationException(hook));
        Build();
        game.Frame();
        game.Close();
        // Diary misses nothing, although the component before it threw in each of these hooks.
        Assert.Equal("Initialize, Activate, Begin, Update, LateUpdate, Paused True, Quitting, Deactivate, Teardown", Diary.Take());
        Assert.Equal(hooks.Select(static hook => "InvalidOperationException: " + hook), game.Errors);
    }

    [Theory]
    [InlineData("Initialize", "")]
    [InlineData("Activate", "Initialize")]
    [InlineData("Update", "Initialize, Activate, Begin, Deactivate")]
    public void AHookMaySwitchItsObjectOff(string hook, string seenByTheNext)
    {
        using TestRun game = new(("templates/Pair.json", """{ "Meddler": {}, "Diary": {} }"""));
        Meddler.Plan(hook, static meddler => meddler.SceneObject.SetActive(false));
        // Copying a template wakes both components together. Adding them one by one would run
        // Meddler's Initialize before Diary was even there.
        SceneObject copy = EngineObject.Instantiate(Engine.Content.Templates.Get("Pair"));
        game.Frames(2);
        // Switched off in Initialize, Diary is not woken at all. In Activate, it has been
        // initialised but is not activated. In Update, it has begun but is deactivated before its
        // own Update.
        Assert.Equal(seenByTheNext, Diary.Take());
        copy.SetActive(true);
        game.Frame();
        // The interruption is not lasting: once switched on, Diary catches up on what it missed
        // and runs as usual.
        Assert.EndsWith("Update, LateUpdate", Diary.Take());
    }

    [Theory]
    [InlineData("Initialize")]
    [InlineData("Activate")]
    [InlineData("Update")]
    [InlineData("Deactivate")]
    [InlineData("Teardown")]
    public void AHookMayDestroyItsObjectAtOnce(string hook)
    {
        using TestRun game = new();
        Meddler.Plan(hook, static meddler => EngineObject.DestroyNow(meddler.SceneObject));
        SceneObject owner = new("Owner");
        // Diary is added first here, unlike in Build, so that it is already initialised when
        // Meddler destroys the object from its own Initialize and still has a Teardown to record.
        owner.AddComponent<Diary>();
        owner.AddComponent<Meddler>();
        game.Frame();
        // For the first three hooks the object is already gone by now, and destroying it again
        // must do nothing. For Deactivate and Teardown this is the call that sets off the deed.
        EngineObject.Destroy(owner);
        game.Frames(2);
        Assert.True(owner == null);
        // However the two destructions overlap, Teardown is called exactly once.
        Assert.Single(Diary.Take().Split(", "), "Teardown");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void WhatIsMadeDuringDestructionGoesWithIt()
    {
        using TestRun game = new();
        SceneObject owner = new("Owner");
        owner.AddComponent<Meddler>();
        Meddler.Plan("Deactivate", static meddler =>
        {
            // The label is set after the component was added, so just the later hooks, Teardown
            // among them, carry it.
            meddler.SceneObject.AddComponent<Diary>().label = "beside";
            SceneObject below = new("Below");
            below.Transform.SetParent(meddler.Transform);
            below.AddComponent<Diary>().label = "below";
        });
        EngineObject.Destroy(owner);
        game.Frames(2);
        string life = Diary.Take();
        Assert.Contains("beside Teardown", life);
        Assert.Contains("below Teardown", life);
        // The text also rules out LateUpdate: what is made during destruction does not live to see
        // a frame's updates.
        Assert.DoesNotContain("Update", life);
    }

    [Fact]
    public void SwitchingBackOnWhileSwitchingOffLeavesEverybodyOn()
    {
        using TestRun game = new();
        SceneObject owner = Build();
        game.Frame();
        Diary.Take();
        // The object is switched on while SetActive(false) is still at work, and Meddler comes
        // before Diary. Both must end up on, not one on and the other off.
        Meddler.Plan("Deactivate", static meddler => meddler.SceneObject.SetActive(true));
        owner.SetActive(false);
        game.Frame();
        Assert.EndsWith("Update, LateUpdate", Diary.Take());
        Assert.True(owner.GetComponent<Meddler>().IsOn && owner.GetComponent<Diary>().IsOn);
    }

    [Theory]
    [InlineData("Initialize")]
    [InlineData("Teardown")]
    public void AHookMayAskForAnotherScene(string hook)
    {
        using TestRun game = new(
            ("scenes/Second.json", """{ "objects": [ { "Meddler": {} } ] }"""),
            ("scenes/Third.json", """{ "objects": [ { "name": "Last" } ] }"""));
        Meddler.Plan(hook, static _ => SceneManager.Load("Third"));
        SceneManager.Load("Second");
        game.Frame();
        // A request made while Second is being loaded does not break into that load: Second still
        // becomes the active scene first.
        Assert.Equal("Second", SceneManager.ActiveScene.Name);
        // Second has to leave before its Teardown can run. The request made there comes later than
        // the one for First and wins over it.
        if (hook == "Teardown") SceneManager.Load("First");
        game.Frames(2);
        Assert.Equal(["Third"], SceneManager.Scenes.Select(static scene => scene.Name));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void WhatASceneMakesWhileItLeavesGoesWithIt()
    {
        using TestRun game = new();
        List<string> active = [];
        SceneManager.ActiveChanged += (former, now) => active.Add($"{former.Name} to {now.Name}");
        new SceneObject("Owner").AddComponent<Meddler>();
        Meddler.Plan("Teardown", static _ => new SceneObject("Remains").AddComponent<Diary>());
        SceneManager.Load("First");
        game.Frame();
        // The object made during Teardown still belongs to the leaving scene, so it goes through
        // its own short life and is torn down without a Begin.
        Assert.Equal("Initialize, Activate, Deactivate, Teardown", Diary.Take());
        Assert.Null(SceneObject.FindNamed("Remains"));
        // Loading a scene of the same name counts as a change, and it is told once.
        Assert.Equal(["First to First"], active);
    }

    [Fact]
    public void NothingHangsUnderADestroyedObject()
    {
        using TestRun game = new();
        SceneObject gone = new("Gone"), child = new("Child");
        EngineObject.DestroyNow(gone);
        child.Transform.SetParent(gone.Transform);
        // "is null" asks for a real null. With == a destroyed parent would pass as well, and the
        // test would prove nothing.
        Assert.True(child.Transform.Parent is null);
        // The refused parent leaves the child where it was, among the roots of the active scene.
        Assert.Contains(child, SceneManager.ActiveScene.Roots.ToArray());
    }
}
