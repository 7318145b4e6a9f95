using System.Text.Json.Nodes;
using Engine.Objects;
using Engine.Running;
using Game.Reporting;
using Game.States;
using Xunit;

namespace Game.Tests.Analytics;

public class CrashReportTests
{
    [Fact]
    public void AReportTellsTheFaultTheOpenScreensAndTheLastButton()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.ExpectErrors("Test exception");
        game.Press("Settings");
        game.PlayUntil(static () => StateIdentifiers.SettingsState.IsOpen);
        game.Frame();
        for (int i = 0; i < 2; i++) Guard.Call(Loaded.First<CrashlyticsInit>().ThrowTestException);

        JsonNode report = Assert.Single(Collected.Journal("CrashReports", "reports.jsonl")), keys = report["keys"];
        Assert.Contains("ThrowTestException", (string)report["fault"]);
        Assert.Equal("SagaMapState, MainMenuState, ", (string)keys["Previous State"]);
        Assert.Equal("SagaMapState, MainMenuState, SettingsState, ", (string)keys["Current State"]);
        Assert.Equal("False", (string)keys["InternalBuild"]);
        Assert.Contains("Settings", (string)keys["Last Button Clicked"]);
    }
}
