using Game.Analytics.Attribution;

namespace Game.Analytics.Events;

/// <summary>Tells where the player came from, as soon as both an attribution and a new session have come since it last did.</summary>
public sealed class UaTrackerImplementation : DataAsset
{
    private bool sessionStarted;
    private AttributionData attributionData;

    public void OnAttributionDataAvailable(AttributionData data)
    {
        attributionData = data;
        TryQueueEvent();
    }

    public void OnNewSession()
    {
        sessionStarted = true;
        TryQueueEvent();
    }

    private void TryQueueEvent()
    {
        if (!sessionStarted || attributionData is not { } data) return;
        new TallyonEvent("ua_tracker")
        {
            ["ad_id"] = data.AdId,
            ["network"] = data.Network,
            ["tracker_name"] = data.TrackerName,
            ["tracker_token"] = data.TrackerToken,
        }.WithOptional("ad_group", data.AdGroup).WithOptional("campaign", data.Campaign)
            .WithOptional("click_label", data.ClickLabel).WithOptional("creative", data.Creative).Queue();
        sessionStarted = false;
        attributionData = null;
    }
}
