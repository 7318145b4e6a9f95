using Engine.Interface;
using Game.Matches;
using Game.States;

namespace Game.Tests;

/// <summary>What tests of all areas wait for and press.</summary>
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

        public void PlayUntilShown(string path) => game.PlayUntil(() => PlayedGame.Find(path) != null);

        public void PlayUntilGone(string path) => game.PlayUntil(() => PlayedGame.Find(path) == null);

        /// <summary>Plays until a match is open and its turn is the player's.</summary>
        public void PlayToTurn() => game.PlayUntil(static () => StateIdentifiers.GameplayState.IsOpen && MatchVariables.Instance.TurnPrepared.Value);

        /// <summary>Minimises the game, and comes back after a while.</summary>
        public void StayAway(double seconds)
        {
            game.SetPaused(true);
            game.Host.Advance(seconds);
            game.SetPaused(false);
        }
    }
}
