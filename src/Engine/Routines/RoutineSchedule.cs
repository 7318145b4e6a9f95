using Engine.Running;

namespace Engine.Routines;

/// <summary>All routines that wait for something.</summary>
internal static class RoutineSchedule
{
    private static readonly PerRun<List<Routine>> waiting = new(static () => []);
    private static readonly PerRun<bool> isEndOfFrame = new();

    /// <summary>Whether routines that waited for the end of the frame are going on now.</summary>
    public static bool IsEndOfFrame => isEndOfFrame.Value;

    public static void Add(Routine routine) => waiting.Value.Add(routine);

    /// <summary>Goes through the routines twice a frame: after the updates, and when all else has moved.</summary>
    public static void Continue(bool atEndOfFrame)
    {
        isEndOfFrame.Value = atEndOfFrame;
        List<Routine> routines = waiting.Value;
        int count = routines.Count;
        for (int i = 0; i < count; i++) routines[i].Continue(atEndOfFrame);
        routines.RemoveAll(static routine => routine.IsDone);
        isEndOfFrame.Value = false;
    }
}
