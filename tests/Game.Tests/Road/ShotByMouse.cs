using System.Numerics;
using Engine.Drawing;
using Game.Shot;
using Game.Tests.Levels;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Road;

/// <summary>Turns a stroke into what a hand does for it.</summary>
internal static class ShotByMouse
{
    private const int MostLooksForTheBar = 30;

    /// <summary>Each gesture is worked out when its time has come. Null stands for waiting.</summary>
    public static IEnumerable<Gesture> Play(Stroke stroke)
    {
        if (stroke.TopSpin != 0 && PlayedGame.Find("SpinButton") is { } button) yield return Gesture.Press(button);
        if (IsFaceOpen()) // somebody else may have left it so
        {
            Vector2 center = PlaceOf("FaceCenter");
            yield return Gesture.Tap("spin", center + new Vector2(0, stroke.TopSpin * Vector2.Distance(center, PlaceOf("FaceFullSpin"))));
        }

        yield return Aim(stroke.Direction);

        for (int looks = 0; !IsBarThere(); looks++)
        {
            if (looks == MostLooksForTheBar) yield break;
            yield return null;
        }
        // The first lesson moves the grip, so its way is told by the track, in whose middle it lies.
        Vector2 middle = PlaceOf("PowerBar/Track"), way = 2 * (PlaceOf("PowerBar/Lowest") - middle);
        yield return new("pull", middle - way / 2, middle + way * (stroke.Force - 0.5f));
    }

    /// <summary>Taps the cloth as far along the line as it can, since a pixel counts less there.</summary>
    private static Gesture Aim(Vector2 direction) => (
        from distance in (float[])[240, 180, 120, 80, 40, 20, 8]
        let place = Camera.Main.WorldToScreen(new(Shared.CueBall.Value.Position + direction * distance, 0)).AsVector2()
        where Gesture.Reaches<CueInputReceiver>(place) != null
        select Gesture.Tap("aim", place)).FirstOrDefault();

    private static bool IsFaceOpen() => PlayedGame.Find("FaceCenter") != null && Gesture.Reaches<CueSpinFrame>(PlaceOf("FaceCenter")) != null;

    private static bool IsBarThere() => PlayedGame.Find("PowerBar/Track") != null && Gesture.Reaches<CueFrame>(PlaceOf("PowerBar/Track")) != null;

    private static Vector2 PlaceOf(string path) => PlayedGame.PlaceOf(PlayedGame.Find(path));
}
