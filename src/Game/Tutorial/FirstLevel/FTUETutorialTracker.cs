/*
 * Runs the first lesson from its trigger to the won match. ShowFTUE prepares the table and opens
 * the popup, and the Showing lifetime carries the subscriptions and the hold on the power bar, so
 * both end with the lesson. A saved-game conflict delays that start, and PrepareDelayedLesson then
 * sets the rules on its own. Until the lesson is complete, OnShowSagaMap keeps the map closed and
 * selects the first level, unless an upgrade is pending.
 */
using Game.Analytics.Events;
using Game.App.Upgrades;
using Game.Core.Network;
using Game.Levels;
using Game.Matches;
using Game.Matches.Rules;
using Game.Players;
using Game.Shot;
using Game.States;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Tutorial.FirstLevel;

/// <summary>Brings a new player to the first table instead of the map, and teaches the shot there, in a match that cannot be lost.</summary>
public sealed class FTUETutorialTracker : FTUELevelTracker
{
    /// <summary>What the lesson has no use for.</summary>
    [Field] private TransformVariable[] toHideTransforms = [];
    [Field] private TotalTurnsRule tutorialTurnsRule;
    [Field] private BallPottedRule tutorialBallPottedRule;
    [Field] private BoolVariable hasMissedBall;
    [Field] private BoolVariable hasPottedCueBall;
    [Field] private ScriptableEvent onRulesSetted;
    [Field] private ScriptableEvent willShowSagaMap;
    [Field] private BoolVariable canShowSagaMap;
    [Field] private LevelSettingsVariable intendedLevel;
    [Field] private AppUpgradeConfigVariable upgradeConfig;
    [Field] private FTUEImplementation ftueImplementation;
    [Field] private FTUEStep enterLevel1Step;
    [Field] private FTUEStep endLevel1Step;

    private static MatchVariables Shared => MatchVariables.Instance;
    /// <summary>
    /// A config that is still null counts as no upgrade.
    /// </summary>
    private bool IsUpgradePending => upgradeConfig.Value is { UpgradeType: not AppUpgrade.Type.None };

    public override void Activate()
    {
        base.Activate();
        willShowSagaMap.Subscribe(this, OnShowSagaMap);
        onRulesSetted.Subscribe(this, PrepareDelayedLesson);
        PlayerData.OnLoad += OnDataLoad;
    }

    protected override bool ShouldShowFTUE() => !IsUpgradePending && StateIdentifiers.GameplayState.IsOpen;

    protected override void ShowFTUE()
    {
        ftueImplementation.QueueWithStep(enterLevel1Step);
        HoldBackPowerBar(Showing);
        foreach (TransformVariable hidden in toHideTransforms)
            if (hidden.Value != null) hidden.Value.SceneObject.SetActive(false);
        // Cleared before the popup opens, because FTUETutorialStep2 picks its text by these two
        // flags.
        hasMissedBall.Value = hasPottedCueBall.Value = false;

        // Rules that are set again during the lesson are replaced again.
        onRulesSetted.Subscribe(Showing, ChangeRulesetRules);
        Shared.CurrentMatchState.Subscribe(Showing, OnMatchStateChanged);
        base.ShowFTUE();
    }

    private static void HoldBackPowerBar(Lifetime owner)
    {
        ShotVariables.Instance.CanShowCueFrame.Value = false;
        owner.AtEnd(static () => ShotVariables.Instance.CanShowCueFrame.Value = true);
    }

    /// <summary>Whoever has come further, in whatever way, knows how to play.</summary>
    private void OnDataLoad()
    {
        // With onLevels holding only 0, a player loaded at level 1 is past them and is marked
        // complete; at level 0 the lesson stays due.
        if (!IsComplete && IsPastItsLevels) MarkComplete();
    }

    private void OnShowSagaMap()
    {
        canShowSagaMap.Value = IsComplete || IsUpgradePending;
        if (canShowSagaMap.Value) return;
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        Shared.CurrentLevel.Value = intendedLevel.Value = world.GetLevel(0);
    }

    /// <summary>The table is set while the player still chooses between two saved games. It has to be the lesson's all the same.</summary>
    private void PrepareDelayedLesson()
    {
        // The flag is set when a trigger found the lesson due during the conflict, and falls once
        // that is settled.
        if (!IsDelayedDueToConflict) return;
        // The lesson has not started, so the match's life owns the hold here instead of Showing.
        HoldBackPowerBar(GameplayService.Instance.CurrentMatch.Life);
        ChangeRulesetRules();
    }

    private void ChangeRulesetRules()
    {
        Ruleset rules = Shared.CurrentRuleset.Value;
        (rules.TurnRule, rules.BallPottedRules) = (tutorialTurnsRule, [tutorialBallPottedRule]);
    }

    private void OnMatchStateChanged(MatchState state)
    {
        if (state != MatchState.Won) return;
        ftueImplementation.QueueWithStep(endLevel1Step);
        // A win completes the lesson whichever step is showing. This also ends Showing, which lets
        // the power bar appear again.
        MarkComplete();
        if (CurrentPopupInstance != null) CurrentPopupInstance.ClosePopup();
    }
}
