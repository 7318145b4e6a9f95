namespace Game.DebugTools.Automation;

public abstract class TagComponentBase : Behaviour;

/// <summary>Says what an element is, so that a test finds it wherever it stands. It counts from its creation until it is destroyed, hidden or not.</summary>
public abstract class TagComponent<TTag> : TagComponentBase where TTag : struct, Enum
{
    private static readonly PerRun<List<TagComponent<TTag>>> activeObjects = new(static () => []);

    [Field] private TTag automationTag;

    public TTag Tag
    {
        get => automationTag;
        set
        {
            UnregisterTag();
            automationTag = value;
            RegisterTag();
        }
    }

    /// <summary>In the order in which they got the tag.</summary>
    public static TagComponent<TTag>[] FindAll(TTag tag) => [.. activeObjects.Value.Where(tagged => tagged.automationTag.Equals(tag))];

    public static int Count(TTag tag) => FindAll(tag).Length;

    protected override void Initialize() => Tag = automationTag;
    protected override void Teardown() => UnregisterTag();

    private void RegisterTag() => activeObjects.Value.Add(this);
    private void UnregisterTag() => activeObjects.Value.Remove(this);
}

/// <summary>The game's tag. It is part of every release, with or without the debug tools.</summary>
public sealed class TagComponent : TagComponent<Tag>;
