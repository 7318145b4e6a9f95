using System.Collections;

namespace Engine.Routines;

/// <summary>Starts routines that belong to no scene object and outlive every scene.</summary>
public static class SharedRoutines
{
    public static Routine Start(IEnumerator steps)
    {
        Routine routine = new(steps);
        routine.Start();
        return routine;
    }
}
