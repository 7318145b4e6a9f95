namespace Game.Variables;

/// <summary>A flag that starts each run at its initial value and then only changes by assignment, which tells nobody.</summary>
public class NonSerializedBoolVariable : BoolVariable
{
    private bool? realtimeValue;

    public override bool Value
    {
        get => realtimeValue ??= InitialValue;
        set => realtimeValue = value;
    }
}
