namespace Game.Configuration;

/// <summary>Names one of the social network's apps by its place in the list of app ids.</summary>
[Fields]
public sealed class FacebookAppReference
{
    [Field] private int appIndex;

    public int AppIndex => appIndex;
}
