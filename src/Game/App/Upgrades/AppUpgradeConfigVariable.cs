using Game.Core.Network;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>Whether this version of the game should give way to a newer one.</summary>
public sealed class AppUpgradeConfigVariable : Variable<AppUpgrade.Config>
{
    public override AppUpgrade.Config InitialValue => base.InitialValue ?? new();
}
