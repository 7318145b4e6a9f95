using Engine.Interface;

namespace Game.UI.Lists;

/// <summary>A scroll view with rows that come and go. It only gives way beyond its edges when there is more than it can show.</summary>
public sealed class VerticalScrollList : InterfaceBehaviour
{
    [Field] private LayoutGroup objectsList;

    private ScrollView scroll;
    private int childrenCount, previousChildrenCount = -1;

    public int ChildrenCount
    {
        get => childrenCount;
        set
        {
            childrenCount = value;
            if (objectsList is GridGroup grid) grid.ConstraintCount = value;
        }
    }

    public void AddObject(UIRect newChild)
    {
        newChild.SetParent(objectsList.Transform);
        ChildrenCount++;
    }

    /// <summary>Takes a row out of the list. What is no row stays where it is.</summary>
    public void RemoveObject(UIRect child, bool destroy)
    {
        if (child.Parent != objectsList.Transform) return;
        child.SetParent(null);
        ChildrenCount--;
        if (destroy) Destroy(child.SceneObject);
    }

    public void Clear(bool destroyObjects)
    {
        foreach (Transform row in objectsList.Transform.Children.ToArray()) RemoveObject((UIRect)row, destroyObjects);
    }

    protected override void Initialize()
    {
        scroll = GetComponent<ScrollView>();
        ChildrenCount = objectsList.Transform.ChildCount;
    }

    protected override void Update()
    {
        if (childrenCount == previousChildrenCount) return;
        previousChildrenCount = childrenCount;
        scroll.Movement = ContentHeight > UIRect.Height ? ScrollMovement.Elastic : ScrollMovement.Clamped;
    }

    private float ContentHeight
    {
        get
        {
            if (objectsList is GridGroup grid) return grid.CellSize.Y;
            float height = 0;
            foreach (Transform row in objectsList.Transform.Children) height += ((UIRect)row).SizeDelta.Y;
            return height;
        }
    }
}
