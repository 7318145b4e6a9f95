using System.Collections;
using System.Numerics;
using Engine.Interface;
using Game.Levels;
using Game.Players;

namespace Game.Map;

/// <summary>Lines up the levels of the player's tour along a road, and shows the part where the player is.</summary>
public sealed class LevelRoad : Behaviour
{
    private const float SecondsBeforeCard = 0.7f;

    [Field] private ScrollView view;
    [Field] private LevelLauncher launcherTemplate;
    [Field] private Image pathPieceTemplate;
    /// <summary>Marks the level that comes next.</summary>
    [Field] private UIRect pin;
    [Field] private float distance = 246;
    /// <summary>How high the stops lie, over and over again.</summary>
    [Field] private float[] heights = [];
    [Field] private float pieceDistance = 37;
    /// <summary>How much room the path leaves around a stop.</summary>
    [Field] private float clearance = 92;
    [Field] private float opacityAhead = 0.45f;
    [Field] private PlayerData playerData;
    [Field] private TourLayoutVariable currentTourLayout;
    [Field] private LevelResult lastLevelPlayedResult;

    private UIRect Road => view.Content;

    protected override void Begin()
    {
        TourLayout tour = currentTourLayout.Value;
        LevelSettings[] levels = [.. tour.Cities.SelectMany(static city => city.Levels)];
        int reached = playerData.MaximumUnlockedLevel.Value;
        Road.SizeDelta = Road.SizeDelta with { X = distance * (levels.Length + 0.5f) };

        for (int i = 1; i < levels.Length; i++) LayPath(PlaceOf(i - 1), PlaceOf(i), levels[i].LevelNumber <= reached ? 1 : opacityAhead);
        for (int i = 0; i < levels.Length; i++)
        {
            LevelLauncher launcher = Instantiate(launcherTemplate, Road);
            launcher.UIRect.AnchoredPosition = PlaceOf(i);
            launcher.Initialize(levels[i], playerData.ToursData.GetStars(tour.Name, levels[i].LevelNumber), reached);
            if (levels[i].LevelNumber <= reached) ScrollTo(launcher);
            if (levels[i].LevelNumber == reached) StartRoutine(Arrive(launcher));
        }
    }

    private void ScrollTo(LevelLauncher launcher)
    {
        float hidden = Road.Width - view.UIRect.Width;
        if (hidden > 0) view.NormalizedPosition = new(Math.Clamp((launcher.UIRect.AnchoredPosition.X - view.UIRect.Width / 2) / hidden, 0, 1), 0);
    }

    /// <summary>Marks the level that comes next. After a win its card opens by itself.</summary>
    private IEnumerator Arrive(LevelLauncher next)
    {
        pin.SetParent(next.Transform, false);
        pin.SceneObject.SetActive(true);
        yield return next.Level.LoadLayoutRoutine(static _ => { }); // while it is still dark, so that the card opens at once
        if (!lastLevelPlayedResult.AdvanceToNextLevel) yield break;
        lastLevelPlayedResult.AdvanceToNextLevel = false;
        yield return new WaitSeconds(SecondsBeforeCard);
        if (!next.IsCardOpen) next.ShowCard(); // the player may have been quicker
    }

    private Vector2 PlaceOf(int stop) => new(distance * (stop + 0.75f), heights[stop % heights.Length]);

    private void LayPath(Vector2 from, Vector2 to, float opacity)
    {
        Vector2 way = to - from;
        float length = way.Length() - 2 * clearance;
        int steps = Math.Max(1, (int)MathF.Round(length / pieceDistance));
        for (int i = 0; i <= steps; i++)
        {
            Image piece = Instantiate(pathPieceTemplate, Road);
            piece.UIRect.AnchoredPosition = from + Vector2.Normalize(way) * (clearance + length * i / steps);
            piece.Transform.LocalAngle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
            piece.Color = piece.Color.WithAlpha(opacity);
        }
    }
}
