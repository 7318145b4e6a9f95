/*
 * Hooks itself into a played game and judges what happened since the last frame. Handlers for
 * wallet changes, completed purchases and shots only collect; the check after each frame compares
 * what they collected with the state of the match, and then empties the lists. Several checks also
 * remember a value from the frame before, so the order in which they run and the clearing at the
 * end matter. A broken rule raises an xUnit assertion in the very frame it shows, so the run stops
 * close to the cause.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Running;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Matches;
using Game.Progression.DailyBonus;
using Game.Purchases;
using Game.Shot;
using Game.States;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Road;

/// <summary>Looks at every frame of a game for what a player would not forgive, and fails there and then.</summary>
internal sealed class Witness
{
    /// <summary>What a use of each helper raises.</summary>
    private static readonly (string Helper, Func<int> Effect)[] helpers =
    [
        ("cons:Undo", static () => Shared.IsRedoTurnActive.Value ? 1 : 0),
        ("cons:AimBoost", static () => ShotVariables.Instance.CurrentAimBoost.Value),
        ("cons:Reposition", static () => Shared.IsMoveCueBallActive.Value ? 1 : 0),
    ];

    /// <summary>What says that something shows, and how the names of its states begin.</summary>
    private static readonly (string States, Func<bool> IsShowing)[] claims =
    [
        ("FTUE", static () => Shared.IsShowingFTUE.Value),
        ("FTUEStarRoadCollect", static () => Library.Get<BoolVariable>("IsShowingStarRoadFTUE").Value),
        ("FadeOverlay", static () => Library.Get<DailyBonusOperation>("DailyBonus").IsShowingDailyBonus),
        ("LeaveConfirmation", static () => Shared.IsReplay.Value),
    ];

    /// <summary>
    /// How long, in game time, paid shots may take to arrive before they count as lost.
    /// </summary>
    private const float SecondsForShots = 10;

    /// <summary>
    /// The effect of each helper as it was at the last look, at the same index as in the table of
    /// helpers.
    /// </summary>
    private readonly int[] effects = new int[helpers.Length];
    private readonly List<ProductAmountChange> changes = [];
    private readonly List<Transaction> delivered = [];
    private Match match;
    private bool hasShot, isBehindAPopup;
    private int extraShots;
    /// <summary>
    /// The count that must be reached and the time by which it must be; null while no paid shots
    /// are awaited.
    /// </summary>
    private (int Wanted, float Due)? boughtShots;

    public Witness(PlayedGame game)
    {
        // These three only note what happened. Asserting waits for the end of the frame, when a
        // payment and its effect can be seen together.
        WalletServiceProvider.Implementation.OnChanged += (_, made) => changes.AddRange(made);
        InAppPurchasesServiceProvider.Implementation.OnPurchaseComplete += delivered.Add;
        GameplayService.Instance.OnMatchShotTakenEvent += () => hasShot = true;
        game.AfterFrame = Look;
    }

    private void Look()
    {
        // This comes first because it drops the shots still awaited from an earlier match, which
        // the check for paid shots would otherwise go on waiting for.
        NoLockedLevelIsPlayed();
        NoShotIsMadeBehindAPopup();
        EveryHelperThatIsPaidForHelps();
        ShotsThatArePaidForCome();
        EveryPaymentIsCreditedOnce();
        NoCueIsSoldTwice();
        WhatCountsAsShownIsThere();
        // Cleared only after the checks have read them, so that each change is judged in exactly
        // one frame. A use left in the list would be counted again next frame, when its effect no
        // longer rises.
        changes.Clear();
        delivered.Clear();
    }

    private void NoShotIsMadeBehindAPopup()
    {
        // The flag still holds what had the focus at the end of the previous look, so a shot that
        // itself changes the focus is judged by what the player had before him.
        Assert.False(hasShot && isBehindAPopup, "A shot was made behind a popup.");
        hasShot = false;
        isBehindAPopup = StateMachine.Instance.FocusedState is { Root: false, DisablesBackgroundInput: true };
    }

    /// <summary>
    /// A use must raise the effect within the same frame. An aim boost that goes from 0 to 1 with
    /// one use passes; from 1 to 1 fails, and so do two uses of one helper in a frame.
    /// </summary>
    private void EveryHelperThatIsPaidForHelps()
    {
        for (int i = 0; i < helpers.Length; i++)
        {
            (string helper, Func<int> effect) = helpers[i];
            (int before, effects[i]) = (effects[i], effect());
            int uses = IsGivenForUse(helper) ? 0 : UsesOf(helper).Count();
            Assert.True(uses == 0 || uses == 1 && effects[i] > before, $"{uses} {helper} were used up, and the effect went from {before} to {effects[i]}.");
        }
    }

    /// <summary>As by a pocket. When two balls of one shot have just won the match, it comes too late, but has cost nothing.</summary>
    private bool IsGivenForUse(string helper) =>
        changes.Exists(change => change.Product.TextId == helper && change.DeltaAmount > 0)
        && !changes.Exists(static change => change.Product.TextId == "coin" && change.DeltaAmount < 0);

    /// <summary>They fly into the counter one by one, unless the player has left the table.</summary>
    private void ShotsThatArePaidForCome()
    {
        (int before, extraShots) = (extraShots, Shared.ExtraShots.Value + Shared.DifficultySegmentationShots.Value);
        // The amount of a use is negative, so subtracting it adds: with 2 extra shots before and a
        // change of -5, 7 are wanted.
        foreach (ProductAmountChange use in UsesOf("cons:Shots"))
        {
            Assert.True(boughtShots == null, "More shots were paid for while some were on their way.");
            boughtShots = (before - (int)use.DeltaAmount, Time.Now + SecondsForShots);
        }
        // Null does not match the pattern, so nothing is checked while no shots are awaited.
        if (boughtShots is not var (wanted, due)) return;
        if (extraShots >= wanted) boughtShots = null;
        else Assert.True(Time.Now < due, $"Of {wanted} shots that were paid for, {extraShots} came.");
    }

    private void EveryPaymentIsCreditedOnce()
    {
        // The purchase carries the id of its transaction, whose bundle says what was paid for.
        // Grouping by product adds up lines: two payments of 100 and 250 coins in one frame must
        // credit 350, neither more nor less.
        IEnumerable<ProductAmount> paidFor = delivered.SelectMany(static paid => EconomyWrapper.GetTransaction(paid.UserData).Bundle.ProductAmounts);
        foreach (IGrouping<IProduct, ProductAmount> sold in paidFor.GroupBy(static line => line.Product))
        {
            long credited = changes.Where(change => change.Product.Equals(sold.Key) && change.DeltaAmount > 0).Sum(static change => change.DeltaAmount);
            Assert.True(credited == sold.Sum(static line => line.Amount), $"{string.Join(", ", delivered.Select(static paid => paid.UserData))} brought {credited} {sold.Key.TextId}.");
        }
    }

    /// <summary>
    /// A cue is owned once or not at all, so a change that leaves an amount of 2 means that it was
    /// sold again.
    /// </summary>
    private void NoCueIsSoldTwice() => Assert.DoesNotContain(changes, static change => change.Product.TextId.StartsWith("cue:") && change.ToAmount > 1);

    /// <summary>Or waits for its turn. Otherwise it would keep all else away for the rest of the run.</summary>
    private static void WhatCountsAsShownIsThere()
    {
        foreach ((string states, Func<bool> isShowing) in claims)
        {
            // A state in the queue has no scene object yet, but counts, since it will still show
            // and end by itself.
            bool isUnseen = isShowing() && !Loaded.All<StateIdentifier>().Any(state => state.Name.StartsWith(states) && (state.StateSceneObject != null || state.IsQueued));
            Assert.False(isUnseen, $"{states} counts as shown, and nothing of it is there.");
        }
    }

    private void NoLockedLevelIsPlayed()
    {
        // The level is looked at only when the match changes, since finishing it may open further
        // levels meanwhile.
        if (ReferenceEquals(match, GameplayService.Instance.CurrentMatch)) return;
        (match, boughtShots) = (GameplayService.Instance.CurrentMatch, null);
        // Level numbers count from 0 and the wayfarer's from 1: with 5 open, numbers 0 to 4 pass
        // and 5 fails.
        int level = Shared.CurrentLevel.Value?.LevelNumber ?? 0;
        Assert.True(match == null || level < Wayfarer.Level, $"Level {level + 1} is played, and only {Wayfarer.Level} are open.");
    }

    private IEnumerable<ProductAmountChange> UsesOf(string helper) =>
        changes.Where(change => change.Product.TextId == helper && change.DeltaAmount < 0);
}
