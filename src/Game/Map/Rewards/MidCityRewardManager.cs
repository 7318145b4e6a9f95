/*
 * Follows the launchers that the map shows and hides, and gives those with a reward a box.
 * OnLauncherShown fills the box, then opens it if the pin is already there, or else stands a
 * picture and waits for the landing. The dictionary standing holds boxes on the map, while opened
 * remembers levels whose box went to the screen. A box's Stay ties its picture and listeners to
 * its time on the map. Opening only queues the screen; Consume marks the reward, pays it out and
 * saves once the player has finished collecting.
 */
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

    /// <summary>The boxes on the map, by level.</summary>
    private readonly Dictionary<int, MidCityRewardBoxData> standing = [];
    /// <summary>The levels whose box has gone to the screen that opens it.</summary>
    private readonly HashSet<int> opened = [];

    private static MidCityRewardLevels Rewards => ConfigurationService.Get<MidCityRewardLevels>();

    /// <summary>
    /// Whether a level has a box that is still to be collected. Of those that the player has passed, only a missing cue waits on.
    /// One that broken tables leave empty is passed over until it can be filled.
    /// </summary>
    public bool HasAvailableRewardOnLevel(int level)
    {
        // A missing table, a level without an entry and a reward that was already collected all
        // end here.
        if (Rewards?.GetValueOrDefault(level) is not { } reward || !midCityRewardCollection.IsRewardAvailableToCollect(level)) return false;
        // The two sides count differently. If MaximumUnlockedLevel is 5, counted from 0, then
        // level 5 here has index 4 and is passed, while level 6 has index 5 and is the one to play
        // next.
        bool isPassed = level <= playerData.MaximumUnlockedLevel.Value;
        // With two cues in the bundle and one of them owned, a passed level still has its box;
        // with both owned it has none. Ahead of the player, one cue in the bundle is enough, owned
        // or not.
        return TypeOf(reward) == BoxRewardType.Cue
            ? CuesService.GetCueProductIds(reward.EclBundleKey).Any(cue => !isPassed || !EconomyWrapper.HasProduct(cue))
            : !isPassed && DailyBonusRewardHandler.CanFillBoxes;
    }

    /// <summary>What waits in the box of a level that is on the map. Here they are counted from 0, as the launchers do.</summary>
    public bool TryGetMidCityRewardBoxDataFromLevel(int levelIndex, out MidCityRewardBoxData box)
    {
        if (standing.TryGetValue(levelIndex + 1, out box)) return true;
        Log.Error($"Tried to get mid city reward data of level {levelIndex}, which doesn't contains any reward.");
        return false;
    }

    protected override void Initialize()
    {
        sagaMap.OnLevelLauncherShownEvent += OnLauncherShown;
        sagaMap.OnLevelLauncherHiddenEvent += OnLauncherHidden;
    }

    /// <summary>
    /// The bundle key alone decides the type, here and in Fill.
    /// </summary>
    private static BoxRewardType TypeOf(MidCityRewardLevel reward) => string.IsNullOrEmpty(reward.EclBundleKey) ? BoxRewardType.Random : BoxRewardType.Cue;

    private BoxVisual LookOf(RewardBoxData box) => boxVisuals.GetVisualForBoxByName($"midCity{box.RewardType}");

    private void OnLauncherShown(LevelLauncherData slot)
    {
        LevelLauncher launcher = slot.LevelLauncher;
        int level = launcher.LevelNumber + 1;
        // A reward counts as collected only after Consume. Until then, opened keeps a launcher
        // that is hidden and shown again from offering the same box twice.
        if (!HasAvailableRewardOnLevel(level) || opened.Contains(level)) return;

        // The check above has made sure that the table and the entry exist. Random contents are
        // drawn here, so a box that is hidden and shown again may hold something else.
        MidCityRewardBoxData box = Fill(Rewards[level]);
        // The pin has landed already, so there is no landing to wait for.
        if (launcher.PlayerOnLauncher)
        {
            OpenBox(box);
            return;
        }

        MidCityRewardBoxInstanceSetup picture = Instantiate(boxTemplate, boxParent);
        picture.Name = $"{boxTemplate.Name}-level {level}";
        picture.UIRect.AnchoredPosition = slot.Position + new Vector2(0, boxPositionYOffset);
        picture.UpdateBoxVisual(LookOf(box).Sprite);

        // Must follow the launcher's Initialize, which drops click listeners. LevelSlots raises
        // Shown after that call.
        launcher.OnLevelClickEvent += OnLevelLauncherClick;
        launcher.OnPlayerPinLandEvent += OnPinLanded;
        standing[level] = box;
        // Undoes the three steps above, whether the launcher is hidden or the pin lands. Otherwise
        // the pooled launcher would carry the landing handler to its next level.
        box.Stay.AtEnd(() =>
        {
            launcher.OnLevelClickEvent -= OnLevelLauncherClick;
            launcher.OnPlayerPinLandEvent -= OnPinLanded;
            picture.FadeOut();
        });

        void OnPinLanded()
        {
            // Ends the stay first, although the launcher remains in view: the picture fades, the
            // handlers go, and a second landing can't open the box again.
            OnLauncherHidden(slot);
            mainMenuInteraction.QueueWithStep(midCityBoxStep);
            OpenBox(box);
        }
    }

    private void OnLauncherHidden(LevelLauncherData slot)
    {
        // Does nothing if the level has no box standing, as when its launcher is hidden after the
        // pin has landed.
        if (standing.Remove(slot.LevelSettings.LevelNumber + 1, out MidCityRewardBoxData box)) box.Stay.End();
    }

    private static void OnLevelLauncherClick(int levelNumber) => SagaMapService.Instance.SuppressNextLevelInfoPopupDisplay();

    private void OpenBox(MidCityRewardBoxData box)
    {
        opened.Add(box.LevelNumber);
        pace.TakeVisit();
        OpenBoxAnimationSettings settings = new(
            LookOf(box), [.. BoxRewardService.Instance.GenerateCards(box)],
            LocalizationKeys.MID_CITY_REWARD_OPEN_BOX_ANIMATION_TITLE.Localize(), LocalizationKeys.MID_CITY_REWARD_OPEN_BOX_ANIMATION_SUB_TITLE.Localize());
        // The payout waits for the player to finish collecting. A box that is left before that
        // isn't marked as collected.
        OpenBoxAnimation.Queue(boxScreen, settings with { OnUserFinishCollect = () => Consume(box) });
        Popup.Open(overlayPopup);
    }

    private MidCityRewardBoxData Fill(MidCityRewardLevel reward)
    {
        MidCityRewardBoxData box = new(TypeOf(reward), midCityRewardTransactionContext, reward.LevelNumber);
        if (box.RewardType == BoxRewardType.Cue)
        {
            // A cue box holds its bundle only; coins and consumables are for the random type.
            box.AddBundleKeys(reward.EclBundleKey);
            return box;
        }
        box.Coins = DailyBonusRewardHandler.GetCoinReward();
        box.AddConsumables(dailyBonusRewardHandler.GetRandomConsumables(reward.RandomConsumablesAmount));
        return box;
    }

    private void Consume(MidCityRewardBoxData box)
    {
        // A second call for the same level ends here, so the reward is paid once.
        if (!midCityRewardCollection.IsRewardAvailableToCollect(box.LevelNumber)) return;
        midCityRewardCollection.SetRewardCollected(box.LevelNumber);
        box.AddToThePlayer();
        // Comes last, so that what the player was just given is part of the save.
        playerData.Save();
    }
}
