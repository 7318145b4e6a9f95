/*
 * Checks that EnvironmentVariable gives the settings of the environment chosen by its value, with
 * addresses filled in and keys taken from the host's settings. The test switches from Development
 * to Test and reads the same variable again.
 */
using Engine.Content;
using Engine.Tests;
using Game.Configuration;
using Xunit;

namespace Game.Tests.Configuration;

public class EnvironmentTests
{
    [Fact]
    public void TheSelectedEnvironmentGivesItsAddressesAndKeys()
    {
        using TestRun game = new(("assets/environments.json", """
            [
              { "type": "IntVariable", "name": "PlayerBuild", "initialValue": 412 },
              { "type": "IntVariable", "name": "ContentBuild", "initialValue": 7 },
              { "type": "EnvironmentSettings", "name": "Development", "vaultraURL": "http://localhost" },
              { "type": "EnvironmentSettings", "name": "Test",
                "kvAddressablesRemoteLoadUrl": "content/[KVPlayerBuildNumber]/[KVContentBuildNumber]/" },
              { "type": "EnvironmentVariable", "name": "Environment", "value": "Development", "settings": ["@Development", "@Test"],
                "playerBuildNumber": "@PlayerBuild", "contentBuildNumber": "@ContentBuild" }
            ]
            """));
        EnvironmentVariable environment = Library.Get<EnvironmentVariable>("Environment");
        // The key is filed under the environment's name, so Development has none and must answer
        // with MissingKey.
        game.Host.Settings["Test.apiKey"] = "teapot";

        Assert.Equal(("http://localhost", EnvironmentSettings.MissingKey), (environment.Settings.Vaultraurl, environment.Settings.APIKey));
        environment.Value = Environments.Test;
        // The placeholders take the values of the two build variables, 412 and 7.
        Assert.Equal(("content/412/7/", "teapot"), (environment.Settings.KVAddressablesRemoteLoadUrl, environment.Settings.APIKey));
        game.Host.Settings["Address.backend"] = "https://elsewhere.example";
        // Test has no vaultraURL of its own, and the setting takes effect although it comes after
        // the environment was chosen.
        Assert.Equal("https://elsewhere.example", environment.Settings.Vaultraurl);
    }
}
