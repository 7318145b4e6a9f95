using Game.Core;

namespace Game.Reporting;

/// <summary>What catches faults and reports them. The game only gives it keys to add to its reports.</summary>
public interface ICrashReporter
{
    /// <param name="onChecked">Told whether reports can be made, later and on any thread.</param>
    void CheckAndFixDependencies(Action<bool> onChecked);
    void SetCustomKey(string key, string value);
}

/// <summary>The platform's crash reporting. Unless another takes its place, there is none.</summary>
public sealed class CrashReporter : DataAsset, ICrashReporter
{
    public static ICrashReporter Implementation
    {
        get => ServiceProvider<ICrashReporter, CrashReporter>.Implementation;
        set => ServiceProvider<ICrashReporter, CrashReporter>.Implementation = value;
    }

    public void CheckAndFixDependencies(Action<bool> onChecked) => onChecked(false);
    public void SetCustomKey(string key, string value) { }
}
