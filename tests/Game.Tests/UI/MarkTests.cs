/*
 * Checks how interface elements are found by tag, and how a pointer guides the player to one of
 * them. Icons carry a UIMark with the tag; the static lookups and the pointer both find them
 * through it. The pointer covers the screen with a shadow that has a hole over the target, and
 * clicks show which icons can still be pressed.
 */
using System.Numerics;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Marks;
using Xunit;

namespace Game.Tests.UI;

public sealed class MarkTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("assets/tags.json", """{ "type": "UITag", "name": "WalletCoinIcon" }"""),
        ("templates/Icon.json", """{ "size": [200, 100], "PointerArea": {}, "Button": {}, "UIMark": { "tag": "@WalletCoinIcon" } }"""),
        ("templates/Pointer.json", """
            { "anchor": "stretch", "UIPointer": { "targetTag": "@WalletCoinIcon", "shadowMask": "#Hole", "pointer": "#Hand",
              "pointerOffsetMultiplier": [0.5, -0.5] }, "CanvasGroup": {},
              "children": [
                { "name": "Screen", "anchor": "stretch" },
                { "name": "Hole", "size": [200, 200], "Image": {}, "Mask": { "showGraphic": false, "isHole": true },
                  "children": [{ "name": "Shadow", "CopyRectFrame": { "otherTransform": "#Screen" }, "Image": {} }] },
                { "name": "Hand" }
              ] }
            """));

    [Fact]
    public void TheElementThatWasThereFirstIsFoundUntilItIsSwitchedOff()
    {
        Transform first = Show("Icon").Transform, second = Show("Icon").Transform;
        Assert.True(UIMark.TryGetFirstElementWithTag(UITag.WalletCoinIcon, out Transform found) && found == first);
        // Switching the first icon off is enough to pass the tag on to the second; it need not be
        // destroyed.
        first.SceneObject.SetActive(false);
        Assert.Same(second.GetComponent<Button>(), UIMark.GetComponentInTag<Button>(UITag.WalletCoinIcon));
        EngineObject.DestroyNow(second.SceneObject);
        Assert.Null(UIMark.GetComponentInTag<Button>(UITag.WalletCoinIcon));
        // Exactly one error means that the lookups which found something logged none.
        Assert.Equal("Didn't find any UI element with tag WalletCoinIcon on the current scene.", Assert.Single(run.Errors));
    }

    [Theory]
    [InlineData("WalletCoinIcon", true)]
    [InlineData("walletCoinIcon", false)]
    [InlineData(null, false)]
    public void ATagIsFoundByItsExactName(string name, bool isFound)
    {
        // The match is case-sensitive, and a null name is answered with false and a null tag
        // rather than an exception.
        Assert.Equal(isFound, UITags.TryFindUITagByName(name, out UITag tag));
        Assert.Equal(isFound ? UITag.WalletCoinIcon : null, tag);
    }

    [Fact]
    public void APointerWaitsForItsElementAndLeavesOnlyThatToPress()
    {
        int presses = 0;
        SceneObject pointer = Show("Pointer");
        run.Frames(5);
        // No icon exists yet, so the pointer stays invisible and waits.
        Assert.Equal(0, pointer.GetComponent<CanvasGroup>().Alpha);

        foreach (float x in new[] { 300, -300 })
        {
            SceneObject icon = Show("Icon");
            icon.Transform.LocalPosition = new(x, 50, 0);
            // Later siblings lie on top. The icons come after the pointer, so they are moved
            // beneath it for its shadow to block them.
            icon.Transform.SetAsFirstSibling();
            icon.GetComponent<Button>().OnClick.Add(() => presses++);
        }
        run.Frames(12);
        Assert.Equal(1, pointer.GetComponent<CanvasGroup>().Alpha);
        // The icon is at (300, 50) and measures 200 by 100. The multiplier (0.5, -0.5) adds (100,
        // -50), which gives (400, 0).
        Assert.Equal(new Vector3(400, 0, 0), pointer.Transform.Find("Hand").LocalPosition);
        // Clicks count from the lower left corner, so y is 540 + 50. This icon was shown second
        // and lies under the shadow; the first one is in the hole.
        run.Click(960 - 300, 590);
        Assert.Equal(0, presses);
        run.Click(960 + 300, 590);
        Assert.Equal(1, presses);
    }

    public void Dispose() => run.Dispose();

    private SceneObject Show(string template) => EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform);
}
