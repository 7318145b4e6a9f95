namespace Game.UI.Marks;

/// <summary>Lets other screens find its object by a tag while it is active.</summary>
public sealed class UIMark : Behaviour
{
    private static readonly PerRun<Dictionary<UITag, List<Transform>>> tagToTransform = new(static () => []);

    [Field] private UITag tag;

    public static bool ContainsAny(UITag tag) => tagToTransform.Value.TryGetValue(tag, out List<Transform> marked) && marked.Count > 0;

    /// <summary>Finds the element that has been active longest. Without any, that is an error in the log.</summary>
    public static bool TryGetFirstElementWithTag(UITag tag, out Transform element)
    {
        bool isFound = ContainsAny(tag);
        element = isFound ? tagToTransform.Value[tag][0] : null;
        if (!isFound) Log.Error($"Didn't find any UI element with tag {tag.Name} on the current scene.");
        return isFound;
    }

    /// <summary>A component of the element with this tag, or null.</summary>
    public static T GetComponentInTag<T>(UITag tag) where T : class =>
        TryGetFirstElementWithTag(tag, out Transform element) ? element.GetComponent<T>() : null;

    protected override void Activate()
    {
        if (!tagToTransform.Value.TryGetValue(tag, out List<Transform> marked)) tagToTransform.Value[tag] = marked = [];
        marked.Add(Transform);
    }

    protected override void Deactivate() => tagToTransform.Value[tag].Remove(Transform);
}
