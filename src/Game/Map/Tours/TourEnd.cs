using System.Numerics;
using Engine.Interface;
using Game.Levels;

namespace Game.Map.Tours;

/// <summary>What stands at one end of the strip: clouds and, if the road goes on there, the button that leads on.</summary>
public sealed class TourEnd : Behaviour
{
    [Field] private TourClouds clouds;
    [Field] private TourLauncher launcher;
    /// <summary>Marks the button's place in a slice, as the camera sees it at this end.</summary>
    [Field] private string placeholderTag = "";
    /// <summary>Whether the strip ends here. Otherwise it begins.</summary>
    [Field] private bool isNext;
    /// <summary>How far beyond the strip the clouds turn solid, and how far where the world ends.</summary>
    [Field] private float cloudsOffset, lastCloudsOffset;

    public TourClouds Clouds => clouds;

    /// <summary>The tour that lies beyond, or null.</summary>
    public TourLayout Neighbour { get; private set; }

    /// <summary>Null where the road does not go on.</summary>
    public TourLauncher Launcher { get; private set; }

    /// <param name="neighbour">The tour beyond this end, if there is one.</param>
    /// <param name="slice">The template of the slice at this end.</param>
    /// <param name="origin">Where that slice begins, at the height that the camera has there.</param>
    public void Show(TourLayout neighbour, SceneObject slice, Vector2 origin)
    {
        UIRect placeholder = slice == null ? null : slice.GetComponentsInChildren<UIRect>(true).Find(place => place.SceneObject.Tag == placeholderTag);
        bool isLast = isNext && neighbour == null;
        Neighbour = neighbour;
        Launcher = neighbour != null && placeholder != null ? launcher : null;

        clouds.SceneObject.SetActive(isNext || neighbour != null);
        clouds.NewLevelsComingSoonEnabled = isLast;
        clouds.UIRect.AnchoredPosition = new(isLast ? lastCloudsOffset : cloudsOffset, 0);

        launcher.SceneObject.SetActive(false); // it forgets that it drove off
        if (Launcher == null) return;
        launcher.SceneObject.SetActive(true);
        launcher.UIRect.AnchoredPosition = origin + placeholder.AnchoredPosition;
        launcher.LeadTo(neighbour);
    }
}
