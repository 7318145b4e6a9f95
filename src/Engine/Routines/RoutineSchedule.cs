using Engine.Running;

namespace Engine.Routines;

/// <summary>All routines that wait for something.</summary>
internal static class RoutineSchedule
{
    private static readonly PerRun<List<Routine>> waiting = new(static () => []);

    public static void Add(Routine routine) => waiting.Value.Add(routine);

    public static void Continue() => Continue(false);
    public static void ContinueAtEndOfFrame() => Continue(true);

    private static void Continue(bool isEndOfFrame)
    {
        List<Routine> routines = waiting.Value;
        int count = routines.Count;
        for (int i = 0; i < count; i++) routines[i].Continue(isEndOfFrame);
        routines.RemoveAll(static routine => routine.IsDone);
    }
}
