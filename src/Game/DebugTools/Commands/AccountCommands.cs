/*
 * Debug commands that log out of Facebook, send test events and purchases to Adjust, and quit the
 * game with its stored data deleted. Both tracking commands pass through the shared Announce
 * before they look for the manager, so their line is written even when there is no instance and
 * nothing is sent.
 */
using Game.Accounts.Facebook;
using Game.Persistence;
using Game.Reporting;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

public sealed class FBLogout : Command
{
    [Field] private FacebookLoginModule loginModule;

    public override void Execute() => loginModule.Logout();
}

public sealed class AdjustTrackEventCommand : Command
{
    [Field] private string tokenName = "";

    public override void Execute()
    {
        Announce($"### ADJUST track event command - tokenName: {tokenName}");
        if (KRXAdjustManager.Instance is { } manager) manager.TrackEvent(manager.GetEventToken(tokenName));
    }

    /// <summary>As an error, so that it shows in every log.</summary>
    internal static void Announce(string line)
    {
        Console.WriteLine(line);
        Log.Error(line);
    }
}

public sealed class AdjustTrackPurchaseCommand : Command
{
    [Field] private string currencyCode = "";
    [Field] private double localizedPrice;

    public override void Execute()
    {
        AdjustTrackEventCommand.Announce($"### ADJUST track purchase command - currencyCode: {currencyCode} - price: {localizedPrice}");
        KRXAdjustManager.Instance?.TrackPurchase(currencyCode, localizedPrice, hackedPurchase: false);
    }
}

/// <summary>Closes the game and deletes what it has stored: last of all, because closing saves once more.</summary>
public sealed class CleanDataCommand : Command
{
    [Field] private bool cleanCachedData, cleanPersistentData;

    public override void Execute()
    {
        // The handlers have to be attached before Quit is called, and nothing is deleted until
        // Closed is raised. With neither flag set, the command only quits.
        if (cleanCachedData) Application.Closed += PersistenceUtils.CleanCachedData;
        if (cleanPersistentData) Application.Closed += PersistenceUtils.CleanPersistentData;
        Application.Quit();
    }
}
