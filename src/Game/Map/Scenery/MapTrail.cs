using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Variables;

namespace Game.Map.Scenery;

/// <summary>Lays the dotted way through a tour's levels, faint beyond the furthest that the player has reached.</summary>
public sealed class MapTrail : Behaviour
{
    /// <summary>Between two levels. A point that was put far off must not have the whole world paved.</summary>
    private const int MostPieces = 200;

    [Field] private Image pathPieceTemplate;
    /// <summary>Further points that the way passes, before, between and behind the levels.</summary>
    [Field] private Vector2[] bends = [];
    [Field] private float pieceDistance = 41;
    /// <summary>How much room it leaves around each level.</summary>
    [Field] private float clearance = 88;
    [Field] private float opacityAhead = 0.45f;
    [Field] private SagaMapEventDelegate eventDelegate;
    [Field] private IntVariable maximumUnlockedLevel;

    protected override void Initialize()
    {
        eventDelegate.OnLevelLaunchersInitializedEvent += Lay;
        Life.AtEnd(() => eventDelegate.OnLevelLaunchersInitializedEvent -= Lay);
    }

    private void Lay(IReadOnlyList<LevelLauncherData> slots, float mapWidth)
    {
        (float X, float Y)[] points = [.. slots.Select(static slot => slot.Position).Concat(bends).Select(static point => (point.X, point.Y)).Order()];
        Curve way = Curve.Through(points);
        float[] stops = [points[0].X, .. slots.Select(static slot => slot.Position.X), points[^1].X];
        for (int i = 1; i < stops.Length; i++)
        {
            int leadsTo = slots[0].LevelSettings.LevelNumber + i - 1;
            LayStretch(way, stops[i - 1] + clearance, stops[i] - clearance, leadsTo <= maximumUnlockedLevel.Value ? 1 : opacityAhead);
        }
    }

    private void LayStretch(Curve way, float from, float to, float opacity)
    {
        if (to <= from) return;
        float length = Vector2.Distance(new(from, way.Evaluate(from)), new(to, way.Evaluate(to)));
        int steps = (int)Math.Clamp(MathF.Round(length / pieceDistance), 1, MostPieces);
        for (int i = 0; i <= steps; i++)
        {
            float x = float.Lerp(from, to, (float)i / steps);
            Image piece = Instantiate(pathPieceTemplate, Transform);
            piece.UIRect.AnchoredPosition = new(x, way.Evaluate(x));
            piece.Transform.LocalAngle = float.RadiansToDegrees(MathF.Atan2(way.Evaluate(x + 1) - way.Evaluate(x - 1), 2));
            piece.RenderTint = piece.RenderTint.WithAlpha(opacity);
        }
    }
}
