using Engine.Content;

namespace Game.UI.Marks;

/// <summary>All tags that content knows.</summary>
public static class UITags
{
    public static bool TryFindUITagByName(string tagName, out UITag tag) => (tag = Library.Get<UITag>(tagName ?? "")) != null;
}
