using System.Collections;

namespace Game.Core;

/// <summary>Runs routines for code without a scene object; they outlive every scene.</summary>
public static class CoroutineSurrogate
{
    /// <summary>The first step runs inside the call.</summary>
    public static Routine StartCoroutine(IEnumerator steps) => SharedRoutines.Start(steps);

    /// <summary>Stops the routine, if there is one, and forgets it. While the game quits it does nothing.</summary>
    public static void StopAndClear(ref Routine routine)
    {
        if (routine == null || ApplicationEvents.IsQuitting) return;
        routine.Stop();
        routine = null;
    }
}
