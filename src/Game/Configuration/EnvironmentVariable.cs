/*
 * Picks the settings asset of the selected environment and gives it the build numbers before
 * handing it out.
 */
using Game.Variables;

namespace Game.Configuration;

public enum Environments { Development, Test, Staging, Production }

/// <summary>Says against which servers the game runs.</summary>
public sealed class EnvironmentVariable : DataAsset
{
    [Field] private Environments value;
    [Field] private IntVariable playerBuildNumber;
    [Field] private IntVariable contentBuildNumber;
    /// <summary>
    /// Must stand in the order of Environments, whose value is the index: Staging is 2, the third
    /// entry.
    /// </summary>
    [Field(Least = 4)] private EnvironmentSettings[] settings;

    public Environments Value
    {
        get => value;
        set => this.value = value;
    }

    /// <summary>The settings of the selected environment.</summary>
    public EnvironmentSettings Settings
    {
        get
        {
            EnvironmentSettings selected = settings[(int)value];
            // The settings read both numbers when they fill in address placeholders, so these have
            // to be there first.
            selected.SetBuildNumbers(playerBuildNumber, contentBuildNumber);
            return selected;
        }
    }
}
