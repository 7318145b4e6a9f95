namespace Engine.Running;

/// <summary>
/// A static value that starts afresh with each run of the game. All mutable static state is held this way,
/// so that one process can start the game many times.
/// </summary>
public sealed class PerRun<T>(Func<T> create)
{
    private T value;
    private volatile int run = -1;

    public PerRun() : this(static () => default) { }

    public ref T Value
    {
        get
        {
            if (run != Run.Number) Renew();
            return ref value;
        }
    }

    private void Renew()
    {
        lock (create)
        {
            if (run == Run.Number) return;
            value = create();
            run = Run.Number;
        }
    }
}
