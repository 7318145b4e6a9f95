namespace Game.States;

/// <summary>Told, on the object of an open state, how many open states lie below it.</summary>
public interface IOnStateHandleOrderChanged
{
    void OnOrderChanged(int order);
}
