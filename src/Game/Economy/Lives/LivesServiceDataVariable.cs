using Game.Core.Clocks;
using Game.Variables;

namespace Game.Economy.Lives;

/// <summary>What is saved of the lives besides their number, which is in the wallet.</summary>
public sealed class LivesServiceDataVariable : BaseVariable, IFieldListener
{
    [Field] private Stamp lastLifeChangeDateTimeInfo;
    // Saved games name no types, so each kind of modifier has a list of its own. There is only one kind.
    [Field] private List<InfiniteLivesModifier> activeModifiers = [];

    /// <summary>When the wait for the next life began; never, for a new player.</summary>
    public DateTime? LastLifeChangeDateTime => lastLifeChangeDateTimeInfo?.UtcNow;
    /// <summary>The oldest first.</summary>
    public IReadOnlyList<LivesSystemTimeBasedModifier> ActiveModifiers => activeModifiers;

    /// <summary>When the last modifier that still runs ends; the zero date without any.</summary>
    public DateTime EndOfModifiers =>
        activeModifiers.Where(static modifier => modifier.IsActive).Select(static modifier => modifier.End).DefaultIfEmpty().Max();

    public void SetLastLifeChangeTime(DateTimeInfo time) => lastLifeChangeDateTimeInfo = new() { UtcNow = time.UtcNow, DateType = time.DateType };

    /// <summary>Appends a modifier, or combines it with the one of its type that runs. False if it was ignored.</summary>
    public bool AddModifier(InfiniteLivesModifier modifier)
    {
        if (activeModifiers.Find(active => active.IsActive && active.Modifier == modifier.Modifier) is { } running) return running.Combine(modifier);
        activeModifiers.Add(modifier);
        return true;
    }

    public void RemoveModifierAt(int index) => activeModifiers.RemoveAt(index);

    public override void ResetVariable() => (lastLifeChangeDateTimeInfo, activeModifiers) = (null, []);

    void IFieldListener.AfterFieldsRead() => (activeModifiers ??= []).RemoveAll(static modifier => modifier == null);

    [Fields]
    private sealed class Stamp
    {
        [Field] public DateTime UtcNow;
        [Field] public ServerInformation DateType;
    }
}
