using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>The player reached a step of the tutorial.</summary>
public sealed class FTUEImplementation : DataAsset
{
    public void QueueWithStep(FTUEStep step) => new TallyonEvent("ftue") { ["step"] = step.Name }.Queue();
}

/// <summary>The player did something on the map.</summary>
public sealed class MainMenuInteractionImplementation : DataAsset
{
    public void QueueWithStep(MainMenuInteractionStep step) => new TallyonEvent("main_menu_interaction") { ["step"] = step.Name }.Queue();
}

/// <summary>The player touched something at the table.</summary>
public sealed class TableInteractionImplementation : DataAsset
{
    [Field] private StringVariable matchId;

    public void QueueWithStep(TableInteractionStep step) =>
        new TallyonEvent("table_interaction") { ["match_id"] = matchId.Value, ["step"] = step.Name }.Queue();
}

/// <summary>The player saw the ways to tell a friend, or took one.</summary>
public sealed class ShareLinksImplementation : DataAsset
{
    private string action = "";
    private string provider;

    public void SetAction(string newAction) => action = newAction;
    public void SetProvider(string newProvider) => provider = newProvider;

    public void Queue() => new TallyonEvent("share_links") { ["action"] = action }.WithOptional("provider", provider).Queue();
}
