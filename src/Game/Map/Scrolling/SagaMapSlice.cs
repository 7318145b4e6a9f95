using Engine.Interface;

namespace Game.Map.Scrolling;

/// <summary>One of the pieces into which a tour's strip is cut.</summary>
/// <param name="index">From 0, at the left end.</param>
/// <param name="template">What it shows; null if that is missing.</param>
/// <param name="positionRect">Holds its place, also while nothing stands there.</param>
public sealed class SagaMapSlice(int index, SceneObject template, UIRect positionRect)
{
    private Canvas content;
    private bool isActive;

    public int Index => index;
    public bool IsLoaded { get; private set; }

    /// <summary>Whether it is near enough to the view to be drawn, and to carry its levels.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            isActive = value;
            if (content != null) content.Enabled = value;
        }
    }

    public void Load()
    {
        IsLoaded = true;
        if (template == null) return;
        content = EngineObject.Instantiate(template, positionRect).GetComponent<Canvas>();
        content.Enabled = isActive;
    }

    public void Unload()
    {
        IsLoaded = false;
        if (content != null) EngineObject.Destroy(content.SceneObject);
    }
}
