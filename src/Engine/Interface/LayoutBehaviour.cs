namespace Engine.Interface;

/// <summary>A component that has a say in the layout.</summary>
public abstract class LayoutBehaviour : InterfaceBehaviour
{
    /// <summary>Sets a field. If that changes it, the layout is done anew.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsActiveAndEnabled) Layout.MarkDirty(UIRect);
    }
}
