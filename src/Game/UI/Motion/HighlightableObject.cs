using System.Numerics;
using Engine.Interface;
using Game.UI.Frames;

namespace Game.UI.Motion;

/// <summary>Can be lifted above the curtain of a popup, with a light around it, and put back in its place.</summary>
public sealed class HighlightableObject : Behaviour
{
    [Field(Optional = true)] private ButtonGlow glow;

    private bool highlighted;
    private Transform originalParent;
    private int originalSiblingIndex;
    private Vector3 originalLocalScale;
    private LayoutGroup parentLayoutGroup;

    public void ShowHighlight(Transform newParent)
    {
        if (highlighted) return;
        highlighted = true;
        originalParent = Transform.Parent;
        originalSiblingIndex = Transform.SiblingIndex;
        originalLocalScale = Transform.LocalScale;
        if (glow != null) glow.GlowEnabled = true;
        // The others in its row keep their places meanwhile.
        parentLayoutGroup = originalParent.GetComponentInParent<LayoutGroup>();
        if (parentLayoutGroup != null) parentLayoutGroup.Enabled = false;
        Transform.SetParent(newParent);
    }

    public void HideHighlight()
    {
        if (!highlighted) return;
        highlighted = false;
        if (glow != null) glow.GlowEnabled = false;
        Transform.SetParent(originalParent);
        Transform.SiblingIndex = originalSiblingIndex;
        Transform.LocalScale = originalLocalScale;
        if (parentLayoutGroup != null) parentLayoutGroup.Enabled = true;
    }
}
