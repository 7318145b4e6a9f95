/*
 * Draws one item of the star road, either a bare end or a stretch with its bar and prize card.
 * CollectViews looks up the parts, which the setters need before they can run. The list adapter
 * then calls one of the three setters per item, and ShowEnd decides which parts are visible. As a
 * cell can be filled again with other data, every pass sets both the on and the off state of what
 * it touches.
 */
using Engine.Interface;

namespace Game.Progression.StarRoad;

/// <summary>One stretch of the star road: the bar from the last prize up to this one, whose card stands above its right end.</summary>
public sealed class StarRoadListItemViewsHolder(StarRoadSystem system) : ViewsHolder
{
    private const float CollectedAlpha = 0.5f;
    // How the picture makes room for the button.
    private const float RaisedBy = 45, RaisedScale = 0.8f;

    private SceneObject prizeName, collectedCheckmark, visualContainer, nextPrizeLabel, waitingCard, leftBorder, rightBorder, fillAhead;
    private Label prizeNameText, minStarsToUnlock, currStarsIndicatorText;
    private UIRect progressBar, progressBarFill, currStarsIndicator;
    private StarRoadProgressBarBorder progressBarLeftBorder, progressBarRightBorder, rightBorderWhite;
    private StarRoadCollectButton collectButton;
    private StarRoadPrizeVisualRepresentation picture;
    /// <summary>
    /// The key for which the picture was last built; ShowCard compares against it to keep or
    /// replace that picture.
    /// </summary>
    private string currBundleKey;

    public UIRect PictureParent { get; private set; }

    public void SetLeftProgressBarBorder(bool filled) => ShowEnd(progressBarLeftBorder, filled);

    public void SetRightProgressBarBorder(bool filled) => ShowEnd(progressBarRightBorder, filled);

    /// <param name="previous">The stars at which the stretch begins.</param>
    public void SetPrizeSlice(StarRoadPrize prize, int previous)
    {
        ShowEnd(null, false);
        ShowCard(prize);
        ShowBar(previous, prize.MinStarsToUnlock, system.TotalStarsWon);
    }

    protected override void CollectViews()
    {
        prizeName = Find("PrizeName");
        prizeNameText = Find<Label>("PrizeName/PrizeNameText");
        collectedCheckmark = Find("PrizeName/CheckMark");
        progressBar = Find<UIRect>("ProgressBar");
        leftBorder = Find("ProgressBar/LeftBorder");
        rightBorder = Find("ProgressBar/RightBorder");
        rightBorderWhite = Find<StarRoadProgressBarBorder>("ProgressBar/RightBorderWhite");
        progressBarFill = Find<UIRect>("ProgressBar/Fill");
        fillAhead = Find("ProgressBar/Fill/FillAhead");
        minStarsToUnlock = Find<Label>("ProgressBar/MinStarsToUnlock");
        currStarsIndicator = Find<UIRect>("ProgressBar/CurrStarsIndicator");
        currStarsIndicatorText = Find<Label>("ProgressBar/CurrStarsIndicator/BallonContainer/Background/WhiteOutlineText");
        progressBarLeftBorder = Find<StarRoadProgressBarBorder>("ProgressBarLeftBorderContainer/ProgressBarLeftBorder");
        // Both ends hang under the same container, despite its name.
        progressBarRightBorder = Find<StarRoadProgressBarBorder>("ProgressBarLeftBorderContainer/ProgressBarRightBorder");
        visualContainer = Find("VisualContainer");
        waitingCard = Find("VisualContainer/WaitingCard");
        PictureParent = Find<UIRect>("VisualContainer/Picture");
        nextPrizeLabel = Find("VisualContainer/NextPrizeLabel");
        collectButton = Find<StarRoadCollectButton>("VisualContainer/CollectButton");
    }

