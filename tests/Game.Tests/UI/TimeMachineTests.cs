/*
 * Plays a timeline whose clips steer its own time, and checks repeating, skipping, pausing and the
 * late choice of objects and contents. The sequence has two markers with one label at 0.1 and 0.3,
 * a jump back at 0.5 that works until SkipTriggered holds, and a pause at 0.7. The run has to
 * exist before the constructor instantiates the Director template from it; field initializers run
 * first, which keeps that order.
 */
using Engine.Animation;
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.UI;
using Game.UI.Timelines;
using Xunit;

namespace Game.Tests.UI;

public sealed class TimeMachineTests : IDisposable
{
    private readonly TestRun run = new(
        ("assets/sequence.json", """
            [
              { "type": "Always", "name": "Always" }, { "type": "SkipTriggered", "name": "SkipTriggered" },
              { "type": "AnimationClip", "name": "Rise", "tracks": { "Transform.LocalPosition.y": [[0, 0], [0.5, 4]] } },
              { "type": "Timeline", "name": "Sequence", "tracks": [
                { "type": "TimeMachineTrack", "name": "Time", "clips": [
                  { "start": 0.1, "length": 0.1, "content": { "type": "TimeMachineClip", "action": "Marker", "markerLabel": "Again" } },
                  { "start": 0.3, "length": 0.1, "content": { "type": "TimeMachineClip", "action": "Marker", "markerLabel": "Again" } },
                  { "start": 0.5, "length": 0.1, "content": { "type": "TimeMachineClip", "action": "JumpToMarker",
                    "markerToJumpTo": "Again", "condition": "@SkipTriggered", "invertCondition": true } },
                  { "start": 0.7, "length": 0.1, "content": { "type": "TimeMachineClip", "action": "Pause", "condition": "@Always" } }
                ] },
                { "type": "AnimationTrack", "name": "Pin", "clips": [{ "name": "Move", "length": 1 }] }
              ] }
            ]
            """),
        ("templates/Director.json", """{ "TimelinePlayer": { "timeline": "@Sequence" } }"""));

    private readonly TimelinePlayer director;

    public TimeMachineTests() => director = EngineObject.Instantiate(Templates.Get("Director")).GetComponent<TimelinePlayer>();

    /// <summary>
    /// At 0.15 a step from 0.45 to 0.6 crosses the whole jump clip, which must still take effect.
    /// </summary>
    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(0.15)] // a frame that is longer than a clip must not miss it
    public void ASequenceRepeatsUntilThePlayerSkipsThenPausesOnce(double frame)
    {
        director.Play();
        float highest = 0;
        for (double passed = 0; passed < 3; passed += frame)
        {
            run.Frame(frame);
            highest = Math.Max(highest, director.Time);
        }
        // The upper bound allows one frame beyond the jump at 0.5. It is 0.65 at most, so a run
        // that slipped through to the pause at 0.7 would fail.
        Assert.InRange(highest, 0.4f, 0.5f + (float)frame);

        // Listening starts before the key is given. The skip then makes the inverted condition of
        // the jump false, and time runs on to 0.7.
        SkipInput.StartListening(null, 0, false);
        run.Host.Give(new(Engine.Hosting.InputKind.KeyDown, Key: Engine.Hosting.Key.Space));
        for (int i = 0; i < 80; i++) run.Frame(frame);
        // A paused timeline still counts as playing; only its time stands still.
        Assert.True(director.IsPlaying);
        Assert.InRange(director.Time, 0.7f, 0.7f + (float)frame);

        // Speed 1 sets it going again. The end at 1 is about 0.3 away, so 60 frames suffice even
        // at 1/60, provided the pause does not catch it twice.
        director.Speed = 1;
        for (int i = 0; i < 60; i++) run.Frame(frame);
        Assert.False(director.IsPlaying);
    }

    [Fact]
    public void TheObjectsAndContentsOfASequenceAreChosenBeforeItPlays()
    {
        SceneObject pin = new("Pin");
        // The outer keys are track names, the inner one a clip name. Move has no content in the
        // asset, so Pin rises only if Setup supplies both object and clip before Play.
        TimelineHelper.Setup(director, new() { ["Pin"] = pin },
            new() { ["Pin"] = new() { ["Move"] = static clip => clip.Content = Library.Get<AnimationClip>("Rise") } });
        director.Play();
        run.Frames(20);
        Assert.InRange(pin.Transform.Position.Y, 1, 4);
    }

    public void Dispose() => run.Dispose();
}
