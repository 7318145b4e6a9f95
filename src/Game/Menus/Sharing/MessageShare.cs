/*
 * Sends a text to another app, either one the caller supplies or a default that can differ by
 * platform, and passes it on only if that app is installed.
 */
namespace Game.Menus.Sharing;

/// <summary>An app that takes a message.</summary>
public sealed class MessageShare : NativeAppShareBase
{
    [Field] private string defaultMessage = "";
    [Field] private PerPlatformMessageData[] perPlatformMessageOverrides = [];

    /// <summary>
    /// The first override for the running platform wins; without such an entry the default text
    /// goes out.
    /// </summary>
    public void ShareDefaultMessage() => ShareMessage(PerPlatform.Find(perPlatformMessageOverrides)?.TargetMessage ?? defaultMessage);

    public void ShareMessage(string targetMessage)
    {
        if (string.IsNullOrEmpty(targetMessage)) Log.Error("Trying to share an empty of null message");
        if (MayShare()) NativeAppShareService.ShareMessage(this, targetMessage);
    }
}

[Fields]
public sealed class PerPlatformMessageData : PerPlatform
{
    [Field] private string targetMessage = "";

    public string TargetMessage => targetMessage;
}
