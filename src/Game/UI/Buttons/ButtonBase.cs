using Engine.Interface;
using Game.Audio;

namespace Game.UI.Buttons;

/// <summary>Makes the button beside it click. What derives from it does more on a click and calls the base first.</summary>
public class ButtonBase : Behaviour
{
    private Button button;

    public Button Button => button != null ? button : button = GetComponent<Button>();

    protected override void Initialize() => Button.OnClick.Add(OnButtonClicked);

    protected override void Teardown()
    {
        if (Button != null) Button.OnClick.Remove(OnButtonClicked);
    }

    protected virtual void OnButtonClicked() => AudioEvents.Button.Trigger(1);
}
