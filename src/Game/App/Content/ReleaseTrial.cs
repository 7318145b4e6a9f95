using System.Collections;
using Game.App.Loading;
using Game.App.Upgrades;
using Game.Core;
using Game.States;

namespace Game.App.Content;

/// <summary>
/// Finds out whether the game gets going with a release, which may hold whatever it will. A run that stands still on the way to the
/// map or the first table speaks against it. One that ends there may also have been killed, so it takes two of those, and then the
/// release only pauses for a run. The names of empty files remember all that: even a full disk has room for them.
/// </summary>
internal sealed class ReleaseTrial(string path)
{
    /// <summary>Seconds on the loading screen, without those in which it waits for an answer.</summary>
    private const float Patience = 8;
    /// <summary>Seconds in use after which all is well.</summary>
    private const float Proof = 5;

    private static readonly WaitRealSeconds pause = new(0.5f);

    private readonly string endedEarly = path + ".begun", endedEarlyAgain = path + ".begun-again", stoodStill = path + ".failed";
    private Routine watching;
    private Timer standstill;

    /// <summary>Whether the last run with it ended too early to tell.</summary>
    public bool IsInDoubt => File.Exists(endedEarly);

    /// <summary>Whether the game may use it in this run.</summary>
    public bool MayBegin()
    {
        if (File.Exists(stoodStill)) return false;
        if (!File.Exists(endedEarlyAgain)) return true;
        Forget();
        return false;
    }

    /// <summary>Watches over the run from now on.</summary>
    public void Begin(Action whenPassed)
    {
        Note(IsInDoubt ? endedEarlyAgain : endedEarly);
        standstill = new(_ => Note(stoodStill));
        ApplicationEvents.Quitting += Quit;
        ApplicationEvents.Paused += AwaitFrames;
        watching = CoroutineSurrogate.StartCoroutine(Watch(whenPassed));
    }

    /// <summary>Ends without a verdict.</summary>
    public void End()
    {
        ApplicationEvents.Quitting -= Quit;
        ApplicationEvents.Paused -= AwaitFrames;
        CoroutineSurrogate.StopAndClear(ref watching);
        standstill?.Dispose();
    }

    /// <summary>Whether the player can play.</summary>
    private static bool IsInUse =>
        (StateIdentifiers.MainMenuState.IsOpen || StateIdentifiers.GameplayState.IsOpen) && Loaded.First<FadeCanvas>() == null;

    /// <summary>Whether the start waits for an answer of the player, or of the server that knows of upgrades.</summary>
    private static bool IsAsking =>
        StateIdentifiers.LoadingState.IsOpen
        && (!StateIdentifiers.LoadingState.IsFocused || Loaded.First<LoadEmergencyPopupOperation>() is { RanOnce: true, IsReady: false });

    private IEnumerator Watch(Action whenPassed)
    {
        float waited = 0, used = 0;
        while (used < Proof)
        {
            AwaitFrames(isPaused: false);
            yield return pause;
            if (IsInUse) used += pause.Seconds;
            else if (!IsAsking && (waited += pause.Seconds) == Patience) Note(stoodStill);
        }
        Pass();
        whenPassed();
    }

    /// <summary>Gives the next frames their time from now on. A minimised window has none.</summary>
    private void AwaitFrames(bool isPaused) =>
        standstill.Change(isPaused ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(Patience), Timeout.InfiniteTimeSpan);

    private void Quit()
    {
        if (IsInUse) Pass();
        else End();
    }

    /// <summary>The release has proved itself, or another has taken its place.</summary>
    public void Pass()
    {
        End();
        Forget();
    }

    private void Forget()
    {
        foreach (string noted in new[] { endedEarly, endedEarlyAgain, stoodStill }) Guard.Call(() => File.Delete(noted));
    }

    private static void Note(string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file));
            File.Create(file).Dispose();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"It cannot be noted how the game gets along with new content. {fault.Message}");
        }
    }
}
