using Engine.Drawing;

namespace Game.UI.Screens;

/// <summary>Has a camera show a model in full, with some room around it.</summary>
public sealed class CameraSizeToRenderModel : Behaviour
{
    [Field] private WorldRenderer modelRenderer;
    /// <summary>Room around the model, as a share of its size.</summary>
    [Field] private float offsetPercentage;
    /// <summary>How much closer the camera is; an animation may move it.</summary>
    [Field] private float zoomPercentage;

    private float baseSize;
    private Camera cameraComponent;

    public void UpdateBaseSize()
    {
        Rectangle bounds = modelRenderer.WorldBounds;
        baseSize = Math.Max(bounds.Width, bounds.Height) / 2 * (1 + offsetPercentage);
        cameraComponent.OrthographicSize = baseSize;
    }

    protected override void Initialize() => cameraComponent = GetComponent<Camera>();
    protected override void Activate() => UpdateBaseSize();
    protected override void LateUpdate() => cameraComponent.OrthographicSize = baseSize * (1 - zoomPercentage);
}
