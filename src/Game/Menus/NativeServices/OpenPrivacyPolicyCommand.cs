using Game.Variables.Commands;

namespace Game.Menus.NativeServices;

public sealed class OpenPrivacyPolicyCommand : Command
{
    public override void Execute() => CompanyInfoManager.Instance.DisplayPrivacyPolicy();
}
