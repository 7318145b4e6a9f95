using Engine.Interface;
using Game.Localization;

namespace Game.Menus.Settings;

/// <summary>Says in the player's words which version this is.</summary>
public sealed class ProgramVersionLabel : Behaviour
{
    protected override void Begin() => LocalizationKeys.SETTINGS_VERSION.Setup(GetComponent<Label>(), static () => Application.Version);
}
