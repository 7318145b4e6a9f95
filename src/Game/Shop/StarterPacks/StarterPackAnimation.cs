/*
 * Builds and plays the entrance animation of a starter pack. CreateAnimationSequence must run
 * first, with the elements in their finished look, because it reads their present alpha, scale and
 * position as goals and then hides them. The main sequence moves the elements at computed times,
 * and when the picture has grown, Celebrate turns on the particles and starts the separate shine
 * sequence. PlayAnimation and CompleteAnimation act on what was built.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.UI.Images;

namespace Game.Shop.StarterPacks;

/// <summary>The entrance of one pack: its products jump in, its picture pops up, its amounts follow, and a shine runs over them.</summary>
public sealed class StarterPackAnimation : Behaviour
{
    /// <summary>Each shine begins this much before the one ahead of it is through.</summary>
    private const float ShineOverlap = 0.15f, ShineSeconds = 0.25f;

    [Field] private CanvasGroup[] products = [];
    [Field] private Vector3 productsInitialScale = new(0.8f, 0.8f, 1);
    [Field] private float mainDuration = 0.4f;
    [Field] private float productsJumpPower = 30;
    [Field] private Transform centerImageTransform;
    [Field] private Transform[] coinsTransforms = [];
    [Field] private Transform[] amountLabelsTransform = [];
    [Field] private float amountLabelsDuration = 0.25f;
    [Field] private CanvasGroup[] finalFadeGroups = [];

    /// <summary>Switched on when the picture has popped up.</summary>
    [Field] private SceneObject[] particleEffects = [];

    [Field] private CanvasGroup backgroundLight;
    [Field(Optional = true)] private CanvasGroup backgroundRays;

    /// <summary>Degrees a second.</summary>
    [Field] private float rayRotationAngle = -30;

    [Field] private KVShinyMaterialManipulator[] productShinyMaterialManipulators = [];
    [Field(Optional = true)] private KVShinyMaterialManipulator safeShinyMaterialManipulator;
    [Field] private KVShinyMaterialManipulator[] productAmountShinyMaterialManipulators = [];
    [Field(Optional = true)] private KVShinyMaterialManipulator coinsAmountShinyMaterialManipulator;
    [Field] private bool skipShinySequence;

    /// <summary>
    /// Both are null until CreateAnimationSequence, and shinySequence stays null when
    /// skipShinySequence is set.
    /// </summary>
    private Sequence mainSequence, shinySequence;

    /// <param name="titleShine">Leads the other shines by <paramref name="shinyTitleDuration"/>; there may be none.</param>
    /// <param name="startAnimation">Otherwise all stays hidden until <see cref="PlayAnimation"/>.</param>
    /// <param name="completeAnimation">Shows the end at once.</param>
    public void CreateAnimationSequence(
        float shinyTitleDuration, KVShinyMaterialManipulator titleShine, Action onCenterImageScaleComplete, bool startAnimation, bool completeAnimation)
    {
        mainSequence = new Sequence().OwnedBy(this);
        // With the defaults, products start 0.1 s apart, the picture starts at 0.5, the labels at
        // 0.9, and each further label 0.0625 later. Four products end at 0.7, so the picture does
        // not wait for the last of them.
        float stagger = mainDuration / 4, pictureAt = stagger + mainDuration, labelsAt = pictureAt + mainDuration, labelStagger = amountLabelsDuration / 4;
        foreach ((int i, CanvasGroup product) in products.Index())
        {
            // Half the duration, so that a product is fully visible while it is still growing.
            FadeIn(stagger * i, product, mainDuration / 2);
            Grow(stagger * i, product.Transform, productsInitialScale, mainDuration);
            if (completeAnimation) continue;
            // The goal is the product's own position, so it lands where it stood.
            Tween jump = product.Transform.JumpTo(product.Transform.LocalPosition, productsJumpPower, mainDuration);
            mainSequence.Insert(stagger * i, jump.WithEase(Ease.SineInOut));
        }

        // BackOut overshoots the full size a little before it settles, which makes the pop.
        Grow(pictureAt, centerImageTransform, Vector3.Zero, mainDuration).WithEase(Ease.BackOut).OnComplete(Celebrate).OnComplete(onCenterImageScaleComplete);
        FadeIn(pictureAt, backgroundLight, mainDuration);
        foreach (Transform coin in coinsTransforms) Grow(pictureAt, coin, Vector3.Zero, mainDuration).WithEase(Ease.BackOut);
        if (backgroundRays != null)
        {
            FadeIn(pictureAt, backgroundRays, mainDuration);
            // The rotation is not part of mainSequence: it starts now, and pausing or completing
            // the sequence does not touch it. Linear keeps the speed even from one repeat to the
            // next; at -30 a full turn takes 12 s.
            backgroundRays.Transform.RotateBy(rayRotationAngle, 1).WithEase(Ease.Linear).RepeatForever(RepeatMode.Onward);
        }

        foreach ((int i, Transform label) in amountLabelsTransform.Index()) Grow(labelsAt + labelStagger * i, label, Vector3.Zero, amountLabelsDuration);
        // The moment when the last label is done: with three labels and the defaults, 0.9 + 0.25 +
        // 0.125 = 1.275.
        float finalsAt = labelsAt + amountLabelsDuration + labelStagger * (amountLabelsTransform.Length - 1);
        foreach (CanvasGroup group in finalFadeGroups) FadeIn(finalsAt, group, amountLabelsDuration);

        if (!skipShinySequence) BuildShinySequence(shinyTitleDuration, titleShine);
        // A sequence runs unless it is paused, so the case of startAnimation needs no call. The
        // shines are built before this, so that CompleteAnimation finds them.
        if (completeAnimation) CompleteAnimation();
        else if (!startAnimation) mainSequence.Pause();
    }

    public void PlayAnimation() => mainSequence.Play();

    public void CompleteAnimation()
    {
        mainSequence.Complete();
        shinySequence?.Complete();
    }

    private static void Sweep(KVShinyMaterialManipulator shine)
    {
        // Optional shines may be missing; the waits around them stay, so the timing of the others
        // does not change.
        if (shine != null) shine.Enabled = true;
    }

    // These two hide their element now rather than when its turn comes, so that the finished pack is never seen first.
    private void FadeIn(float at, CanvasGroup group, float seconds)
    {
        // The goal is read before alpha is set to zero. The other way round the group would fade
        // to 0 and stay unseen, as would one that is passed here a second time.
        mainSequence.Insert(at, group.FadeTo(group.Alpha, seconds));
        group.Alpha = 0;
    }

    private Tween Grow(float at, Transform element, Vector3 from, float seconds)
    {
        // As with the fade, the goal must be taken before the scale is overwritten.
        Tween growth = element.ScaleTo(element.LocalScale, seconds);
        mainSequence.Insert(at, growth);
        element.LocalScale = from;
        return growth;
    }

    private void Celebrate()
    {
        foreach (SceneObject effect in particleEffects) effect.SetActive(true);
        shinySequence?.Play();
    }

    private void BuildShinySequence(float shinyTitleDuration, KVShinyMaterialManipulator titleShine)
    {
        // A title of 1 s gives a wait of 0.85 s; one shorter than the overlap would give a
        // negative wait, hence the Max.
        shinySequence = new Sequence().OwnedBy(this).Call(() => Sweep(titleShine)).Wait(Math.Max(0, shinyTitleDuration - ShineOverlap));
        AppendShines(productShinyMaterialManipulators, safeShinyMaterialManipulator);
        AppendShines(productAmountShinyMaterialManipulators, coinsAmountShinyMaterialManipulator);
        // Held back until Celebrate plays it.
        shinySequence.Pause();
    }

    /// <param name="intermediate">Runs together with the last but one.</param>
    private void AppendShines(KVShinyMaterialManipulator[] shines, KVShinyMaterialManipulator intermediate)
    {
        foreach ((int i, KVShinyMaterialManipulator shine) in shines.Index())
        {
            shinySequence.Call(() => Sweep(shine));
            // Of four shines this is the third, at index 2. With fewer than two the index is
            // negative, and the intermediate one does not run.
            if (i == shines.Length - 2) shinySequence.Call(() => Sweep(intermediate));
            // The next shine starts 0.1 s later. The wait after the last one also separates the
            // products from the amounts that follow.
            shinySequence.Wait(ShineSeconds - ShineOverlap);
        }
    }
}
