/*
 * Puts each kind of reward through the same two scripts: a crash around the moment of giving, and
 * a wallet that cannot be written. A Reward supplies the steps that differ, with Reach stopping
 * just short of the press and Take doing it. Belongings turns what the player owns into one text,
 * so that before and after can be compared whole. A crash is played by ComeBackAfterCrash, which
 * puts the saved files back as they were before the game closed and starts a new session on them.
 */
using Engine.Content;
using Engine.Interface;
using Game.Economy.Lives;
using Game.Economy.Wallets;
using Game.Levels;
using Game.Map;
using Game.Progression.Cities;
using Game.Progression.Crowns;
using Game.Progression.DailyBonus;
using Game.States;
using Game.Tests.Matches;
using Xunit;

namespace Game.Tests.Progression;

public sealed class ExactlyOnceTests
{
    /// <param name="Reach">Leads from the map up to the press that gives it.</param>
    /// <param name="Take">That press.</param>
    /// <param name="IsOffered">Whether it could be had now.</param>
    private sealed record Reward(int[] Stars, Action<Traveller> Reach, Action<PlayedGame> Take, Func<bool> IsOffered);

    /// <summary>
    /// The stars set the scene: each entry is a won level, so eleven entries leave the player at
    /// the twelfth, which has index 11 in the crown's check. The two boxes differ in Reach: the
    /// daily one is left untouched and Take is its first tap, while the one on the road has been
    /// tapped once and Take is the second.
    /// </summary>
    private static readonly Dictionary<string, Reward> rewards = new()
    {
        ["star road"] = new(
            [2, 2],
            static player =>
            {
                player.Press("StarRoadButton");
                player.Press("StarRoadScreen/CollectButton");
                // Take presses at once without waiting, so Reach has to leave the popup ready for
                // it.
                player.Game.PlayUntil(static () => PlayedGame.Find("StarRoadRewardPopup").GetComponent<CanvasGroup>().Interactable);
            },
            static game => game.Press("StarRoadRewardPopup/Main"),
            static () => PlayedGame.Find("StarRoadButton/Collect") != null),
        ["daily box"] = new(
            [1, 1],
            static player => player.WaitForBox(),
            static game => game.Press("OpenBoxScreen/Tap"),
            static () =>
            {
                // The button also opens when no box is due, but then it shows the days; the state
                // of the box tells the two apart.
                PlayedGame.Find("DailyBonusButton").GetComponent<DailyBonusEntryButton>().OnClick();
                return StateIdentifiers.OpenBoxState.IsOpen;
            }),
        ["box on the road"] = new(
            [1, 1, 1],
            static player => player.OpenBox(),
            static game => game.Press("OpenBoxScreen/Tap"),
            static () => StateIdentifiers.OpenBoxState.IsOpen),
        ["city"] = new(
            [1, 1, 1, 1, 1, 1],
            static player =>
            {
                // The Traveller has set the collected cities back to zero, so the city finished by
                // these six levels still has its reward waiting.
                player.Press("WorldTourButton");
                player.Game.PlayUntil(static () => PlayedGame.Find("WorldTourPopup").GetComponent<CanvasGroup>().Interactable);
            },
            static _ => PlayedGame.Find("WorldTourPopup/Cities").GetComponentInChildren<CityProgressPolaroid>().OnCollectButtonClick(),
            static () => SagaMapService.Instance.HasWorldTourRewardsToCollect()),
        ["crown"] = new(
            [.. Enumerable.Repeat(1, 11)],
            static player => _ = new PlayedMatch(player.Game, null),
            static _ => PlayedMatch.Match.WinMatch(),
            static () => !Library.Get<LevelAttemptsListVariable>("LevelAttempts").GetLevelAttemptData(11).CrownActive),
    };

    /// <summary>
    /// The cases carry just the key, a string that xUnit can show and run singly, and the test
    /// looks up the delegates.
    /// </summary>
    public static TheoryData<string> Rewards => [.. rewards.Keys];

    /// <summary>All that the player owns, but for lives, which come and go by themselves.</summary>
    private static string Belongings => string.Join(
        ", ",
        from owned in WalletServiceProvider.Implementation.GetAllAmounts()
        where owned.Product.TextId != "life" && owned.Amount > 0
        orderby owned.Product.TextId
        select $"{owned.Amount} {owned.Product.TextId}")
        + $", {CrownsService.Instance.TotalEarnedCrowns} crowns, endless lives: {LivesService.Instance.HasInfiniteLivesModifier}";

    [Theory]
    [MemberData(nameof(Rewards))]
    public void ARewardSurvivesCrashesAndIsGivenOnce(string name)
    {
        Reward reward = rewards[name];
        using Traveller player = new(reward.Stars) { GetsPost = name == "daily box" };
        // The daily box comes from the second session on, so one has to pass before the belongings
        // are noted.
        if (player.GetsPost) player.ComeBack();
        string before = Belongings;

        // A crash before the press must neither give the reward nor lose it: the second Reach
        // below fails if it is gone.
        reward.Reach(player);
        player.ComeBackAfterCrash();
        Assert.Equal(before, Belongings);

        reward.Reach(player);
        reward.Take(player.Game);
        string after = Belongings;
        Assert.NotEqual(before, after);
        // The same press again, with no time between, must add nothing.
        reward.Take(player.Game);
        Assert.Equal(after, Belongings);

        // Being offline also matters for the daily box: without a reliable time, two days on the
        // device's clock must not bring another one.
        player.ComeBackAfterCrash(offline: true); // while it still flies
        Assert.Equal(after, Belongings);
        player.Game.Frame(TimeSpan.FromDays(2).TotalSeconds); // the device's clock is set ahead
        player.Game.Play(1.1);
        Assert.False(reward.IsOffered());
    }

    [Theory]
    [MemberData(nameof(Rewards))]
    public void ARewardThatTheDiskDoesNotTakeCanStillBeHad(string name)
    {
        Reward reward = rewards[name];
        using Traveller player = new(reward.Stars) { GetsPost = name == "daily box" };
        if (player.GetsPost) player.ComeBack();
        string before = Belongings;
        reward.Reach(player);
        // This comes after Reach, since it first writes what is pending and then blocks the
        // wallet's files; the saved state is thus the one before the reward.
        player.BlockWallet();
        reward.Take(player.Game);
        // These are the belongings in memory, which the crash is about to lose.
        string after = Belongings;
        player.ComeBackAfterCrash();
        Assert.Equal(before, Belongings);

        // The new session has removed the obstacles. The reward must be on offer again and bring
        // exactly what the first attempt showed.
        reward.Reach(player);
        reward.Take(player.Game);
        Assert.Equal(after, Belongings);
    }
}
