/*
 * Records the camera's authored size and position once, then compares the screen on each update
 * and refits only when the resolution or the safe area in use has changed. Without the safe area
 * it only widens the view; with it, it also shifts the camera. Both ways start from the authored
 * values, so repeated fits don't add up.
 */
using System.Numerics;
using Engine.Drawing;

namespace Game.UI.Screens;

/// <summary>Has a camera show all that it was set up for, whatever the proportions of the screen.</summary>
public sealed class CameraScaler : Behaviour
{
    /// <summary>Only its proportions count.</summary>
    [Field] private Vector2 targetResolution = Vector2.One;
    [Field] private bool useSafeArea;

    private Camera cam;
    private float originalOrthographicSize, desiredAspectRatio;
    private Vector3 originalPosition;
    private Vector2 currentResolution;
    private Rectangle currentSafeArea;

    protected override void Initialize()
    {
        cam = GetComponent<Camera>();
        originalOrthographicSize = cam.OrthographicSize;
        originalPosition = Transform.Position;
        desiredAspectRatio = targetResolution.X / targetResolution.Y;
        AdaptToScreen();
    }

    protected override void Update() => AdaptToScreen();

    private void AdaptToScreen()
    {
        Vector2 resolution = Screen.Size;
        Rectangle safeArea = useSafeArea ? SafeArea.GetSafeArea() : default;
        if (resolution == currentResolution && safeArea == currentSafeArea) return;
        (currentResolution, currentSafeArea) = (resolution, safeArea);
        if (useSafeArea) AdaptToSafeArea();
        else AdaptToFullScreen();
    }

    private void AdaptToFullScreen()
    {
        float aspectRatio = currentResolution.X / currentResolution.Y;
        // On a screen wider than the target the factor stays 1. A target of 2 on a screen of 1.5
        // gives 1.33, so a size of 6 becomes 8 and the full width still shows.
        cam.OrthographicSize = originalOrthographicSize * Math.Max(1, desiredAspectRatio / aspectRatio);
    }

    private void AdaptToSafeArea()
    {
        float fittingHeight = Math.Min(currentSafeArea.Height, currentSafeArea.Width / desiredAspectRatio);
        cam.OrthographicSize = originalOrthographicSize * currentResolution.Y / fittingHeight;
        float worldPerUnit = 2 * cam.OrthographicSize / currentResolution.Y;
        // The camera moves against the area's offset: an area centred 100 below the middle raises
        // the camera, which lowers the picture into it.
        Transform.Position = originalPosition - new Vector3((currentSafeArea.Center - currentResolution / 2) * worldPerUnit, 0);
    }
}
