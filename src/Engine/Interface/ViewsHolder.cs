using Engine.Objects;

namespace Engine.Interface;

/// <summary>What shows one item of a <see cref="ListView"/>. It goes from item to item as the list scrolls.</summary>
public class ViewsHolder
{
    /// <summary>The copy of the item's template.</summary>
    public UIRect Root { get; private set; }
    public int ItemIndex { get; internal set; }

    /// <summary>Copies the template into a list's content.</summary>
    public void Init(SceneObject template, UIRect content, int itemIndex)
    {
        SceneObject copy = EngineObject.Instantiate(template, content);
        Root = (UIRect)copy.Transform;
        ItemIndex = itemIndex;
        copy.SetActive(true);
        CollectViews();
    }

    /// <summary>Looks up, once, what <see cref="ListView.UpdateViewsHolder"/> will fill.</summary>
    protected virtual void CollectViews()
    {
    }
}
