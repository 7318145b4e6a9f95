using Game.Persistence;

namespace Game.Variables;

/// <summary>A moment in UTC, or none. Assigning it tells nobody.</summary>
public class DateTimeVariable : Variable<DateTime?>
{
    private const long NoDate = long.MinValue;

    [Field(Saved = false)] private bool useUtcNowIfDefault;
    [Field] private long dateLongValue = NoDate;

    public override DateTime? Value
    {
        get
        {
            if (dateLongValue != NoDate) return DateTime.FromFileTimeUtc(dateLongValue);
            return useUtcNowIfDefault ? Clock.UtcNow : null;
        }
        set => dateLongValue = value is { } date && date != default ? date.ToFileTimeUtc() : NoDate;
    }

    public override void ResetToInitialValue(bool force)
    {
        if (force) dateLongValue = NoDate;
    }

    /// <summary>Without a value, what was saved earlier stays.</summary>
    public override void Save(string key, string domain, PersistenceScope scope, string userId)
    {
        if (Value is { } date) PersistenceService.Set(key + Name, date.ToFileTimeUtc(), domain, scope, userId);
    }

    public override void Load(string key, string domain, PersistenceScope scope, string userId)
    {
        long saved = PersistenceService.Get(key + Name, domain, scope, userId, NoDate);
        if (saved != NoDate) dateLongValue = saved;
    }

    /// <summary>Days, with their fraction, from the value to a later moment. There has to be a value.</summary>
    public double DaysFrom(DateTime target) => (target - Value.Value).TotalDays;
}
