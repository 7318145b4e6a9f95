using System.Collections;
using Game.App.Loading;
using Game.App.Upgrades;
using Game.Core;
using Game.States;

namespace Game.App.Content;

/// <summary>
/// Finds out whether the game gets going with a release, which may hold whatever it will. A run that stands still on the way
/// to the map or the first table speaks against it.
/// </summary>
internal sealed class ReleaseTrial(ReleaseChoice choice, int version)
{
    /// <summary>Seconds on the loading screen, without those in which it waits for an answer.</summary>
    private const float Patience = 8;
    /// <summary>Seconds in use after which all is well.</summary>
    private const float Proof = 5;

    private static readonly WaitRealSeconds pause = new(0.5f);

    private Routine watching;
    private Timer standstill;
    private Task download = Task.CompletedTask;

    /// <summary>Watches over the run from now on.</summary>
    public void Begin(Func<Task> whenPassed)
    {
        standstill = new(_ => choice.Refuse(version));
        ApplicationEvents.Quitting += Quit;
        ApplicationEvents.Paused += AwaitFrames;
        watching = CoroutineSurrogate.StartCoroutine(Watch(whenPassed));
    }

    /// <summary>Does not blame the release for the time that a download takes.</summary>
    public void Excuse(Task ongoing) => download = ongoing;

    /// <summary>Ends without a verdict.</summary>
    public void End()
    {
        ApplicationEvents.Quitting -= Quit;
        ApplicationEvents.Paused -= AwaitFrames;
        CoroutineSurrogate.StopAndClear(ref watching);
        standstill.Dispose();
    }

    /// <summary>Whether the player can play.</summary>
    private static bool IsInUse =>
        (StateIdentifiers.MainMenuState.IsOpen || StateIdentifiers.GameplayState.IsOpen) && Loaded.First<FadeCanvas>() == null;

    /// <summary>Whether the game waits for a download, for an answer of the player, or for one of the server that knows of upgrades.</summary>
    private bool IsAsking =>
        !download.IsCompleted
        || StateMachine.Instance.FocusedState is { Root: false, DisablesBackgroundInput: true }
        || Loaded.First<LoadEmergencyPopupOperation>() is { RanOnce: true, IsReady: false };

    private IEnumerator Watch(Func<Task> whenPassed)
    {
        float waited = 0, used = 0;
        while (used < Proof)
        {
            AwaitFrames(isPaused: false);
            yield return pause;
            if (IsInUse) used += pause.Seconds;
            else if (!IsAsking && (waited += pause.Seconds) == Patience) yield return Task.Run(() => choice.Refuse(version));
        }
        End();
        Task.Run(() =>
        {
            choice.Prove(version);
            return whenPassed();
        });
    }

    /// <summary>Gives the next frames their time from now on. A minimised window has none.</summary>
    private void AwaitFrames(bool isPaused) =>
        standstill.Change(isPaused ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(Patience), Timeout.InfiniteTimeSpan);

    private void Quit()
    {
        End();
        if (IsInUse) choice.Prove(version);
    }
}
