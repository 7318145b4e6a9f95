using System.Collections;
using Engine.Drawing;

namespace Game.UI.Motion;

/// <summary>Shakes what a camera shows by a few short pulses that die away.</summary>
public sealed class CameraShake : Behaviour
{
    [Field] private float shakeAmplitude = 0.1f;
    /// <summary>The share of the strength that each pulse loses.</summary>
    [Field] private float shakeAmplitudeDeacceleration = 0.2f;
    [Field] private float updateInterval = 0.04f;

    private Camera camera;
    private float orthographicSize;

    public void Shake() => StartRoutine(ShakeEnumerator());

    public IEnumerator ShakeEnumerator()
    {
        WaitSeconds interval = new(updateInterval);
        bool isCloser = true;
        for (float strength = 1; strength > 0; strength -= shakeAmplitudeDeacceleration)
        {
            camera.OrthographicSize = isCloser ? orthographicSize - strength * shakeAmplitude : orthographicSize;
            isCloser = !isCloser;
            yield return interval;
        }
        camera.OrthographicSize = orthographicSize;
    }

    protected override void Initialize()
    {
        camera = GetComponent<Camera>();
        orthographicSize = camera.OrthographicSize;
    }
}
