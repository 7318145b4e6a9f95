using Engine.Interface;

namespace Game.Tests;

/// <summary>Reading and using what a <see cref="PlayedGame"/> shows.</summary>
public static class PlayedControls
{
    extension(PlayedGame game)
    {
        /// <summary>What a visible label, or the first one in an object, says; null if there is none.</summary>
        public static string TextOf(string path) => PlayedGame.Find(path)?.GetComponentInChildren<Label>().Text;

        public static bool IsUsable(string path) => PlayedGame.Find(path) is { } found && found.GetComponent<Button>().IsUsable;

        public void PlayUntilUsable(string path) => game.PlayUntil(() => PlayedGame.IsUsable(path));

        /// <summary>Presses a button as soon as a player could.</summary>
        public void PressWhenUsable(string path)
        {
            game.PlayUntilUsable(path);
            game.Press(path);
        }
    }
}
