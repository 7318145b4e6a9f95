/*
 * Flips the listed elements left to right while the followed location differs from its initial
 * value, and flips them back once it returns. Follow passes the location to Apply, and isMirrored
 * remembers which way the elements stand.
 */
using System.Numerics;
using Engine.Interface;
using Game.Variables;

namespace Game.Tutorial.Popups;

/// <summary>Mirrors what a tutorial shows at the power bar, for a player who has it on the other side.</summary>
public sealed class FTUEPowerBarLocationAdapter : Behaviour
{
    [Field] private IntVariable powerBarLocation;
    [Field] private Element[] elements = [];

    private bool isMirrored;

    protected override void Initialize() => powerBarLocation.Follow(this, Apply);

    private void Apply(int location)
    {
        // Each flip multiplies by -1, so a second one would undo the first. A change between two
        // locations that both differ from the initial one ends here.
        if (isMirrored == (location != powerBarLocation.InitialValue)) return;
        isMirrored = !isMirrored;
        foreach (Element element in elements)
        {
            UIRect rect = element.transform;
            if (element.invertAnchoredPositionX) rect.AnchoredPosition *= new Vector2(-1, 1);
            if (element.invertLocalScaleX) rect.LocalScale *= new Vector3(-1, 1, 1);
        }
    }

    [Fields]
    private sealed class Element
    {
        [Field] public UIRect transform;
        [Field] public bool invertAnchoredPositionX;
        [Field] public bool invertLocalScaleX;
    }
}
