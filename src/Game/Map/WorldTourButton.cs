/*
 * Keeps a map button in step with the player's progress and waiting rewards. Begin fills in the
 * city progress once and picks the animation. After that, a change in any of four counters runs
 * OnCitiesChanged, which refreshes the reward count and animation but not the progress bar, and
 * may hold back the next level card.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Players;
using Game.Progression.Cities;
using Game.Variables;

namespace Game.Map;

/// <summary>Leads to the album. It shows how far the player is through their city, or how many cities' rewards wait there.</summary>
public sealed class WorldTourButton : Behaviour
{
    [Field] private PlayerData playerData;
    [Field] private CitiesCleared totalCitiesCleared, totalStarsCitiesCleared;
    [Field] private CollectedCitiesRewards collectedCitiesRewards, collectedStarsCitiesRewards;
    [Field] private LevelAttemptsListVariable levelsAttemptsData;
    [Field] private Animator animator;
    [Field] private Slider progress;
    [Field] private Label progressText, rewardCount;

    protected override void Activate()
    {
        // Cleared and collected counts both matter, as a cleared city adds a reward and collecting
        // takes one away. The new value is ignored because the total is counted afresh.
        foreach (IntVariable cities in (IntVariable[])[totalCitiesCleared, totalStarsCitiesCleared, collectedCitiesRewards, collectedStarsCitiesRewards])
            cities.Subscribe(WhileActive, _ => OnCitiesChanged());
    }

    protected override void Begin()
    {
        ShowProgress();
        EvaluateState();
    }

    /// <summary>
    /// The city is the one that holds the highest unlocked level, and a level counts as won from
    /// one star up. With 3 of 12 levels won, the text is "3/12" and the bar stands at 0.25. The
    /// cast keeps the division from dropping the fraction, which would leave the bar at 0 until the
    /// last win.
    /// </summary>
    private void ShowProgress()
    {
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        CityLayout city = world.FindCity(world.GetLevel(playerData.MaximumUnlockedLevel.Value));
        string tour = world.FindTour(city).Name;
        int won = city.Levels.Count(level => playerData.ToursData.GetStars(tour, level.LevelNumber) > 0);
        progressText.Text = $"{won}/{city.Levels.Count}";
        progress.Value = (float)won / city.Levels.Count;
    }

    private void EvaluateState()
    {
        int rewards = SagaMapService.Instance.CountWorldTourRewardsToCollect();
        rewardCount.Text = rewards.ToString();
        animator.Play(rewards > 0 ? "Collecting" : "Progressing");
    }

    /// <summary>The card of a level that is new to the player does not open over a reward that waits.</summary>
    private void OnCitiesChanged()
    {
        EvaluateState();
        LevelSettings furthest = WorldLayoutService.Instance.CurrentLevel;
        // A level without an attempt record counts as new, just like one with zero attempts.
        // Without a current level there is no card to hold back.
        bool isNew = furthest != null && levelsAttemptsData.GetLevelAttemptData(furthest.LevelNumber) is not { Attempts: > 0 };
        if (isNew && SagaMapService.Instance.HasWorldTourRewardsToCollect()) SagaMapService.Instance.SuppressNextLevelInfoPopupDisplay();
    }
}
