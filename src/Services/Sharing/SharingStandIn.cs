/*
 * Answers the game's calls to its sharing plugin by method name. Sharing a message puts its text
 * on the clipboard and shows a toast that says so.
 */
using Engine.Running;
using Game.Core;
using Game.Localization;
using Game.Menus.Sharing;
using Services.StandIns;

namespace Services.Sharing;

/// <summary>Stands in for every app that one can share with: the text goes to the clipboard.</summary>
public sealed class SharingStandIn : StandIn, IPluginObject
{
    protected override bool NeedsNetwork => false;

    private bool IsInstalled => Setting("installed") != "false" && Condition is Condition.Working or Condition.Slow;

    public object Call(string method, params object[] arguments)
    {
        switch (method)
        {
            // An app with an empty name counts as not installed, whatever the setting.
            case "isAppInstalled": return IsInstalled && arguments[0] is not "";
            // The text is the second argument; it passes through WithRealAddress before it is
            // copied.
            case "ShareMessage": Copy(WebsiteStandIn.WithRealAddress((string)arguments[1])); return null;
            default: throw new MissingMethodException(Name, method);
        }
    }

    protected override void Connect() => Plugins.Register(NativeAppShareService.PluginClass, this);

    private static void Copy(string text)
    {
        Application.Clipboard = text;
        StandInToast.Show("share", LocalizationService.GetLocalizedText("stand_in_copied"), LocalizationService.GetLocalizedText("stand_in_copied_text"));
    }
}
