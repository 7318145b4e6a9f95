/*
 * Tests two button behaviours on templates written as JSON: a layout that shows one or two
 * answers, and a wiggle animation. Show places a template on the run's canvas, and the tests let
 * frames pass before they compare positions, because layout and animation advance with them.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Buttons;
using Xunit;

namespace Game.Tests.UI;

public sealed class ButtonTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("templates/Bell.json", """{ "UIRect": {}, "size": [100, 100], "ButtonWiggleAnimation": {} }"""),
        ("templates/Answers.json", """
            {
              "UIRect": {}, "size": [600, 100], "OneOrTwoButtonsLayoutGroup": { "horizontalPositionGuide": "#Middle",
                "horizontalLayoutGroup": "#Row", "primaryButton": "#Yes", "secondaryButton": "#No" },
              "children": [
                { "name": "Middle", "UIRect": {} },
                { "name": "Row", "anchor": "stretch", "HorizontalGroup": {},
                  "children": [{ "name": "No", "UIRect": {}, "size": [100, 100] }, { "name": "Yes", "UIRect": {}, "size": [200, 100] }] }
              ]
            }
            """));

    [Fact]
    public void OneAnswerStandsInTheMiddleAndTwoSideBySide()
    {
        SceneObject answers = Show("Answers");
        Transform yes = answers.Transform.Find("Row/Yes"), no = answers.Transform.Find("Row/No");
        float middle = answers.Transform.Position.X;
        // Toggle at the end of each pass prepares the next, so the layout goes from one answer to
        // two and back again.
        foreach (bool isAlone in new[] { true, false, true })
        {
            run.Frames(2);
            // Alone, Yes must stand exactly at the middle with No switched off; side by side, Yes
            // must have left it.
            Assert.Equal((isAlone, !isAlone), (yes.Position.X == middle, no.SceneObject.IsActive));
            answers.GetComponent<OneOrTwoButtonsLayoutGroup>().Toggle();
        }
    }

    [Fact]
    public void AWiggleBeginsAfreshAndEndsWhereTheButtonStood()
    {
        SceneObject bell = Show("Bell");
        bell.GetComponent<ButtonWiggleAnimation>().Animate();
        run.Frames(20); // half-turned
        Assert.NotEqual(0, bell.Transform.LocalAngle, 0.1f);
        // Starts again in mid-turn. If the tilted angle were taken as the resting one, the button
        // would end askew.
        bell.GetComponent<ButtonWiggleAnimation>().Animate();
        run.Frames(180);
        Assert.Equal((0, 1), (MathF.Round(bell.Transform.LocalAngle, 2), MathF.Round(bell.Transform.LocalScale.X, 3)));
    }

    public void Dispose() => run.Dispose();

    private SceneObject Show(string template) => EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform);
}
