/*
 * Binds a label to an encrypted long through a logger component, and checks that the text follows
 * assignments with prefix and suffix, but only while the object is active.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests;
using Game.Variables;
using Xunit;

namespace Game.Tests.Variables;

public class LabelTests
{
    [Fact]
    public void ALabelFollowsItsVariableWhileItIsActive()
    {
        using TestRun run = new(
            ("assets/coins.json", """{ "type": "EncryptedLongVariable", "name": "Coins" }"""),
            ("templates/Counter.json", """
                { "size": [100, 50], "Label": { "text": "" },
                  "UIEncryptedLongVariableLogger": { "variable": "@Coins", "label": "#Counter", "prefix": "x", "suffix": "!" } }
                """));
        EncryptedLongVariable coins = Library.Get<EncryptedLongVariable>("Coins");
        SceneObject counter = EngineObject.Instantiate(Templates.Get("Counter"));
        Label label = counter.GetComponent<Label>();
        // The first text appears after a frame; later assignments show at once.
        run.Frame();
        Assert.Equal("x0!", label.Text);
        coins.Value = -4;
        Assert.Equal("x-4!", label.Text);

        counter.SetActive(false);
        coins.Value = 5;
        counter.SetActive(true);
        run.Frame();
        // The 5 came while the object was inactive, and activation does not catch up on it. The
        // label stays at -4 until the next assignment.
        Assert.Equal("x-4!", label.Text);
        coins.Value = 6;
        Assert.Equal("x6!", label.Text);
    }
}
