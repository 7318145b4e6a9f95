namespace Game.Core;

/// <summary>A call per frame for objects that are no components.</summary>
public interface IOnUpdate
{
    void OnUpdate();
}

/// <summary>Calls its listeners every frame, in the order of their subscription.</summary>
public sealed class BehaviourEvents : SingletonBehaviour<BehaviourEvents>
{
    private readonly List<IOnUpdate> onUpdateListeners = [];

    public void SubscribeToUpdateLoop(IOnUpdate listener) => onUpdateListeners.Add(listener);
    public void UnsubscribeToUpdateLoop(IOnUpdate listener) => onUpdateListeners.Remove(listener);

    /// <summary>Who joins meanwhile is called too. When one leaves, the next may miss this round.</summary>
    public void DispatchOnUpdate()
    {
        for (int i = 0; i < onUpdateListeners.Count; i++)
        {
            try
            {
                onUpdateListeners[i].OnUpdate();
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
    }

    protected override void Update() => DispatchOnUpdate();
}
