using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Localization;
using Game.Promotions;
using Game.Promotions.Layouts;
using Game.UI.Images;

namespace Game.Shop.StarterPacks;

/// <summary>What both starter popups have: two glints that run round the border for ever, and a tooltip that names a product.</summary>
public abstract class StarterPackController : Behaviour
{
    protected const float ShinyTitleDuration = 1;

    /// <summary>For each corner, clockwise from the top right one: the way in which a glint leaves its first waypoint.</summary>
    private static readonly Vector3[] headings = [Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitX, Vector3.UnitY];

    /// <summary>Two for each corner, clockwise from the top right one. They stand beside the glints, in the same object.</summary>
    [Field(Least = 8)] private Transform[] shinyBorderWaypoints = [];

    [Field(Optional = true)] private Transform upperShinyBorderTransform;
    [Field(Optional = true)] private Transform lowerShinyBorderTransform;
    [Field] private float shinyHorizontalDuration = 5;
    [Field] private float shinyVerticalDuration = 3;
    [Field] private float shinyCurveDuration = 0.4f;
    [Field] private int shinyCurveFactor = 15;
    [Field] private KVShinyMaterialManipulator titleShinyMaterialManipulator;
    [Field] private LocalizedText tooltipLocalizedText;
    [Field] private CanvasGroup tooltip;
    [Field] private float tooltipDuration = 0.5f;
    [Field] private float tooltipIntervalDuration = 4;

    /// <summary>For a pack that is shown outside a popup, which would start it.</summary>
    [Field] private bool runAnimationOnStart;

    [Field] private bool completeAnimation;

    private Tween tooltipTween;
    private Routine tooltipRoutine;

    protected KVShinyMaterialManipulator TitleShine => titleShinyMaterialManipulator;

    /// <summary>Whether the packs are there at once, without an entrance.</summary>
    protected bool CompleteAnimation => completeAnimation;

    public abstract void StartAnimation();

    /// <summary>Names a product above its row, once the tooltip that may be up has gone.</summary>
    /// <param name="productName">The name of the row.</param>
    public void ShowTooltip(string productName)
    {
        StopRoutine(tooltipRoutine);
        tooltipTween.PlayBackwards();
        tooltipRoutine = StartRoutine(Show(Transform.FindDeep(productName)));

        IEnumerator Show(Transform product)
        {
            while (tooltipTween.ElapsedShare > 0) yield return null;
            tooltipLocalizedText.Text = PromoManager.Instance.ProductInfoDelegate.GetProductDescription(product.GetComponent<OfferedProduct>().ProductId);
            tooltip.Transform.Position = tooltip.Transform.Position with { X = product.Position.X };
            tooltipTween.Play();
            yield return new WaitSeconds(tooltipIntervalDuration);
            tooltipTween.PlayBackwards();
        }
    }

    public void StartBorderShinySequence()
    {
        if (upperShinyBorderTransform == null || lowerShinyBorderTransform == null) return;
        RunRoundBorder(upperShinyBorderTransform, firstCorner: 0);
        RunRoundBorder(lowerShinyBorderTransform, firstCorner: 2);
    }

    protected override void Begin()
    {
        tooltipTween = tooltip.FadeTo(1, tooltipDuration).Kept();
        tooltipTween.Pause();
        if (runAnimationOnStart) StartAnimation();
    }

    private void RunRoundBorder(Transform glint, int firstCorner)
    {
        glint.LocalPosition = shinyBorderWaypoints[(2 * firstCorner + 7) % 8].LocalPosition;
        glint.SceneObject.SetActive(true);
        Sequence lap = new Sequence().RepeatForever();
        for (int i = 0; i < headings.Length; i++)
        {
            int corner = (firstCorner + i) % 4;
            Vector3 into = shinyBorderWaypoints[2 * corner].LocalPosition, outOf = shinyBorderWaypoints[2 * corner + 1].LocalPosition;
            CubicPath bend = new(into, into + headings[corner] * shinyCurveFactor, outOf - headings[(corner + 1) % 4] * shinyCurveFactor, outOf);
            lap.Append(glint.LocalMoveTo(into, corner % 2 == 0 ? shinyHorizontalDuration : shinyVerticalDuration).WithEase(Ease.Linear));
            lap.Append(glint.Follow(bend, shinyCurveDuration).WithEase(Ease.Linear));
        }
    }
}
