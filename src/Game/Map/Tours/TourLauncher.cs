using System.Numerics;
using Engine.Interface;
using Game.Levels;
using Game.Localization;

namespace Game.Map.Tours;

/// <summary>The button at an end of the strip that leads to the neighbouring tour, and shows its vehicle.</summary>
public sealed class TourLauncher : InterfaceBehaviour
{
    [Field] private UIRect playerPinPlaceholder;
    [Field] private TourLauncherAnimator tourLauncherAnimator;
    [Field] private Image vehicle;
    [Field] private Label caption;

    private readonly LocalizedKey tourNumber = new(LocalizationKeys.TOUR_NUMBER.Key);

    public Vector2 PlayerPinPlaceholder => UIRect.AnchoredPosition + playerPinPlaceholder.AnchoredPosition;
    public TourLauncherAnimator TourLauncherAnimator => tourLauncherAnimator;

    public void LeadTo(TourLayout tour)
    {
        vehicle.Sprite = tour.Vehicle;
        tourNumber.Setup(caption, () => WorldLayoutService.Instance.WorldLayoutData.GetTourId(tour) + 1);
    }
}
