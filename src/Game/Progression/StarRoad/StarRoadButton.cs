using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Audio;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;
using Game.Variables.Registration;

namespace Game.Progression.StarRoad;

/// <summary>The map's way to the star road. It counts the stars towards the next prize as they fly in, and turns to brass when that is reached.</summary>
public sealed class StarRoadButton : Behaviour
{
    [Field] private StarRoadSystem starRoadSystem;
    [Field] private Popup starRoadScreen;
    /// <summary>Keeps the next level's card from covering a prize that was just reached.</summary>
    [Field] private ScriptableEvent suppressLevelInfo;
    [Field] private Animator animator;
    [Field] private Image frame;
    [Field] private Sprite blueFrame, yellowFrame;
    [Field] private Label progressCounter;
    /// <summary>The bar's filling.</summary>
    [Field] private UIRect progressFrame;
    /// <summary>How much shorter than a full bar an empty one is.</summary>
    [Field] private int minProgressFrameOffset;
    [Field] private int progressBarAnimSpeed = 100;
    [Field] private UIRect prizeIcon;
    [Field] private ClipPlayer starIcon;

    private (StarRoadPrize Prize, int Span) nextPrize;
    private StarRoadPrizeVisualRepresentation prizePicture;
    private bool isOnCollectNowState, initializedWithPrizeToCollect;

    public Button Button => GetComponent<Button>();

    /// <summary>The stars that have arrived here.</summary>
    public int TotalStarsWon { get; private set; }

    /// <summary>Those of them that count towards the next prize.</summary>
    public int ProgressCount => Math.Clamp(nextPrize.Span + TotalStarsWon - nextPrize.Prize.MinStarsToUnlock, 0, nextPrize.Span);

    private bool IsPrizeWaiting => nextPrize.Span > 0 && TotalStarsWon >= nextPrize.Prize.MinStarsToUnlock;

    /// <param name="totalStarsWon">All stars but those that are still to fly in.</param>
    public void Initialize(int totalStarsWon)
    {
        TotalStarsWon = totalStarsWon;
        SetNextPrize();
        initializedWithPrizeToCollect = IsPrizeWaiting;
        UpdateProgress(animate: false);
    }

    public void StarCollected()
    {
        TotalStarsWon++;
        UpdateProgress(animate: true);
    }

    /// <summary>Called by its button.</summary>
    public void OnPress() => Popup.Open(starRoadScreen);

    protected override void Initialize() => starRoadSystem.StarRoadData.Subscribe(this, OnPrizeCollected);

    private void OnPrizeCollected(int id)
    {
        SetNextPrize();
        UpdateProgress(animate: false);
    }

    private void SetNextPrize()
    {
        nextPrize = starRoadSystem.GetNextCollectibleOrLockedPrize();
        if (prizePicture != null) Destroy(prizePicture.SceneObject);
        prizePicture = starRoadSystem.ShowPrize(nextPrize.Prize, nextPrize.Prize.SagaMapVisualPrefab, prizeIcon);
    }

    private void UpdateProgress(bool animate)
    {
        if (IsPrizeWaiting) SetCollectNowState(animate);
        else SetInProgressState();
        progressCounter.Text = nextPrize.Span > 0 ? $"{ProgressCount} / {nextPrize.Span}" : $"{TotalStarsWon}";
        UpdateProgressBar(animate);
    }

    private void SetInProgressState()
    {
        isOnCollectNowState = false;
        frame.Sprite = blueFrame;
        animator.Play("Prize Locked");
    }

    private void SetCollectNowState(bool animate)
    {
        if (isOnCollectNowState) return;
        isOnCollectNowState = true;
        frame.Sprite = yellowFrame;
        animator.Play(animate ? "Prize Unlocked Start" : "Prize Unlocked Silent");
        if (!initializedWithPrizeToCollect) suppressLevelInfo.Trigger();
        if (animate) AudioEvents.StarRoadReady.Trigger(1);
    }

    private void UpdateProgressBar(bool animate)
    {
        float missing = nextPrize.Span == 0 ? 0 : 1 - (float)ProgressCount / nextPrize.Span;
        float from = progressFrame.OffsetMax.X, to = -missing * minProgressFrameOffset;
        Tween.KillAll(progressFrame);
        if (!animate)
        {
            SetBarEnd(to);
            return;
        }
        starIcon.Play();
        Tween.Value(from, to, Math.Abs(to - from) / progressBarAnimSpeed, SetBarEnd).OwnedBy(progressFrame);
    }

    private void SetBarEnd(float offset) => progressFrame.OffsetMax = progressFrame.OffsetMax with { X = offset };
}

public sealed class StarRoadButtonVariable : Variable<StarRoadButton>;

public sealed class RegisterStarRoadButtonVariable : RegisterComponentVariable<StarRoadButton, StarRoadButtonVariable>;
