using System.Numerics;
using Game.Map.Tours;

namespace Game.Map.Sequences;

/// <summary>A won match, as the map has to show it.</summary>
/// <param name="FromLevel">The level that was won.</param>
/// <param name="ToLevel">The one after it; null at the end of a tour.</param>
/// <param name="NextTour">What leads on from the end of a tour; null elsewhere, and at the end of the world.</param>
/// <param name="Stars">All that the level has now.</param>
/// <param name="NewStars">Those of them that it did not have before.</param>
/// <param name="HasUnlocked">Whether the way on has only now opened.</param>
public sealed record LevelWin(LevelLauncher FromLevel, LevelLauncher ToLevel, TourLauncher NextTour, int Stars, int NewStars, bool HasUnlocked)
{
    /// <summary>Where the pin goes.</summary>
    public Vector2 Goal => ToLevel != null ? ToLevel.PlayerPinPlaceholder : NextTour != null ? NextTour.PlayerPinPlaceholder : FromLevel.PlayerPinPlaceholder;
}
