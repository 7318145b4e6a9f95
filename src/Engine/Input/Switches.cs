namespace Engine.Input;

/// <summary>Keys or buttons: which are held, and which changed in this frame.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] held = new bool[count], pressed = new bool[count];

    public int HeldCount { get; private set; }

    public bool IsHeld(int index) => held[index];
    public bool WentDown(int index) => pressed[index];

    public void StartFrame() => Array.Clear(pressed);

    /// <summary>Returns false for the repeats of a key that is held.</summary>
    public bool Press(int index)
    {
        if (held[index]) return false;
        held[index] = pressed[index] = true;
        HeldCount++;
        return true;
    }

    public void Release(int index)
    {
        if (!held[index]) return;
        held[index] = false;
        HeldCount--;
    }
}
