/*
 * Opens the privacy policy page, or does nothing while there is no CompanyInfoManager.
 */
using Game.Variables.Commands;

namespace Game.Menus.NativeServices;

public sealed class OpenPrivacyPolicyCommand : Command
{
    public override void Execute()
    {
        if (CompanyInfoManager.IsThere()) CompanyInfoManager.Instance.DisplayPrivacyPolicy();
    }
}
