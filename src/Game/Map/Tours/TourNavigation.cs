/*
 * Runs the map's journeys as routines, one at a time. A launcher click goes through Begin into
 * Travel, which has Depart cover the view, TourView swap the tour's content and Arrive uncover it.
 * The scroll button either scrolls within the pin's tour or runs ReturnToPin, which uses a loading
 * screen as cover. A tour that cannot be loaded leaves the old one in place, so both routes
 * compare the shown layout with the wanted one afterwards.
 */
using System.Collections;
using Game.App.Loading;
using Game.Levels;
using Game.Map.Scrolling;
using Game.Menus;
using Game.UI.Popups;

namespace Game.Map.Tours;

/// <summary>Leads from tour to tour behind clouds, and back to the pin.</summary>
public sealed class TourNavigation : Behaviour
{
    [Field] private SagaMap map;
    [Field] private TourView tour;
    [Field] private SagaMapScrollRect scrollRect;
    [Field] private TourLayoutVariable currentTourLayout;
    /// <summary>Takes the place of the bank at one end, passes over the view, and becomes the bank at the other.</summary>
    [Field] private TourClouds transitionClouds;
    [Field] private LoadingText loadingText;
    [Field] private MainMenuItemsAnimationsManager mainMenuItemsAnimationsManager;
    [Field] private LoadingScreen loadingScreenTemplate;
    [Field] private Popup downloadPopup;
    [Field] private SceneObject inputBlocker;
    [Field] private float timeScrollToCurrent = 1.5f;

    /// <summary>
    /// The player enters the next tour at its start, and int.MinValue lies below any level number
    /// there, so the view goes to that end. The way back mirrors this with int.MaxValue.
    /// </summary>
    public void OnNextTourLauncherClicked() => Begin(Travel(tour.End, tour.Start, int.MinValue));

    public void OnPreviousTourLauncherClicked() => Begin(Travel(tour.Start, tour.End, int.MaxValue));

    /// <summary>Brings the pin into view, on whichever tour it stands.</summary>
    public void OnScrollToCurrentPosition()
    {
        if (tour.Layout != currentTourLayout.Value) Begin(ReturnToPin());
        else if (!scrollRect.IsScrolling) scrollRect.ScrollTo(map.PlayerPin.Position.X, timeScrollToCurrent);
    }

    private void Begin(IEnumerator journey)
    {
        // The active blocker doubles as the sign that a journey is under way, so a second click
        // starts nothing.
        if (inputBlocker.IsActive) return;
        inputBlocker.SetActive(true);
        StartRoutine(journey);
    }

    private IEnumerator Travel(TourEnd departure, TourEnd arrival, int levelToLookAt)
    {
        // Read before the swap, because showing another tour gives both ends new neighbours.
        TourLayout goal = departure.Neighbour;
        yield return Depart(departure);
        yield return tour.Show(goal, levelToLookAt, map.PlacePlayerPin);
        if (tour.Layout != goal) yield return Popup.OpenUntilClosed(downloadPopup);
        // After a failed load the clouds withdraw to the end they came from, since the old tour is
        // still there.
        yield return Arrive(tour.Layout == goal ? arrival : departure);
        yield return map.EnterFromNeighbour();
    }

    private IEnumerator Depart(TourEnd end)
    {
        TourLauncherAnimator vehicle = end.Launcher.TourLauncherAnimator;
        // The pin rides along only when it waits at the launcher of its own tour's far end.
        // Otherwise the vehicle leaves without it.
        if (end == tour.End && map.PlayerPin.IsHoveringNextTourLauncher && tour.Layout == currentTourLayout.Value) map.PlayerPin.Board(vehicle.Transform);
        yield return vehicle.PlayLaunchTour();

        scrollRect.StopMovement();
        mainMenuItemsAnimationsManager.PlayOutAnimation(transitionClouds.AnimationTime);
        transitionClouds.SceneObject.SetActive(true);
        transitionClouds.Transform.Position = end.Clouds.Center;
        yield return transitionClouds.PlaySlideToPositionAnim(scrollRect.Transform.Position);
        map.PlayerPin.Alight();
        loadingText.Fade(true);
    }

    private IEnumerator Arrive(TourEnd end)
    {
        loadingText.Fade(false);
        mainMenuItemsAnimationsManager.PlayInAnimation(transitionClouds.AnimationTime);
        // The launcher stays hidden while the clouds uncover it, then comes back for its entry
        // animation. An end without a launcher is done once the clouds are gone.
        if (end.Launcher != null) end.Launcher.SceneObject.SetActive(false);
        yield return transitionClouds.PlaySlideToPositionAnim(end.Clouds.Center);
        transitionClouds.SceneObject.SetActive(false);
        if (end.Launcher == null) yield break;
        end.Launcher.SceneObject.SetActive(true);
        yield return end.Launcher.TourLauncherAnimator.PlayReenter();
    }

    private IEnumerator ReturnToPin()
    {
        LoadingScreen loadingScreen = Instantiate(loadingScreenTemplate);
        bool isCovered = false;
        // The swap waits for this callback, so the player does not see the map being torn down.
        loadingScreen.Show(() => isCovered = true);
        while (!isCovered) yield return null;
        yield return tour.Show(currentTourLayout.Value, map.CurrentLevelNumber, map.PlacePlayerPin);
        loadingScreen.Hide();
        while (loadingScreen != null) yield return null;
        inputBlocker.SetActive(false);
        if (tour.Layout != currentTourLayout.Value) Popup.Open(downloadPopup);
    }
}
