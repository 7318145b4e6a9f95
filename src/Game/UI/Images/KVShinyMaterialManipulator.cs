using System.Collections;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Core;

namespace Game.UI.Images;

/// <summary>Sends a shine across graphics, once or again and again.</summary>
public sealed class KVShinyMaterialManipulator : Behaviour
{
    private static readonly int timeProperty = Material.PropertyId("_ShinyTime");
    private static readonly int sharpnessProperty = Material.PropertyId("_ShinySharpness");
    private static readonly int slopeProperty = Material.PropertyId("_ShinySlope");

    [Field] private float shinySharpness;
    [Field] private float shinySlope;
    [Field] private Material shinyMaterial;
    /// <summary>They shine together and apart from all others. Without any, everything that has the material shines.</summary>
    [Field] private Graphic[] graphics = [];
    [Field] private ShinyAnimation animation = new();

    private Material targetMaterial;
    private Tween sweep;
    private Routine pause;

    /// <summary>Where the shine is: 0 at the left, 1 at the right. Like the other values it shows with the next <see cref="UpdateMaterial"/>.</summary>
    public float ShinyTime { get; set; }
    public float ShinySharpness { get => shinySharpness; set => shinySharpness = value; }
    public float ShinySlope { get => shinySlope; set => shinySlope = value; }

    /// <summary>Sends the shine across from the start, also while it is under way.</summary>
    public void Animate()
    {
        StopAnimation();
        sweep = Tween.Value(animation.InitShinyTime, animation.FinalShinyTime, animation.Duration, Show)
            .WithEase(animation.Ease).OwnedBy(this).OnComplete(OnSwept);
    }

    /// <summary>Leaves the shine where it is; it does not come again by itself.</summary>
    public void StopAnimation()
    {
        sweep?.Kill();
        CoroutineSurrogate.StopAndClear(ref pause);
    }

    public void UpdateMaterial()
    {
        targetMaterial.SetFloat(timeProperty, ShinyTime);
        targetMaterial.SetFloat(sharpnessProperty, shinySharpness);
        targetMaterial.SetFloat(slopeProperty, shinySlope);
    }

    protected override void Initialize()
    {
        targetMaterial = graphics.Length > 0 ? new(shinyMaterial) : shinyMaterial;
        foreach (Graphic graphic in graphics) graphic.Material = targetMaterial;
    }

    protected override void Activate()
    {
        if (animation.PlayOnActivate) Animate();
    }

    protected override void Teardown() => StopAnimation();

    private void Show(float time)
    {
        ShinyTime = time;
        UpdateMaterial();
    }

    private void OnSwept()
    {
        if (animation.ShouldLoop) pause = CoroutineSurrogate.StartCoroutine(DelayedAnimateEnumerator());
    }

    private IEnumerator DelayedAnimateEnumerator()
    {
        yield return new WaitSeconds(animation.LoopDelay + RandomNumbers.Range(0, animation.RandomLoopDelay));
        Animate();
    }
}

/// <summary>When and how a shine moves.</summary>
[Fields]
public sealed class ShinyAnimation
{
    [Field] private float initShinyTime = -0.16f;
    [Field] private float finalShinyTime = 1.6f;
    [Field] private float duration = 1;
    [Field] private bool shouldLoop;
    [Field] private float loopDelay = 0.1f;
    [Field] private float randomLoopDelay = 0.5f;
    [Field] private bool playOnActivate = true;
    [Field] private Ease ease = Ease.CircInOut;

    public float InitShinyTime => initShinyTime;
    public float FinalShinyTime => finalShinyTime;
    public float Duration => duration;
    public bool ShouldLoop => shouldLoop;
    /// <summary>Seconds between two sweeps, to which comes a random share of <see cref="RandomLoopDelay"/>.</summary>
    public float LoopDelay => loopDelay;
    public float RandomLoopDelay => randomLoopDelay;
    public bool PlayOnActivate => playOnActivate;
    public Ease Ease => ease;
}
