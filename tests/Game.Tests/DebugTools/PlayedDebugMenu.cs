using Engine.Content;
using Engine.Hosting;
using Game.DebugTools.Menu;

namespace Game.Tests.DebugTools;

/// <summary>Ways to use the debug tools as a developer does.</summary>
public static class PlayedDebugMenu
{
    public static PlayedGame OnMap()
    {
        PlayedGame game = new(settings: new() { ["Start.debug"] = "on" });
        game.PlayToMap();
        return game;
    }

    extension(PlayedGame game)
    {
        /// <summary>Opens the menu, presses captions one after the other from its first page, and closes it.</summary>
        public void Choose(params string[] captions)
        {
            Library.Get<CommandNodeVariable>("CurrentDebugPage").ResetVariable();
            game.Press("OpenDebugMenu");
            foreach (string caption in captions) game.Press($"DebugPanel/{caption}");
            game.Press("DebugPanel/Close");
        }

        public void PressKey(Key modifier, Key key)
        {
            game.Host.Give(new(InputKind.KeyDown, Key: modifier));
            game.PressKey(key);
            game.Host.Give(new(InputKind.KeyUp, Key: modifier));
            game.Frame();
        }

        public void PlayToTable()
        {
            game.PlayToTurn();
            game.Play(0.6);
        }
    }
}
