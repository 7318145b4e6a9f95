/*
 * Lays out the star road as a list with one item per prize and one more at either end, and fills
 * each cell by its index. Begin builds the list, scrolls to the next prize and subscribes to
 * collections. A collection then refreshes the list and scrolls on.
 */
using Engine.Interface;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Progression.StarRoad;

/// <summary>The road itself: its beginning, a stretch up to each prize, and its end. It shows the prize that comes next.</summary>
public sealed class StarRoadListAdapter : ListView
{
    [Field] private StarRoadSystem starRoadSystem;
    [Field] private float autoScrollDuration = 0.2f;
    /// <summary>Raised when the screen has opened.</summary>
    [Field] private ScriptableEvent startEvent;
    /// <summary>The picture of the prize that waits, for the tutorial to point at.</summary>
    [Field] private TransformVariable firstPrizeTransformVariable;

    protected override void Begin()
    {
        ResetItems(starRoadSystem.Prizes.Count + 2);
        ScrollToNextPrize(smooth: false);
        starRoadSystem.StarRoadData.Subscribe(this, OnPrizeCollected);
        startEvent.Trigger();
    }

    protected override ViewsHolder CreateViewsHolder(int itemIndex)
    {
        StarRoadListItemViewsHolder cell = new(starRoadSystem);
        cell.Init(ItemTemplate, Content, itemIndex);
        return cell;
    }

    protected override void UpdateViewsHolder(ViewsHolder holder)
    {
        StarRoadListItemViewsHolder cell = (StarRoadListItemViewsHolder)holder;
        IReadOnlyList<StarRoadPrize> prizes = starRoadSystem.Prizes;
        // Prizes sit one item later than in their list: with 3 prizes, items 1 to 3 are prizes 0
        // to 2 and item 4 is the end. With no prizes, item 1 is the end, and index > 0 keeps
        // prizes[^1] from reading an empty list.
        int index = holder.ItemIndex - 1;
        if (index < 0) cell.SetLeftProgressBarBorder(starRoadSystem.TotalStarsWon > 0);
        else if (index == prizes.Count) cell.SetRightProgressBarBorder(index > 0 && starRoadSystem.IsPrizeReached(prizes[^1]));
        else cell.SetPrizeSlice(prizes[index], index == 0 ? 0 : prizes[index - 1].MinStarsToUnlock);
    }

    private void OnPrizeCollected(int id)
    {
        Refresh();
        ScrollToNextPrize(smooth: true);
    }

    private void ScrollToNextPrize(bool smooth)
    {
        (StarRoadPrize prize, int span) = starRoadSystem.GetNextCollectibleOrLockedPrize();
        // A span of 0 means that no prize is left to scroll to.
        if (span == 0) return;

        int item = starRoadSystem.Prizes.TakeWhile(before => before != prize).Count() + 1;
        if (smooth) SmoothScrollTo(item, autoScrollDuration, 0.5f, 1);
        else ScrollTo(item, 0.5f, 1);
        // Otherwise the variable keeps its former value.
        if (starRoadSystem.IsPrizeReached(prize) && GetHolderIfVisible(item) is StarRoadListItemViewsHolder cell)
            firstPrizeTransformVariable.Value = cell.PictureParent;
    }
}
