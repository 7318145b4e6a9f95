using Engine.Interface;
using Game.Configuration;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>Says which version of the program and its content runs.</summary>
public sealed class VersionLabel : Behaviour
{
    [Field] private EnvironmentVariable environmentVariable;
    /// <summary>Known only once the downloaded content has been opened.</summary>
    [Field] private IntVariable contentBuildNumber;

    protected override void Begin() => contentBuildNumber.Follow(this, _ => Show());

    private void Show()
    {
        EnvironmentSettings settings = environmentVariable.Settings;
        GetComponent<Label>().Text =
            $"({Application.Version}) - (player:{settings.PlayerBuildNumber}) - (content:{settings.ContentBuildNumber})  - ({environmentVariable.Value})";
    }
}
