using Engine.Interface;
using Game.Audio;
using Game.Economy;

namespace Game.Presentation.Popups;

/// <summary>A badge for the clips of a result popup: shows the coin doublers as they were before one was used, then those that are left.</summary>
public sealed class CoinDoublerUI : Behaviour
{
    [Field] private Label amountLabel;
    [Field] private WalletProductVariable coinDoublerConsumables;
    [Field] private AudioEvent coinDoublerAudioEvent;

    protected override void Initialize()
    {
        SceneObject.SetActive(false);
        amountLabel.Text = $"{coinDoublerConsumables.Value + 1}";
    }

    public void StartEnterAnimation()
    {
        if (!SceneObject.IsActiveInHierarchy) coinDoublerAudioEvent.Trigger(1);
        SceneObject.SetActive(true);
    }

    public void OnCoinDoublerEnd() => amountLabel.Text = $"{coinDoublerConsumables.Value}";
}