    /// <param name="end">Null for a stretch with a prize.</param>
    private void ShowEnd(StarRoadProgressBarBorder end, bool filled)
    {
        progressBarLeftBorder.SceneObject.SetActive(end == progressBarLeftBorder);
        progressBarRightBorder.SceneObject.SetActive(end == progressBarRightBorder);
        // With null, neither end matches, so both are hidden and the bar, name and card appear.
        progressBar.SceneObject.SetActive(end == null);
        prizeName.SetActive(end == null);
        visualContainer.SetActive(end == null);
        if (end != null) end.SetFilled(filled);
    }

    private void ShowCard(StarRoadPrize prize)
    {
        // A refresh with the same key keeps the picture; a new key destroys the old one first, or
        // both would lie under PictureParent.
        if (prize.EclBundleKey != currBundleKey)
        {
            currBundleKey = prize.EclBundleKey;
            if (picture != null) EngineObject.Destroy(picture.SceneObject);
            picture = system.ShowPrize(prize, prize.VisualPrefab, PictureParent);
        }
        prizeNameText.Text = picture != null ? picture.PrizeName : StarRoadSystem.GetPrizeName(prize);

        // A prize that is reached but can no longer be collected counts as collected.
        bool isWaiting = system.IsPrizeCollectable(prize), isCollected = system.IsPrizeReached(prize) && !isWaiting;
        collectButton.PrizeId = prize.Id;
        collectButton.SceneObject.SetActive(isWaiting);
        waitingCard.SetActive(isWaiting);
        collectedCheckmark.SetActive(isCollected);
        // The else values put the picture back in place once the prize no longer waits.
        PictureParent.AnchoredPosition = new(0, isWaiting ? RaisedBy : 0);
        PictureParent.LocalScale = new(isWaiting ? RaisedScale : 1);
        PictureParent.GetComponent<CanvasGroup>().Alpha = prizeNameText.GetComponent<CanvasGroup>().Alpha = isCollected ? CollectedAlpha : 1;
    }

    /// <summary>
    /// Needs to &gt; from, since the filled share is divided by their difference. For a stretch
    /// from 10 to 20 with 15 stars the share is 0.5, so a bar 400 wide is inset by 200.
    /// </summary>
    private void ShowBar(int from, int to, int stars)
    {
        // The start belongs to the stretch and the end does not: at 20 stars, 10 to 20 is done and
        // 20 to 30 is being worked on.
        bool isFirst = from == 0, isWorkedOn = from <= stars && stars < to;
        float inset = progressBar.Width * (1 - Math.Clamp((float)(stars - from) / (to - from), 0, 1));
        progressBarFill.OffsetMax = progressBarFill.OffsetMax with { X = -inset };
        fillAhead.SetActive(isWorkedOn && stars > 0);
        nextPrizeLabel.SetActive(isWorkedOn);
        leftBorder.SetActive(stars > from);
        // The right end has three looks: at 19 of 20 stars the white border is unfilled, at 20 it
        // is filled, and from 21 on the other border replaces it.
        rightBorder.SetActive(stars > to);
        rightBorderWhite.SceneObject.SetActive(stars <= to);
        rightBorderWhite.SetFilled(stars == to);
        minStarsToUnlock.Text = $"{to}";

        // Here the end belongs to the stretch instead, so that two neighbours never both show the
        // count: at 10 stars it stands on 0 to 10, not on 10 to 20. The first stretch also shows
        // it at 0 stars.
        currStarsIndicator.SceneObject.SetActive(stars <= to && (stars > from || isFirst));
        // The same inset as the fill, so the indicator moves along with the fill's edge.
        currStarsIndicator.AnchoredPosition = currStarsIndicator.AnchoredPosition with { X = -inset };
        currStarsIndicatorText.Text = $"{stars}";
    }

    private SceneObject Find(string path) => Root.Find(path).SceneObject;

    private T Find<T>(string path) where T : Component => Root.Find(path).GetComponent<T>();
}
