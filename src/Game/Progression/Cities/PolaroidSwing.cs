using Engine.Animation;

namespace Game.Progression.Cities;

/// <summary>Lets a polaroid swing on its peg and come to rest a little askew.</summary>
public sealed class PolaroidSwing : Behaviour
{
    [Field] private float maxPendulumAngle = 5;
    [Field] private float maxPendulumEndAngleJitter = 3;
    /// <summary>In radians a second.</summary>
    [Field] private float pendulumSpeed = 15;

    /// <param name="decay">The share of the swing that dies away in a second.</param>
    public void Play(float decay = 2, float delay = 0)
    {
        float phase = RandomNumbers.Range(0, MathF.Tau), tilt = RandomNumbers.Range(-maxPendulumEndAngleJitter, maxPendulumEndAngleJitter);
        Transform.LocalAngle = tilt;
        Tween.KillAll(this);
        Tween.Value(0, 1 / decay, 1 / decay, Swing).WithDelay(delay).OwnedBy(this);

        void Swing(float seconds) => Transform.LocalAngle = MathF.Sin(phase + seconds * pendulumSpeed) * (1 - seconds * decay) * maxPendulumAngle + tilt;
    }
}
