/*
 * Tests a switch and a tinting button on small JSON templates, with real clicks and the run's list
 * of logged errors. Show puts the template on the canvas, where the clicks at 960, 540 reach the
 * switch.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Controls;
using Xunit;

namespace Game.Tests.UI;

public sealed class ControlTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("templates/Switch.json", """
            { "size": [100, 50], "PointerArea": {}, "KVSwitch": { "switchVisual": "#Knob" },
              "children": [{ "name": "Knob", "anchor": "left", "position": [12, 3], "size": [20, 20] }] }
            """),
        ("templates/Tinted.json", """
            { "size": [100, 50], "PointerArea": {},
              "KVTintTransitionButton": { "graphics": ["#Face", null], "interactable": false, "colors": { "disabled": "#80808080", "fadeDuration": 0 } },
              "children": [{ "name": "Face", "Image": {} }] }
            """));

    [Fact]
    public void ASwitchChangesWithEachClickOfTheMainButton()
    {
        KVSwitch tested = Show("Switch").GetComponent<KVSwitch>();
        UIRect knob = (UIRect)tested.Transform.Find("Knob");
        List<bool> heard = [];
        tested.OnValueChanged += heard.Add;
        run.Frame();
        run.Click(960, 540);
        // Turning on mirrors the knob: its anchor goes from the left edge to the right and its
        // offset from 12 to -12, while the height of 3 stays.
        Assert.Equal((1, -12, 3), (knob.AnchorMax.X, knob.AnchoredPosition.X, knob.AnchoredPosition.Y));
        run.Click(960, 540, PointerButton.Secondary);
        // The switch is on already, so this must raise no event; nor may the secondary click
        // before it. That leaves only two changes to be heard.
        tested.IsOn = true;
        run.Click(960, 540);
        Assert.Equal((0, 12), (knob.AnchorMin.X, knob.AnchoredPosition.X));
        Assert.Equal([true, false], heard);
    }

    [Fact]
    public void ATintButtonStaysOpaqueWhenDisabledAndPassesOverGaps()
    {
        Graphic face = Show("Tinted").Transform.Find("Face").GetComponent<Graphic>();
        // The disabled colour is half transparent, yet the tint must be fully opaque. With no fade
        // it applies at once, so no frame is needed.
        Assert.Equal(new Color32(128, 128, 128), (Color32)face.RenderTint);
        // The empty entry in the list is reported, and the face beside it is tinted all the same.
        Assert.Contains(run.Errors, static error => error.EndsWith(": Graphic Reference is null"));
    }

    public void Dispose() => run.Dispose();

    private SceneObject Show(string template) => EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform);
}
