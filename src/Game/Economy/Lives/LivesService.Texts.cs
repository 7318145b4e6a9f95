using System.Globalization;
using Game.Economy.Events;
using Game.Localization;
using Game.Variables;

namespace Game.Economy.Lives;

// The lives in words.
public sealed partial class LivesService
{
    public string DisplayTimeToNextLife =>
        IsFull ? LocalizationKeys.CONSUMABLES_FULL.Localize() : TimeForNextLife.ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Empty while lives are not infinite.</summary>
    public string DisplayInfiniteLivesRemainingTime => InfiniteLives?.RemainingDuration switch
    {
        null => "",
        { TotalHours: >= 1 } left => $"{(int)left.TotalHours:D2}:{left.Minutes:D2}:{left.Seconds:D2}",
        { Minutes: > 0 } left => $"{left.Minutes:D2}:{left.Seconds:D2}",
        { } left => $"{Math.Max(0, left.Seconds):D2}s",
    };

    public string DisplayInfinityLivesIapHours => $"{TimeSpan.FromMinutes(InfiniteLives6HoursIAPTime):%h}h";

    /// <summary>Such as "30m" or "1.5h".</summary>
    public static string GetInfiniteLivesDurationText(long minutes) => minutes >= 60 ? $"{minutes / 60.0}h" : $"{minutes}m";

    /// <summary>How long the infinite lives of a bundle last; null if there is no such bundle.</summary>
    public string GetInfiniteLivesDurationText(string bundleId) =>
        EconomyWrapper.GetBundle(bundleId) is { } bundle ? GetInfiniteLivesDurationText(bundle.GetAmount(infiniteLivesWalletProductVariable.Product)) : null;

    /// <summary>The lives as analytics tell them.</summary>
    public string GetLivesDisplayValueForBI()
    {
        if (loadStartingWalletOperation.IsReady) UpdateLivesData();
        return HasInfiniteLivesModifier ? ProductsObtainedImplementation.InfiniteLivesAmount : LivesAmount.ToString(CultureInfo.InvariantCulture);
    }

    public override string ToString() => string.Join('\n',
    [
        $"Lives: {LivesAmount}",
        $"Next Refill: {DisplayTimeToNextLife}",
        $"Last Refill: {livesData.LastLifeChangeDateTime ?? CurrentUtcNow:T}",
        .. livesData.ActiveModifiers.Select(static modifier => $"{modifier.GetType().Name} -> {modifier.RemainingDuration}"),
    ]);
}

/// <summary>The lives as analytics tell them, fresh at every reading.</summary>
public sealed class LivesWalletValueStringValue : StringVariable
{
    public override string Value => LivesService.Instance.GetLivesDisplayValueForBI();
}
