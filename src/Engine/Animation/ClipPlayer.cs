using Engine.Objects;
using Engine.Running;

namespace Engine.Animation;

/// <summary>Plays one clip at a time on its object.</summary>
public sealed class ClipPlayer : PlayedBehaviour
{
    [Field] private AnimationClip clip;
    [Field] private Dictionary<string, AnimationClip> clips = [];
    [Field] private bool playOnActivate;

    private ClipRun run;

    /// <summary>The clip that <see cref="Play()"/> plays.</summary>
    public AnimationClip Clip { get => clip; set => clip = value; }

    public bool IsPlaying => run is { IsEnded: false };

    /// <summary>Plays the default clip from its start, in place of whatever plays.</summary>
    public void Play() => Play(clip);

    /// <summary>Plays one of the player's further clips, by the name it has here.</summary>
    public void Play(string name)
    {
        if (clips.TryGetValue(name, out AnimationClip named)) Play(named);
        else Log.Warning($"{Name} has no clip \"{name}\" to play.");
    }

    public void Play(AnimationClip played) => run = played == null ? null : new(played, SceneObject);

    /// <summary>Leaves everything as it is now.</summary>
    public void Stop() => run = null;

    protected override void Activate()
    {
        base.Activate();
        if (playOnActivate) Play();
    }

    internal override void Advance() => run?.Advance(Time.Delta);
}
