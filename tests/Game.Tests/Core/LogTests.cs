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
        for (int i = 0; i <= 1000; i++) Log.Info($"{i}");
        LogInfo[] recent = LogProcessor.RecentMessages;
        Assert.Equal((1000, "1", "1000"), (recent.Length, recent[0].Message, recent[^1].Message));
    }
}
