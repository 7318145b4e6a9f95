using Engine.Content;
using Engine.Drawing;
using Xunit;

namespace Game.Tests;

public class ContentTests
{
    /// <summary>Assets are read when the game starts; this reads the rest: every template, scene and picture.</summary>
    [Fact]
    public void AllContentCanBeRead()
    {
        using PlayedGame game = new();
        foreach (string name in Templates.Names) Templates.Get(name);
        // A scene's objects read like the children of a template, and as such they stay asleep.
        foreach (string scene in ContentFiles.List("scenes/", ".json"))
            Templates.Build(ContentNode.Parse(scene, ContentFiles.ReadText(scene).Replace("\"objects\"", "\"children\"")), "Scene");
        foreach (string picture in ContentFiles.List("pictures/", ".svg")) Assert.True(Pictures.Get(picture[9..^4]).Texture.EncodePng().Length > 0);
        Assert.Empty(game.Errors);
    }
}
