using System.Collections;
using Engine.Content;
using Game.App;
using Game.Configuration.Tables;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Core.Clocks;
using Game.Debug;
using Game.Economy.Wallets;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Economy.Lives;

/// <summary>
/// The lives that playing costs. Their number is in the wallet; they come back one at a time while it is below the most,
/// also while the game is closed.
/// </summary>
[DebuggableClass("Lives Service")]
public sealed partial class LivesService : BootstrapServiceBase<LivesService>
{
    /// <summary>How far into debt a clock that was set back can lead.</summary>
    private const int MinLives = -500;
    private const float CheckInterval = 1;

    [Field] private LivesToPlayEntityObserver livesToPlayEntityObserver;
    [Field] private LifeWalletProductVariable lifeWalletProductVariable;
    [Field] private InfiniteLivesWalletProductVariable infiniteLivesWalletProductVariable;
    [Field] private RefillLivesConsumableImplementation refillLivesConsumableImplementation;
    [Field] private LivesServiceDataVariable livesData;
    [Field] private PlayerData playerData;
    [Field] private LoadOperation loadPlayerDataOperation;
    [Field] private LoadOperation loadStartingWalletOperation;
    /// <summary>The name of its template, which is read when it is first needed.</summary>
    [Field] private string outOfLivesPopup = "";
    /// <summary>The way at whose end a player without lives is offered some.</summary>
    [Field] private SceneLoaderTransition sceneLoaderTransition;
    [Field] private StringVariable InfiniteLivesIAPTransaction;

    /// <summary>Raised with the number before, the number now, and their difference.</summary>
    public event Action<int, int, int> OnAmountOfLivesChangedEvent;
    public event Action OnLivesFullEvent;
    public event Action OnLivesDepletedEvent;
    /// <summary>Raised when time has brought lives back.</summary>
    public event Action OnLivesRefilledEvent;
    public event Action<LivesSystemTimeBasedModifier> OnModifierAddedEvent;
    public event Action<LivesSystemTimeBasedModifier> OnModifierDeletedEvent;

    /// <summary>-1 until there is a wallet.</summary>
    public long LivesAmount => lifeWalletProductVariable.Value;
    public int MaxLives => Math.Max(0, Settings?.MaxLives ?? 0);
    public float RechargeIntervalSeconds => Settings?.RechargeIntervalSeconds ?? 0;
    public bool IsFull => LivesAmount >= MaxLives;
    public bool CanSpendLife => AreLevelsFree || LivesAmount > 0;
    public bool HasInfiniteLivesModifier => InfiniteLives != null;
    public DateTime CurrentUtcNow => TimeService.Instance.GetCurrentTime().UtcNow;
    public RefillLivesConsumableImplementation RefillLivesConsumableImplementation => refillLivesConsumableImplementation;

    public TimeSpan TimeForNextLife => ((livesData.LastLifeChangeDateTime ?? CurrentUtcNow).AddSeconds(RechargeIntervalSeconds) - CurrentUtcNow).Duration();
    public double TimeForFullRefillSeconds => IsFull ? 0 : TimeForNextLife.TotalSeconds + RechargeIntervalSeconds * (MaxLives - LivesAmount - 1);

    /// <summary>The transaction that sells hours of infinite lives in the store.</summary>
    public string InfiniteLivesIAPTransactionID => InfiniteLivesIAPTransaction.Value;
    /// <summary>The minutes that it gives.</summary>
    public float InfiniteLives6HoursIAPTime =>
        EconomyWrapper.GetTransactionProductAmount(infiniteLivesWalletProductVariable.ProductId, InfiniteLivesIAPTransactionID);

    /// <summary>Broken tables that know no lives keep nobody from playing.</summary>
    private bool AreLevelsFree => HasInfiniteLivesModifier || lifeWalletProductVariable.Product == null || MaxLives == 0;
    private LivesToPlayEntity Settings => livesToPlayEntityObserver.Entity;
    private LivesSystemTimeBasedModifier InfiniteLives => livesData.ActiveModifiers.FirstOrDefault(static modifier => modifier.IsActive);

    public override void Initialize()
    {
        DebugMenu.RegisterDebuggableObject(this);
        refillLivesConsumableImplementation.Initialize();
        CoroutineSurrogate.StartCoroutine(CheckForLivesRefillingEnumerator());
        sceneLoaderTransition.OnSceneTransitionCompleted += OfferLivesOnArrival;
        Life.AtEnd(() => sceneLoaderTransition.OnSceneTransitionCompleted -= OfferLivesOnArrival);
    }

    public bool SubtractLife() => SubtractLives(1, allowBellowZero: false, forceResetTimer: false);

    /// <summary>Takes lives, unless they are infinite, and answers whether that could be paid. Who has none is offered some.</summary>
    public bool SubtractLives(int amount, bool allowBellowZero, bool forceResetTimer)
    {
        if (AreLevelsFree) return true;
        int previous = (int)LivesAmount;
        if (previous <= (allowBellowZero ? MinLives : 0))
        {
            if (!allowBellowZero) TryOpenOutOfLivesPopup();
            return false;
        }

        bool wasFull = IsFull;
        if (!lifeWalletProductVariable.Debit(Math.Min(amount, previous - MinLives))) return false;
        if (forceResetTimer || wasFull) RestartTimer();
        TellOfChangeFrom(previous);
        if (previous > 0 && LivesAmount <= 0) OnLivesDepletedEvent?.Invoke();
        return true;
    }

