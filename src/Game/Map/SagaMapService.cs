using Game.Core.Bootstrap;
using Game.Levels;
using Game.Players;
using Game.Progression.Cities;
using Game.States;
using Game.UI.Placement;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Map;

/// <summary>What others may ask of the map without holding its scene.</summary>
public sealed class SagaMapService : BootstrapServiceBase<SagaMapService>
{
    [Field] private LevelInfoPopup levelInfoPopup;
    [Field] private ParticlesManager particlesManager;
    [Field] private PlayerData playerData;
    [Field] private CitiesCleared totalCitiesCleared;
    [Field] private CollectedCitiesRewards collectedCitiesRewards;
    [Field] private CollectedCitiesRewards collectedStarsCitiesRewards;
    /// <summary>Does the same as <see cref="SuppressNextLevelInfoPopupDisplay"/>, for the areas that do not know the map.</summary>
    [Field] private ScriptableEvent suppressLevelInfo;

    private bool suppressLevelInfoPopup;

    public ParticlesManager ParticlesManager => particlesManager;

    public override void Initialize()
    {
        StateIdentifiers.SagaMapState.Subscribe(this, StateEventType.OnExit, () => suppressLevelInfoPopup = false);
        suppressLevelInfo.Subscribe(this, SuppressNextLevelInfoPopupDisplay);
        particlesManager.Initialize();
        Life.AtEnd(particlesManager.Teardown);
    }

    /// <summary>Keeps levels' cards from opening by themselves until the player leaves the map.</summary>
    public void SuppressNextLevelInfoPopupDisplay() => suppressLevelInfoPopup = true;

    /// <summary>Opens the card of the intended level, unless cards are suppressed.</summary>
    public void ShowLevelInfoPopup(bool ignoreSuppression, Action<LevelInfoPopup> onLevelInfoPopupInstanceShown = null)
    {
        if (ignoreSuppression || !suppressLevelInfoPopup) Popup.Open(levelInfoPopup, onLevelInfoPopupInstanceShown);
    }

    public bool HasWorldTourRewardsToCollect() => CountWorldTourRewardsToCollect() > 0;

    /// <summary>One for each cleared city and one for each with all its stars, less those that were collected.</summary>
    public int CountWorldTourRewardsToCollect()
    {
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        int cleared = Enumerable.Range(0, totalCitiesCleared.Value).Count(id => !collectedCitiesRewards.Contains(id));
        int withAllStars = world.CitiesWithAllStars(playerData).Count(city => !collectedStarsCitiesRewards.Contains(world.GetCityId(city)));
        return (CityRewards.FindGift(isForAllStars: false) == null ? 0 : cleared) + (CityRewards.FindGift(isForAllStars: true) == null ? 0 : withAllStars);
    }
}
