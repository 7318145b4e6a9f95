using Game.Analytics.Events;
using Game.Core;
using Game.Economy;
using Game.Economy.Consumables;
using Game.Variables;

namespace Game.Promotions;

/// <summary>Turns the game's moments into the events that offers wait for, such as ON_LEVEL_WON_EVENT and then ON_LEVEL_WON_12_EVENT.</summary>
public sealed class PromoEventLayer : SingletonAsset<PromoEventLayer>
{
    [Field] private MatchImplementation matchImplementation;
    [Field] private IntVariable maxUnlockedLevel;
    [Field] private BoolVariable isTutorialComplete;
    [Field] private LongVariable extraShotsPrice;
    [Field] private ConsumableSeller consumableSeller;

    private bool hasMatchStarted;

    public void OnLoadingExit() => Publish("SESSION_STARTED");

    /// <summary>Counts once for each visit to a table, and not before the tutorial is done.</summary>
    public void OnMatchStart()
    {
        if (hasMatchStarted) return;
        hasMatchStarted = true;
        maxUnlockedLevel.OnValueChanged += OnLevelValueChanged;
        isTutorialComplete.OnValueChanged -= OnTutorialValueChanged;
        if (isTutorialComplete.Value) Publish("LEVEL_STARTED", matchImplementation.Level);
        else isTutorialComplete.OnValueChanged += OnTutorialValueChanged;
    }

    /// <summary>Comes after the match's outcome has been noted.</summary>
    public void OnMatchEnd()
    {
        string moment = matchImplementation.Outcome switch
        {
            "clear_level" => "LEVEL_WON",
            "out_of_shots" => "LEVEL_LOST",
            "dismiss" => "LEVEL_DISMISSED",
            "user_restart" => "LEVEL_RESTART",
            _ => null,
        };
        if (moment != null) Publish(moment, matchImplementation.Level);
    }

    public void OnGameplayExit()
    {
        if (!hasMatchStarted) return;
        hasMatchStarted = false;
        maxUnlockedLevel.OnValueChanged -= OnLevelValueChanged;
        Publish("LEVEL_FINISHED", matchImplementation.Level);
    }

    public void OnOutOfShots()
    {
        Publish("OUT_OF_SHOTS");
        if (EconomyWrapper.GetProductAmountInWallet(EconomyWrapper.CoinProduct()) < extraShotsPrice.Value) Publish("OUT_OF_SHOTS_NOT_ENOUGH_COINS_BUY_SHOTS");
    }

    /// <summary>The player has tried to buy a helper for coins, in vain.</summary>
    public void OnNotEnoughCoins(string productId)
    {
        string wanted = productId switch
        {
            "cons:Shots" => "SHOTS",
            "cons:Reposition" => "REPOSITION",
            "cons:Undo" => "REDO",
            "cons:life_refill" => "INFINITE_LIVES",
            "cons:AimBoost" => "AIM_BOOST",
            _ => null,
        };
        if (wanted != null) Publish($"NOT_ENOUGH_COINS_BUY_{wanted}");
    }

    /// <summary>For content to call, with a name as it is to be published.</summary>
    public void PublishEvent(string eventName) => PromoManager.Publish(eventName);

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        consumableSeller.OnNotEnoughCoins += OnNotEnoughCoins;
    }

    private static void Publish(string moment) => PromoManager.Publish($"ON_{moment}_EVENT");

    private static void Publish(string moment, int level)
    {
        Publish(moment);
        Publish($"{moment}_{level}");
    }

    /// <summary>Unlike all other events, this one counts levels from 0.</summary>
    private static void OnLevelValueChanged(int level) => Publish("PLAYER_LEVEL_UP", level);

    private void OnTutorialValueChanged(bool isComplete)
    {
        isTutorialComplete.OnValueChanged -= OnTutorialValueChanged;
        Publish("TUTORIAL_FINISHED");
    }
}
