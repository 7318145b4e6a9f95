using Engine.Content;
using Engine.Objects;
using Xunit;

namespace Game.Tests.UI;

public sealed class GalleryTests
{
    [Fact]
    public void ShowsEveryPart()
    {
        string gallery = File.ReadAllText(Path.Combine(PlayedGame.Repository, "tests", "Game.Tests", "UI", "Gallery.json"));
        using PlayedGame game = PlayedGame.OnMap(("templates/Gallery.json", gallery));
        EngineObject.Instantiate(Templates.Get("Gallery"));
        game.Frame();
        game.Hold("Gallery/Held");
        game.Play(0.2);
        game.TakePicture("parts");
        Assert.Empty(game.Errors);
    }
}
