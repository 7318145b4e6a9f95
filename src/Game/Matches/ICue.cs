using System.Numerics;
using Game.Variables;
using Game.Variables.Registration;

namespace Game.Matches;

/// <summary>What a match and its rules ask of the cue. It shoots by calling <see cref="Match.TakeShot"/>.</summary>
public interface ICue
{
    /// <summary>Shows the cue at the cue ball and lets the player aim.</summary>
    void Prepare();
    /// <summary>Turns the cue at once, in degrees counter-clockwise from the x axis.</summary>
    void TurnTo(float degrees);
    /// <summary>Turns the cue at once towards a point of the table.</summary>
    void LookAt(Vector2 point);
    void Fade(bool fadeOut);
    /// <summary>Hides the cue while the cue ball is moved by hand.</summary>
    void OnMovingCueBallChanged(bool isMoving);
}

public sealed class CueVariable : Variable<ICue>;

public sealed class RegisterCueVariable : RegisterComponentVariable<ICue, CueVariable>;
