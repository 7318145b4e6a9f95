using System.Numerics;
using Engine.Animation;
using Engine.Content;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Animation;

public class Lamp : Behaviour
{
    [Field] private float glow;
    public float Glow => glow;
    public List<string> Calls { get; } = [];
    private void Blink() => Calls.Add("blink");
    public void Gone() => Calls.Add("gone");
}

[Fields]
public class NoteHook : StateHook
{
    [Field] private string text;
    public override void Entered(Animator animator) => animator.GetComponent<Lamp>().Calls.Add("+" + text);
    public override void Left(Animator animator)
    {
        animator.GetComponent<Lamp>().Calls.Add("-" + text);
        animator.SetBool("HasLeft", true);
    }
}

public sealed class AnimatorTests : IDisposable
{
    private const string Content = """
        [
          { "type": "AnimationClip", "name": "Flare", "tracks": {
              "Lamp.glow": [[0, 0], [1, 8]],
              "Flame/Transform.LocalScale": [[0, 1], [1, 2]],
              "Flame/Transform.LocalPosition.y": [[0, 0], [1, 3]],
              "Flame/Active": [[0, 1], [0.99, 1, 0, 0], [1, 0]] },
            "events": [ { "at": 0, "call": "Blink" }, { "at": 0.6, "call": "Gone" } ] },
          { "type": "AnimationClip", "name": "Flicker", "loop": true, "tracks": { "Lamp.glow": [[0, 1], [0.5, 2]], "Lamp.gloom": [[0, 1]] },
            "events": [ { "at": 0.4, "call": "Blink" } ] },
          { "type": "AnimatorGraph", "name": "LampStates", "layers": [
              { "states": {
                  "Off": { "clip": { "tracks": { "Lamp.glow": [[0, 0]] } }, "next": [ { "to": "Flaring", "when": [ "Light", "!Broken" ] } ] },
                  "Flaring": { "clip": "@Flare", "speed": 2, "next": [ { "to": "On" } ], "hooks": [ { "type": "NoteHook", "text": "flaring" } ] },
                  "On": { "clip": "@Flicker" } },
                "fromAny": [ { "to": "Off", "when": [ "Wind > 3" ] } ] },
              { "states": { "Still": {}, "Swing": {} } } ] }
        ]
        """;

    private readonly TestRun game = new(("assets/lamp.json", Content));
    private readonly Lamp lamp;
    private readonly Transform flame;

    public AnimatorTests()
    {
        Assert.Empty(ContentMistakes.All);
        lamp = new SceneObject("Lamp").AddComponent<Lamp>();
        flame = new SceneObject("Flame").Transform;
        flame.SetParent(lamp.Transform);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AClipMovesMembersByNameAndCallsMethods()
    {
        ClipPlayer player = lamp.SceneObject.AddComponent<ClipPlayer>();
        player.Clip = Library.Get<AnimationClip>("Flare");
        player.Play();
        Frames(1);
        Assert.Equal((0f, 1f), (lamp.Glow, flame.LocalScale.X));
        Frames(2);
        Assert.Equal((4f, new Vector3(1.5f), new Vector3(0, 1.5f, 0)), (lamp.Glow, flame.LocalScale, flame.LocalPosition));
        Assert.Equal(["blink"], lamp.Calls);
        Assert.True(flame.SceneObject.IsActive);
        Frames(2);
        Assert.Equal((8f, false, false), (lamp.Glow, flame.SceneObject.IsActive, player.IsPlaying));
        Assert.Equal(["blink", "gone"], lamp.Calls);

        lamp.Calls.Clear();
        player.Play(Library.Get<AnimationClip>("Flicker"));
        Frames(5);
        Assert.Equal(["blink", "blink"], lamp.Calls);
        Assert.Equal(1, game.Host.Logged.Count(static entry => entry.Message.Contains("gloom")));
    }

    [Fact]
    public void AnAnimatorFollowsItsTransitions()
    {
        Animator animator = Animate();
        Frames(1);
        Assert.True(animator.IsIn("Off"));
        animator.SetBool("Broken", true);
        animator.SetTrigger("Light");
        Frames(1);
        Assert.True(animator.IsIn("Off"));
        animator.SetBool("Broken", false);
        Frames(3);
        Assert.Equal(["+flaring", "blink", "gone"], lamp.Calls);
        Assert.False(animator.GetBool("HasLeft"));
        Frames(1);
        Assert.True(animator.IsIn("On") && animator.GetBool("HasLeft"));

        animator.SetFloat("Wind", 4);
        Frames(1);
        Assert.Equal((true, 0f), (animator.IsIn("Off"), lamp.Glow));
        animator.SetFloat("Wind", 0);
        Frames(2);
        Assert.True(animator.IsIn("Off"), "a trigger counts once");
    }

    [Fact]
    public void StatesArePlayedByNameOrHashAndKeptOnlyWhenAsked()
    {
        Animator animator = Animate();
        animator.Play(Animator.HashOf("On"));
        animator.Play("Swing");
        Frames(1);
        Assert.True(animator.IsIn("On") && animator.IsIn("Swing"));
        Assert.Equal((1f, 0f), (animator.LengthOf("Flare"), animator.LengthOf("Missing")));

        Assert.True(IsInAfterNap("Off"));
        animator.KeepsState = true;
        animator.Play("On");
        Frames(1);
        Assert.True(IsInAfterNap("On"));

        bool IsInAfterNap(string state)
        {
            lamp.SceneObject.SetActive(false);
            Frames(1);
            lamp.SceneObject.SetActive(true);
            Frames(1);
            return animator.IsIn(state);
        }
    }

    /// <summary>Neither the object as it was authored nor the first state is seen for a frame.</summary>
    [Fact]
    public void WhatATweenBringsInShowsAtOnceWhatItIsAskedFor()
    {
        Animator animator = Animate();
        lamp.SceneObject.SetActive(false);
        flame.LocalScale = new(3);
        Tween.Call(0.25f, () =>
        {
            lamp.SceneObject.SetActive(true);
            animator.SetTrigger("Light");
        });
        Frames(1);
        Assert.Equal((true, 1f), (animator.IsIn("Flaring"), flame.LocalScale.X));
    }

    private Animator Animate()
    {
        Animator animator = lamp.SceneObject.AddComponent<Animator>();
        animator.Graph = Library.Get<AnimatorGraph>("LampStates");
        return animator;
    }

    private void Frames(int count)
    {
        for (int i = 0; i < count; i++) game.Frame(0.25);
    }
}
