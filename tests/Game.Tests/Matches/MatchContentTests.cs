/*
 * Starts a game on its map with the real content and builds a Ruleset from its RulesDatabase,
 * expecting neither content mistakes nor errors from the run.
 */
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Matches.Rules;
using Xunit;

namespace Game.Tests.Matches;

public class MatchContentTests
{
    [Fact]
    public void ContentHasAllThatAMatchNeeds()
    {
        using PlayedGame run = PlayedGame.OnMap();
        Assert.Empty(ContentMistakes.All);
        Assert.Equal("CurrentTurn", MatchVariables.Instance.CurrentTurn.Name);
        new Ruleset(new RulesetIndexer(), Library.Get<RulesDatabase>("RulesDatabase"));
        Assert.Empty(run.Errors);
    }
}
