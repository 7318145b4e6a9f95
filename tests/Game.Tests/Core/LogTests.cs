/*
 * Tests what the log keeps, what it passes to the host and how it names the origin of a message.
 * Listeners that log or throw are added on purpose, as they must neither loop nor disturb the kept
 * messages.
 */
using Engine.Running;
using Engine.Tests;
using Game.Core.Logging;
using Xunit;

namespace Game.Tests.Core;

public class LogTests
{
    [Fact]
    public void TheNewestThousandLinesAreKeptWhateverListenersDo()
    {
        using TestRun game = new();
        Log.Written += static entry => Log.Warning("heard " + entry.Message);
        Log.Written += static _ => throw new InvalidOperationException();
        // Writes 1001 lines, one more than is kept, so "0" drops out. The warnings of the listener
        // above don't take up places among the recent messages.
        for (int i = 0; i <= 1000; i++) Log.Info($"{i}");
        LogInfo[] recent = LogProcessor.RecentMessages;
        Assert.Equal((1000, "1", "1000"), (recent.Length, recent[0].Message, recent[^1].Message));
    }

    [Fact]
    public void WhatAReleaseMustTellPassesEveryLevelWithItsPlace()
    {
        using TestRun game = new();
        Log.Least = LogLevel.Error;
        LogProcessor.AddLogListener(new Chatterbox(), false);
        Log.Info("dropped");
        Log.LogRelease("told");
        // From here a message no longer reaches the host but is still kept and still told to
        // listeners. So the host gets "heard 1 of 2" without "1 of 2".
        LogProcessor.ForwardMessages = false;
        LogProcessor.Log("Map", null, LogLevel.Warning, "{0} of {1}", 1, 2);

        Assert.Equal(["told", "heard told", "heard 1 of 2"], game.Host.Logged.Select(static entry => entry.Message).TakeLast(3));
        Assert.Equal(["told", "1 of 2"], LogProcessor.RecentMessages.Select(static info => info.Message).TakeLast(2));
        LogStackFrame place = LogProcessor.RecentMessages[^1].OriginatingSourceLocation;
        Assert.Equal((typeof(LogTests).FullName, nameof(WhatAReleaseMustTellPassesEveryLevelWithItsPlace)), (place.DeclaringType, place.MethodName));
        Assert.StartsWith("LogTests.cs:", place.FormattedFileName);
    }

    [Fact]
    public void AnExceptionTellsWhereItWasThrown()
    {
        using TestRun game = new();
        Guard.Call(static () => int.Parse("x"));
        // The call stack must reach down to the parser that threw, not just to the guard that
        // caught.
        Assert.Contains(LogProcessor.RecentMessages[^1].Callstack, static call => call is { DeclaringType: "System.Int32", MethodName: "Parse", ParameterSig: "String s" });
    }

    private sealed class Chatterbox : ILogListener
    {
        /// <summary>
        /// The full name is needed because plain Log means this method here.
        /// </summary>
        public void Log(LogInfo info) => Engine.Running.Log.Error("heard " + info.Message);
    }
}
