/*
 * Each frame the title picks the city with the largest share of the camera's view and hands its
 * key to a LocalizedText. When that shows its text, it raises an event that renames the tour too,
 * so both follow the language. Until Show has supplied cities, Update does nothing.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Levels;
using Game.Localization;
using Game.Variables;

namespace Game.Map.Cities;

/// <summary>Names the tour, and the city that fills most of the view.</summary>
public sealed class CityTitle : Behaviour
{
    [Field] private LocalizedText currentCityName;
    [Field] private Label tourName;
    [Field] private CameraVariable sagaMapCamera;

    private List<CityBounds> cityBounds = [];
    private TourLayout tour;

    public void Show(TourLayout layout, List<CityBounds> cities)
    {
        (tour, cityBounds) = (layout, cities);
        NameTour();
    }

    protected override void Initialize() => currentCityName.OnTextUpdated += _ => NameTour(); // also when the language changes

    protected override void Update()
    {
        if (cityBounds.Count == 0) return;
        Rectangle view = sagaMapCamera.Value.WorldView;
        CityBounds largest = cityBounds[0];
        // Only a strictly larger share wins, so the earlier city keeps a tie. Shares of 0.3, 0.6
        // and 0.1 choose the second.
        foreach (CityBounds city in cityBounds)
            if (city.GetViewportOccupation(view) > largest.GetViewportOccupation(view)) largest = city;
        currentCityName.LocalizationKey = largest.CityLayout.NameToLocalize;
    }

    private void NameTour()
    {
        // An id of 0 is shown as 1.
        string number = LocalizationKeys.TOUR_NUMBER.FormatLocalized(WorldLayoutService.Instance.WorldLayoutData.GetTourId(tour) + 1);
        tourName.Text = $"{number} · {LocalizationService.GetLocalizedText(tour.NameToLocalize)}";
    }
}
