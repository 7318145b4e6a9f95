/*
 * Ties switches and toggle groups to the player's setting variables. A subclass calls Bind in
 * Begin for each setting: it first shows the stored value, then listens for changes. Both forms of
 * Bind end in Change, which sets the variable and saves the player's data.
 */
using Engine.Interface;
using Game.Players;
using Game.UI.Controls;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Controls that show the player's settings, change them, and save each change at once.</summary>
public abstract class SettingsSection : Behaviour
{
    [Field] private PlayerData playerData;

    protected void Bind(BoolVariable setting, KVSwitch control)
    {
        // Set before the handler is added, so that showing the stored value does not itself cause
        // a save.
        control.IsOn = setting.Value;
        control.OnValueChanged += isOn => Change(setting, isOn);
    }

    /// <param name="setting">Holds the number of a choice.</param>
    /// <param name="choices">Toggles of one group, in the order of their numbers.</param>
    protected void Bind(IntVariable setting, params Toggle[] choices)
    {
        foreach ((int number, Toggle choice) in choices.Index())
        {
            // A stored number that matches no position turns no toggle on here.
            if (number == setting.Value) choice.IsOn = true;
            choice.ValueChanged += isOn =>
            {
                // Picking another toggle can report twice, once for the one going off and once for
                // the one going on. Going from 1 to 2, toggle 1 reports off and is ignored; toggle
                // 2 reports on, differs from the stored 1, and is saved.
                if (isOn && number != setting.Value) Change(setting, number);
            };
        }
    }

    private void Change<T>(Variable<T> setting, T value)
    {
        // The variable is set before the save, so that the save follows the new value.
        setting.Value = value;
        playerData.Save();
    }
}

/// <summary>How the player aims and where the power bar is.</summary>
public sealed class SettingsAim : SettingsSection
{
    [Field] private BoolVariable tapToAim;
    [Field] private KVSwitch tapToAimEnabledSwitch;
    [Field] private IntVariable cueSensitivity;
    [Field] private Toggle slowCueSensitivityToggle, normalCueSensitivityToggle, fastCueSensitivityToggle;
    [Field] private IntVariable powerBarLocation;
    [Field] private Toggle leftPowerBarLocationToggle, rightPowerBarLocationToggle;
    [Field] private IntVariable powerBarOrientation;
    [Field] private Toggle horizontalPowerBarOrientationToggle, verticalPowerBarOrientationToggle;

    protected override void Begin()
    {
        Bind(tapToAim, tapToAimEnabledSwitch);
        // The order of arguments is what gets stored: 0 for slow, 1 for normal, 2 for fast.
        // Reordering them would change the meaning of settings already saved.
        Bind(cueSensitivity, slowCueSensitivityToggle, normalCueSensitivityToggle, fastCueSensitivityToggle);
        Bind(powerBarLocation, leftPowerBarLocationToggle, rightPowerBarLocationToggle);
        Bind(powerBarOrientation, horizontalPowerBarOrientationToggle, verticalPowerBarOrientationToggle);
    }
}

public sealed class SettingsAudio : SettingsSection
{
    [Field] private BoolVariable soundFXEnabled, musicEnabled;
    [Field] private KVSwitch soundFXEnabledSwitch, musicEnabledSwitch;

    protected override void Begin()
    {
        Bind(soundFXEnabled, soundFXEnabledSwitch);
        Bind(musicEnabled, musicEnabledSwitch);
    }
}
