/*
 * Checks whether the safe area differs from the screen in the chosen dimension, and passes the
 * answer to Adapt, which sets the object's active state, its pictures or both. The check runs once
 * at the start and again whenever a SafeArea panel raises its change event. Nothing here polls the
 * screen, so without such a panel the first result stands.
 */
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Screens;

public enum SafeAreaDifferenceType { Any, Width, Height }

/// <summary>Shows or hides an object, or changes its picture, on screens of which a part is hidden.</summary>
public sealed class KVSafeAreaAdapter : Behaviour
{
    [Field] private SafeAreaDifferenceType detectionType;
    [Field] private bool changeActive;
    [Field] private bool activateOnSafeArea;
    [Field] private bool changeSprite;
    [Field] private Sprite defaultSprite;
    [Field] private Sprite safeAreaSprite;

    protected override void Initialize()
    {
        SafeArea.SafeAreaChanged += CheckActivation;
        CheckActivation();
    }

    /// <summary>
    /// The event is static and would otherwise keep calling this object after its end.
    /// </summary>
    protected override void Teardown() => SafeArea.SafeAreaChanged -= CheckActivation;

    private void CheckActivation() => Adapt(detectionType switch
    {
        SafeAreaDifferenceType.Any => SafeArea.HasDifferentSafeArea(),
        SafeAreaDifferenceType.Width => SafeArea.HasDifferentSafeWidth(),
        SafeAreaDifferenceType.Height => SafeArea.HasDifferentSafeHeight(),
        _ => false,
    });

    private void Adapt(bool hasSafeArea)
    {
        // Equality lets one flag serve both ways: with activateOnSafeArea off, the object shows
        // only where nothing is hidden.
        if (changeActive) SceneObject.SetActive(hasSafeArea == activateOnSafeArea);
        if (!changeSprite) return;
        Sprite sprite = hasSafeArea ? safeAreaSprite : defaultSprite;
        foreach (SpriteRenderer renderer in GetComponents<SpriteRenderer>()) renderer.Sprite = sprite;
        foreach (Image image in GetComponents<Image>()) image.Sprite = sprite;
    }
}
