using Engine.Interface;
using Game.Levels;
using Game.Players;

namespace Game.Progression.Cities;

/// <summary>The album: a polaroid for each city of the world.</summary>
public sealed class CityPolaroidGridAdapter : ListView
{
    [Field] private PlayerData playerData;
    [Field] private WorldLayoutVariable currentWorldLayout;
    [Field] private CityRewards cityRewards;

    private List<CityPolaroidData> citiesData;

    protected override void Begin()
    {
        citiesData = CityPolaroidData.ListCities(currentWorldLayout.Value, playerData.ToursData, playerData.MaximumUnlockedLevel.Value);
        ResetItems(citiesData.Count);
        ScrollTo(citiesData.Count(city => city.Conquered && !cityRewards.IsFirstCollected(city)), 0.5f, 0.5f);
    }

    protected override void UpdateViewsHolder(ViewsHolder holder) => holder.Root.GetComponent<CityProgressPolaroid>().Setup(citiesData[holder.ItemIndex]);
}
