using System.Numerics;
using Game.Analytics.Events;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Cues;
using Game.Debug;
using Game.Economy;
using Game.Localization;
using Game.Players;
using Game.Progression.Boxes;
using Game.Progression.DailyBonus;
using Game.UI.Popups;

namespace Game.Map.Rewards;

/// <summary>Stands a box above the levels that have one, and opens it when the pin lands there. Here levels are counted from 1.</summary>
[DebuggableClass("Mid City Reward")]
public sealed class MidCityRewardManager : Behaviour
{
    [Field] private SagaMap sagaMap;
    [Field] private MidCityRewardBoxInstanceSetup boxTemplate;
    [Field] private Transform boxParent;
    [Field] private float boxPositionYOffset = 200;
    [Field] private PlayerData playerData;
    [Field] private MidCityRewardCollection midCityRewardCollection;
    [Field] private DailyBonusRewardHandler dailyBonusRewardHandler;
    [Field] private TransactionContext midCityRewardTransactionContext;
    [Field] private BoxVisuals boxVisuals;
    [Field] private OpenBoxAnimation boxScreen;
    [Field] private Popup overlayPopup;
    [Field] private PopupPace pace;
    [Field] private MainMenuInteractionImplementation mainMenuInteraction;
    [Field] private MainMenuInteractionStep midCityBoxStep;

    /// <summary>For each level with a box on the map, the time for which it stands there.</summary>
    private readonly Dictionary<int, Lifetime> standing = [];
    /// <summary>The levels whose box has gone to the screen that opens it.</summary>
    private readonly HashSet<int> opened = [];

    private static MidCityRewardLevels Rewards => ConfigurationService.Get<MidCityRewardLevels>();

    /// <summary>
    /// Whether a level has a box that is still to be collected. Of those that the player has passed, only a missing cue waits on.
    /// One that broken tables leave empty is passed over until it can be filled.
    /// </summary>
    public bool HasAvailableRewardOnLevel(int level)
    {
        if (Rewards?.GetValueOrDefault(level) is not { } reward || !midCityRewardCollection.IsRewardAvailableToCollect(level)) return false;
        bool isPassed = level <= playerData.MaximumUnlockedLevel.Value;
        return TypeOf(reward) == BoxRewardType.Cue
            ? CuesService.GetCueProductIds(reward.EclBundleKey).Any(cue => !isPassed || !EconomyWrapper.HasProduct(cue))
            : !isPassed && DailyBonusRewardHandler.CanFillBoxes;
    }

    protected override void Initialize()
    {
        sagaMap.OnLevelLauncherShownEvent += OnLauncherShown;
        sagaMap.OnLevelLauncherHiddenEvent += OnLauncherHidden;
    }

    private static BoxRewardType TypeOf(MidCityRewardLevel reward) => string.IsNullOrEmpty(reward.EclBundleKey) ? BoxRewardType.Random : BoxRewardType.Cue;

    private BoxVisual LookOf(MidCityRewardLevel reward) => boxVisuals.GetVisualForBoxByName($"midCity{TypeOf(reward)}");

    private void OnLauncherShown(LevelLauncherData slot)
    {
        LevelLauncher launcher = slot.LevelLauncher;
        int level = launcher.LevelNumber + 1;
        if (!HasAvailableRewardOnLevel(level) || opened.Contains(level)) return;

        if (launcher.PlayerOnLauncher)
        {
            OpenBox(Rewards[level]);
            return;
        }

        MidCityRewardBoxInstanceSetup box = Instantiate(boxTemplate, boxParent);
        box.Name = $"{boxTemplate.Name}-level {level}";
        box.UIRect.AnchoredPosition = slot.Position + new Vector2(0, boxPositionYOffset);
        box.UpdateBoxVisual(LookOf(Rewards[level]).Sprite);

        launcher.OnLevelClickEvent += OnLevelLauncherClick;
        launcher.OnPlayerPinLandEvent += OnPinLanded;
        standing[level] = new();
        standing[level].AtEnd(() =>
        {
            launcher.OnLevelClickEvent -= OnLevelLauncherClick;
            launcher.OnPlayerPinLandEvent -= OnPinLanded;
            box.FadeOut();
        });

        void OnPinLanded()
        {
            OnLauncherHidden(slot);
            mainMenuInteraction.QueueWithStep(midCityBoxStep);
            OpenBox(Rewards[level]);
        }
    }

    private void OnLauncherHidden(LevelLauncherData slot)
    {
        if (standing.Remove(slot.LevelSettings.LevelNumber + 1, out Lifetime box)) box.End();
    }

    private static void OnLevelLauncherClick(int levelNumber) => SagaMapService.Instance.SuppressNextLevelInfoPopupDisplay();

    private void OpenBox(MidCityRewardLevel reward)
    {
        opened.Add(reward.LevelNumber);
        pace.TakeVisit();
        RewardBoxData box = Fill(reward);
        OpenBoxAnimationSettings settings = new(
            LookOf(reward), [.. BoxRewardService.Instance.GenerateCards(box)],
            LocalizationKeys.MID_CITY_REWARD_OPEN_BOX_ANIMATION_TITLE.Localize(), LocalizationKeys.MID_CITY_REWARD_OPEN_BOX_ANIMATION_SUB_TITLE.Localize());
        OpenBoxAnimation.Queue(boxScreen, settings with { OnUserFinishCollect = () => Consume(box, reward.LevelNumber) });
        Popup.Open(overlayPopup);
    }

    private RewardBoxData Fill(MidCityRewardLevel reward)
    {
        BoxRewardType type = TypeOf(reward);
        RewardBoxData box = new(type, midCityRewardTransactionContext) { BoxName = $"{type.ToString().ToLowerInvariant()}Reward" };
        if (type == BoxRewardType.Cue)
        {
            box.AddBundleKeys(reward.EclBundleKey);
            return box;
        }
        box.Coins = DailyBonusRewardHandler.GetCoinReward();
        box.AddConsumables(dailyBonusRewardHandler.GetRandomConsumables(reward.RandomConsumablesAmount));
        return box;
    }

    private void Consume(RewardBoxData box, int level)
    {
        if (!midCityRewardCollection.IsRewardAvailableToCollect(level)) return;
        midCityRewardCollection.SetRewardCollected(level);
        box.AddToThePlayer();
        playerData.Save();
    }
}
