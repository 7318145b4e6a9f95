using System.Numerics;
using Game.Core.Encryption;
using Game.Variables.History;

namespace Game.Variables;

/// <summary>
/// A variable over a number that never stands plainly in memory. Every assignment makes a new holder,
/// so one that was handed out, say to the undo history, keeps its number.
/// </summary>
public abstract class EncryptedVariable<TEncrypted, TPlain> : Variable<TEncrypted>
    where TEncrypted : EncryptedValue<TPlain>, new()
    where TPlain : struct, IBinaryInteger<TPlain>
{
    /// <summary>The plain number.</summary>
    public new virtual TPlain Value
    {
        get => EncryptedValue.Value;
        set => EncryptedValue = new TEncrypted { Value = value };
    }

    /// <summary>The holder itself.</summary>
    public TEncrypted EncryptedValue
    {
        get => base.Value;
        set => base.Value = value;
    }

    public override IHistoryElement GetHistoryElement() => EncryptedGetHistoryElement();

    protected abstract IHistoryElement EncryptedGetHistoryElement();

    /// <summary>A new holder with the number the variable starts at.</summary>
    protected virtual TEncrypted GetInitialValue() => new() { Value = default };

    protected override void OnAssetEnabled()
    {
        SetInitialValue(GetInitialValue());
        base.OnAssetEnabled();
    }
}

public class EncryptedIntVariable : EncryptedVariable<EncryptedInt, int>
{
    protected override IHistoryElement EncryptedGetHistoryElement() => historyElement ??= new EncryptedIntVariableHistoryElement(this);
}

public class EncryptedLongVariable : EncryptedVariable<EncryptedLong, long>
{
    protected override IHistoryElement EncryptedGetHistoryElement() => historyElement ??= new EncryptedLongVariableHistoryElement(this);
}
