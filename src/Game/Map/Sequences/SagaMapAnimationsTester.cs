/*
 * Builds made-up wins from the loaded map and runs them through the manager just as real ones,
 * HideResults first. The manager's Finish applies too, so a test can clear and save the player's
 * level waiting to be unlocked.
 */
using System.Collections;
using Game.Map.Tours;

namespace Game.Map.Sequences;

/// <summary>For whoever tunes the sequences: put beside their manager, it plays each between the first two levels of the tour.</summary>
public sealed class SagaMapAnimationsTester : Behaviour
{
    [Field] private int fromLevelStars = 1;

    private SagaMapAnimationsManager Manager => GetComponent<SagaMapAnimationsManager>();

    public void PlayLevelUnlockSequence() => Play(Win(Level(1), null, hasUnlocked: true));

    public void PlayLevelRetriedImprovedSequence() => Play(Win(Level(1), null, hasUnlocked: false));

    /// <summary>
    /// Where no road leads on, the launcher is null and the manager takes this for the world's end.
    /// </summary>
    public void PlayLastLevelRetriedImprovedSequence() => Play(Win(null, Loaded.First<TourView>().End.Launcher, hasUnlocked: false));

    public void PlayNextTourUnlockedSequence() => Play(Win(null, Loaded.First<TourView>().End.Launcher, hasUnlocked: true));

    public void PlayPlayerPinJumpSequence() => Play(Manager.PlayPlayerPinJumpSequence(Level(1)));

    private static LevelLauncher Level(int index)
    {
        LevelSlots slots = Loaded.First<LevelSlots>();
        return slots.GetLevel(slots.All[index].LevelSettings.LevelNumber);
    }

    private IEnumerator Win(LevelLauncher toLevel, TourLauncher nextTour, bool hasUnlocked)
    {
        // All stars count as new, so with at least one the improved sequence is chosen even
        // without an unlock.
        LevelWin win = new(Level(0), toLevel, nextTour, fromLevelStars, fromLevelStars, hasUnlocked);
        Manager.HideResults(win);
        yield return Manager.PlayWinSequence(win);
    }

    private void Play(IEnumerator sequence)
    {
        // An iterator's body runs only once started, so a refused one has not touched the map.
        if (!Manager.IsPlaying) StartRoutine(sequence);
    }
}
