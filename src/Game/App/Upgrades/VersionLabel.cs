using Engine.Interface;
using Game.Configuration;

namespace Game.App.Upgrades;

/// <summary>Says which version of the program and its content runs.</summary>
public sealed class VersionLabel : Behaviour
{
    [Field] private EnvironmentVariable environmentVariable;

    protected override void Begin()
    {
        EnvironmentSettings settings = environmentVariable.Settings;
        GetComponent<Label>().Text =
            $"({Application.Version}) - (player:{settings.PlayerBuildNumber}) - (content:{settings.ContentBuildNumber})  - ({environmentVariable.Value})";
    }
}
