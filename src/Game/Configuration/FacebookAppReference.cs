using Game.Core;

namespace Game.Configuration;

/// <summary>Names one of the social network's apps by its place in the list of app ids.</summary>
[Fields]
public sealed class FacebookAppReference
{
    [Field] private int appIndex;

    public string AppID => SocialSdkSettings.Instance.AppIds[appIndex];
}

/// <summary>What the social network knows the game by.</summary>
public sealed class SocialSdkSettings : SingletonAsset<SocialSdkSettings>
{
    [Field(Least = 1)] private string[] appIds = [];

    public IReadOnlyList<string> AppIds => appIds;
}