    public bool AddLife(TransactionContext context) => AddLives(1, context, resetTimer: false);

    /// <summary>Gives lives up to the most, and answers whether there was room for any.</summary>
    public bool AddLives(int amount, TransactionContext context, bool resetTimer)
    {
        int previous = (int)LivesAmount;
        if (IsFull || !lifeWalletProductVariable.Credit(Math.Min(amount, MaxLives - previous), context)) return false;
        if (resetTimer) RestartTimer();
        TellOfChangeFrom(previous);
        if (IsFull) OnLivesFullEvent?.Invoke();
        return true;
    }

    public void RefillLives() => RefillLives(TransactionsContextKeys.REFILL_LIVES);
    public void RefillLives(TransactionContext context) => AddLives(MaxLives - (int)Math.Min(0, LivesAmount), context, resetTimer: true);

    /// <summary>Lets levels cost nothing for a while, after the time that may be left of that.</summary>
    public void AddInfiniteLives(int minutes) => AddModifier(new InfiniteLivesModifier(minutes * 60f, CurrentUtcNow, CombineOperation.Add));

    public bool AddModifier(InfiniteLivesModifier modifier)
    {
        EndModifiers(); // what has run out unnoticed must not eat the new time
        if (!TimeService.Instance.IsReliable) modifier.BeganAt = Clock.Seconds;
        if (!livesData.AddModifier(modifier)) return false;
        playerData.Save();
        OnModifierAddedEvent?.Invoke(modifier);
        return true;
    }

    public void DepleteAllModifiers() => RemoveModifiers(static _ => true);

    public void TryOpenOutOfLivesPopup()
    {
        if (!CanSpendLife) OpenOutOfLivesPopup(TransactionsContextKeys.OUT_OF_LIVES_POP_UP);
    }

    /// <param name="context">The occasion told of a refill that is bought there.</param>
    public void OpenOutOfLivesPopup(TransactionContext context) =>
        Popup.Open(Templates.Get(outOfLivesPopup).GetComponent<OutOfLivesPopup>(), popup => popup.RefillLivesTransactionContext = context);

    private IEnumerator CheckForLivesRefillingEnumerator()
    {
        yield return loadPlayerDataOperation.WaitForCompletionEnumerator();
        yield return loadStartingWalletOperation.WaitForCompletionEnumerator();
        if (livesData.LastLifeChangeDateTime == null || WalletServiceProvider.Implementation is LocalWallet { IsNew: true }) RefillLives();

        Action update = UpdateLivesData;
        WaitSeconds interval = new(CheckInterval);
        while (true)
        {
            Guard.Call(update);
            yield return interval;
        }
    }

    private void UpdateLivesData()
    {
        EndModifiers();
        if (IsFull || MaxLives == 0 || livesData.LastLifeChangeDateTime is not { } since) return;

        // Time that runs backwards takes lives, as time that runs forwards gives them. Lives that are full stay so.
        float waited = (float)(CurrentUtcNow - since).TotalSeconds;
        if (Math.Abs(waited) < RechargeIntervalSeconds) return;
        int change = (int)Math.Clamp(MathF.Round(waited / RechargeIntervalSeconds, MidpointRounding.ToEven), MinLives, MaxLives - MinLives);
        if (change < 0) SubtractLives(-change, allowBellowZero: true, forceResetTimer: true);
        else if (AddLives(change, TransactionsContextKeys.REFILL_LIVES, resetTimer: true)) OnLivesRefilledEvent?.Invoke();
    }

    /// <summary>Only a reliable time ends them for good. Until then, one that seems over does not count, but stays.</summary>
    private void EndModifiers()
    {
        if (!TimeService.Instance.IsReliable) return;
        foreach (LivesSystemTimeBasedModifier modifier in livesData.ActiveModifiers)
        {
            if (modifier.BeganAt == null) continue;
            modifier.SetStart();
            playerData.Save();
        }
        RemoveModifiers(static modifier => !modifier.IsActive);
        while (livesData.ActiveModifiers is [{ } running, { } added, ..]) // which came while the first seemed over
        {
            running.Combine(added);
            livesData.RemoveModifierAt(1);
            playerData.Save();
        }
    }

    private void RemoveModifiers(Predicate<LivesSystemTimeBasedModifier> isOver)
    {
        for (int i = livesData.ActiveModifiers.Count - 1; i >= 0; i--)
        {
            LivesSystemTimeBasedModifier modifier = livesData.ActiveModifiers[i];
            if (!isOver(modifier)) continue;
            livesData.RemoveModifierAt(i);
            playerData.Save();
            OnModifierDeletedEvent?.Invoke(modifier);
        }
    }

    private void RestartTimer()
    {
        livesData.SetLastLifeChangeTime(TimeService.Instance.GetCurrentTime());
        playerData.Save();
    }

    private void TellOfChangeFrom(int previous) => OnAmountOfLivesChangedEvent?.Invoke(previous, (int)LivesAmount, (int)LivesAmount - previous);

    private void OfferLivesOnArrival() => CoroutineSurrogate.StartCoroutine(OfferLivesOnNewScreen());

    private IEnumerator OfferLivesOnNewScreen()
    {
        while (StateMachine.Instance.FocusedState == null) yield return null; // a screen closes all that was open before it
        TryOpenOutOfLivesPopup();
    }
}
