/*
 * Moves the pages of a carousel and draws its position. CyclicTable calls SwitchDisplay for a new
 * page and ShowPosition when the page or the count may have changed, while the arrows call back
 * into the table to turn it. The dots are rebuilt on each call, so they hold no state that could
 * fall behind.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.Promotions.Displays;

/// <summary>Slides the pages of a <see cref="CyclicTable"/>, and keeps its arrows and its row of dots if it has any.</summary>
public class DefaultCyclicTableManager : PromotionComponentManager
{
    private const float SlideSeconds = 0.3f;

    [Field(Optional = true)] private Button previousOfferArrow, nextOfferArrow;
    /// <summary>Without one, the dots stand in the middle of the table.</summary>
    [Field(Optional = true)] private Transform dotsPanel;
    [Field(Optional = true)] private UIRect dotPrefab, selectedDotPrefab;
    [Field] private uint dotMargin = 25;

    private readonly List<UIRect> dots = [];
    private SceneObject exitButton;

    /// <param name="shown">The page that leaves, or nothing if the table opens.</param>
    public void SwitchDisplay(SceneObject shown, SceneObject next, DisplayDirection direction)
    {
        if (shown == null) ShowDisplay(next);
        else Place(next);
        // The button sits on the page itself, so the new page needs its own.
        Destroy(exitButton);
        exitButton = AddExitButton(next.Transform, Vector2.One, Component.OnExitButtonPress);

        // The width is that of the parent, so the page has to be placed first.
        float width = ((UIRect)next.Transform.Parent).Width;
        // At a width of 800, FromRight moves the new page from 800 to 0 and the old one to -800;
        // FromLeft mirrors this. An opening table comes from the right, whatever the direction.
        float from = shown == null || direction == DisplayDirection.FromRight ? width : direction == DisplayDirection.FromLeft ? -width : 0;
        Slide(next, from, 0);
        // Starts at the present X, so a page that is still sliding in turns back without a jump.
        if (shown != null) Slide(shown, ((UIRect)shown.Transform).AnchoredPosition.X, -from).OnComplete(() => shown.SetActive(false));
    }

    public override void RemoveDisplay(SceneObject display)
    {
        base.RemoveDisplay(display);
        ShowPosition(0, 0);
    }

    /// <summary>Arrows and dots are there while there is more than one page.</summary>
    public void ShowPosition(int page, int pages)
    {
        // Arrows come only as a pair: if one is missing, the other stays hidden.
        bool hasArrows = pages > 1 && previousOfferArrow != null && nextOfferArrow != null;
        if (previousOfferArrow != null) previousOfferArrow.SceneObject.SetActive(hasArrows);
        if (nextOfferArrow != null) nextOfferArrow.SceneObject.SetActive(hasArrows);

        dots.ForEach(static dot => Destroy(dot.SceneObject));
        dots.Clear();
        if (pages < 2 || dotPrefab == null || selectedDotPrefab == null) return;
        // Centres the row. With a selected dot of 30, others of 20, a margin of 25 and 3 pages, it
        // is 120 wide and runs from -60 to 60.
        float x = -(selectedDotPrefab.Width + (pages - 1) * (dotPrefab.Width + dotMargin)) / 2;
        for (int i = 0; i < pages; i++)
        {
            UIRect dot = Instantiate(i == page ? selectedDotPrefab : dotPrefab, dotsPanel != null ? dotsPanel : Transform);
            dot.AnchoredPosition = new(x + dot.Width / 2, 0);
            x += dot.Width + dotMargin;
            dots.Add(dot);
        }
    }

    protected override void Initialize()
    {
        if (previousOfferArrow != null) previousOfferArrow.OnClick.Add(((CyclicTable)Component).ShowPreviousOffer);
        if (nextOfferArrow != null) nextOfferArrow.OnClick.Add(((CyclicTable)Component).ShowNextOffer);
        // Hides the arrows until a page is shown.
        ShowPosition(0, 0);
    }

    private static Tween Slide(SceneObject page, float from, float to)
    {
        UIRect rect = (UIRect)page.Transform;
        // A page can return while it is still sliding out, and two tweens must not move the same
        // rect.
        Tween.KillAll(rect);
        rect.AnchoredPosition = rect.AnchoredPosition with { X = from };
        return rect.SlideToX(to, SlideSeconds).WithEase(Ease.QuadOut);
    }
}
