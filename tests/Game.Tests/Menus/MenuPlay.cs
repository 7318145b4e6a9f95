using Game.UI.Popups;

namespace Game.Tests.Menus;

/// <summary>What the tests of menus keep doing.</summary>
internal static class MenuPlay
{
    /// <summary>Plays until a popup has appeared and can be used.</summary>
    public static void Await(this PlayedGame game, string popup) =>
        game.PlayUntil(() => PlayedGame.Find(popup)?.GetComponent<Popup>().CanvasGroup is { Alpha: 1, Interactable: true });

    public static void Open(this PlayedGame game, string button, string popup)
    {
        game.Press(button);
        game.Await(popup);
    }

    public static PlayedGame StartOnMap(string folder, Dictionary<string, string> settings = null)
    {
        PlayedGame game = new(folder, settings);
        game.PlayToMap();
        return game;
    }
}
