using System.Runtime.CompilerServices;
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
        // The same fault is raised twice, and the single report below shows that a repeat adds no
        // second line.
        for (int i = 0; i < 2; i++) Guard.Call(Loaded.First<CrashlyticsInit>().ThrowTestException);

        JsonNode report = Assert.Single(Collected.Journal("CrashReports", "reports.jsonl")), keys = report["keys"];
        Assert.Contains("ThrowTestException", (string)report["fault"]);
        Assert.Equal("SagaMapState, MainMenuState, ", (string)keys["Previous State"]);
        Assert.Equal("SagaMapState, MainMenuState, SettingsState, ", (string)keys["Current State"]);
        Assert.Equal("False", (string)keys["InternalBuild"]);
        Assert.Contains("Settings", (string)keys["Last Button Clicked"]);
    }

    [Fact]
    public void AFaultThatNobodyWaitedForIsReportedToo()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.ExpectErrors("Lost");
        FailUnseen();
        // A task's unobserved exception is raised by its finalizer, so collection must come first
        // and the finalizers must have run before the file is read.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Assert.Contains(nameof(FailUnseen), (string)Assert.Single(Collected.Journal("CrashReports", "reports.jsonl"))["fault"]);
        Assert.Contains(game.Errors, static error => error.StartsWith("UnhandledError in sender"));
    }

    /// <summary>Leaves a task behind that has failed and that nothing refers to.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void FailUnseen()
    {
        // Polling leaves the exception unobserved, whereas Wait or Result would observe it and
        // nothing would be raised.
        Task lost = Task.Run(static () => throw new InvalidOperationException("Lost"));
        while (!lost.IsCompleted) Thread.Yield();
    }
}
