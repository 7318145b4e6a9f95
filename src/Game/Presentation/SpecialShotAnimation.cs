using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Matches;
using Game.Physics;

namespace Game.Presentation;

/// <summary>
/// Shows the banners of special shots one after another, with rising sounds. Of those that come close together it leaves
/// out repeats, and all streaks but the longest.
/// </summary>
public sealed class SpecialShotAnimation : Behaviour
{
    [Field] private Animator animator;
    [Field] private Label textLabel;
    [Field] private Label numberLabel;
    /// <summary>Stands in place of the number for shots that have none.</summary>
    [Field] private SceneObject star;
    /// <summary>How long it waits for more of the same moment.</summary>
    [Field] private float sampleSeconds = 0.3f;
    [Field(Least = 1)] private AudioEvent[] specialShotIncrementalSounds = [];
    [Field] private AudioEvent inARowSound;

    // Of the chain of banners that is playing.
    private readonly HashSet<SpecialShotType> shownTypes = [];
    private int maxConsecutive, currentSoundIndex, animatingTurn = -1;
    private float lastAnimationTimestamp, animationStartTime;

    /// <summary>Its first entry is the banner that is showing.</summary>
    private static SpecialShotAnimationDefinitionVariables Queue => MatchVariables.Instance.SpecialShots;

    /// <summary>Called by the end of each banner's clip.</summary>
    public void OnAnimationEnd()
    {
        lastAnimationTimestamp += (int)(Time.RealNow - animationStartTime);
        CleanAnimationSample();
        Queue.RemoveValue(Queue.Values[0]);
        if (Queue.Values.Length > 0) PlayNextAnimation(Queue.Values[0]);
        else SceneObject.SetActive(false);
    }

    /// <summary>Lets the rising sounds begin anew, as they do with each chain of banners.</summary>
    public void OnTurnPrepared() => currentSoundIndex = 0;

    protected override void Initialize()
    {
        Queue.Clear();
        MatchVariables.Instance.LastPocketedBall.Subscribe(this, CheckSpecialShots);
        SceneObject.SetActive(false);
    }

    private void CheckSpecialShots(Ball potted)
    {
        if (Queue.Values.Length == 0 || SceneObject.IsActive) return;
        shownTypes.Clear();
        maxConsecutive = -1;
        OnTurnPrepared();
        SceneObject.SetActive(true);
        StartRoutine(PlayFirst());
    }

    private IEnumerator PlayFirst()
    {
        yield return new WaitSeconds(sampleSeconds);
        CleanAnimationSample();
        PlayNextAnimation(Queue.Values[0]);
    }

    private void PlayNextAnimation(SpecialShotAnimationDefinition shot)
    {
        if (shot.Type == SpecialShotType.Consecutive) maxConsecutive = shot.Number;
        (shot.Type == SpecialShotType.Consecutive ? inARowSound : GetIncrementalSound()).Trigger(1);
        shownTypes.Add(shot.Type);
        (lastAnimationTimestamp, animatingTurn, animationStartTime) = (shot.Timestamp, shot.Turn, Time.RealNow);
        (textLabel.Text, numberLabel.Text) = (shot.TextLabel, shot.NumberLabel);
        star.SetActive(shot.NumberLabel == "");
        animator.SetTrigger($"Start{shot.Type}");
    }

    private AudioEvent GetIncrementalSound() => specialShotIncrementalSounds[Math.Min(currentSoundIndex++, specialShotIncrementalSounds.Length - 1)];

    private void CleanAnimationSample()
    {
        SpecialShotAnimationDefinition[] shots = Queue.Values;
        bool hasKeptStreak = false;
        for (int i = shots.Length - 1; i > 0; i--)
        {
            SpecialShotAnimationDefinition shot = shots[i];
            if (shot.Type != SpecialShotType.Consecutive)
            {
                if (IsRepeat(shot)) Queue.RemoveValue(shot);
                continue;
            }
            if (hasKeptStreak || shot.Number < maxConsecutive) Queue.RemoveValue(shot);
            else hasKeptStreak = true;
            maxConsecutive = Math.Max(maxConsecutive, shot.Number);
        }
    }

    private bool IsRepeat(SpecialShotAnimationDefinition shot) =>
        shot.Turn <= animatingTurn && shownTypes.Contains(shot.Type) && shot.Timestamp <= lastAnimationTimestamp + sampleSeconds;
}
