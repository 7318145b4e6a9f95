/*
 * Runs two game sessions one after the other on the same folder, to show what the news and the
 * rating prompt remember. The first session reads the news and is refused the prompt; the second
 * finds nothing unread, gets the prompt once and is then refused again. The first must be disposed
 * before the second starts, hence its own using block.
 */
using Engine.Content;
using Game.Menus;
using Game.Menus.NativeServices;
using Xunit;
using static Game.Tests.Menus.MenuPlay;

namespace Game.Tests.Menus;

public sealed class ServicesLibraryTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("one-old-cue-");

    [Fact]
    public void NewsAreReadOnceAndThePromptKeepsToItsLimits()
    {
        using (PlayedGame first = StartWithTestView(unread: 2))
        {
            Assert.False(GameNewsfeed.Instance.AreThereShowableUrgents());
            first.Frame(seconds: 301);
            Assert.True(GameNewsfeed.Instance.AreThereShowableUrgents());
            first.Press("RateIt");
            Assert.Null(PlayedGame.Find("RateSheet")); // not in the first session

            first.Press("Newsfeed");
            first.PlayUntil(static () => GameNewsfeed.Instance.IsShowingNewsfeed);
            first.TakePicture("news");
            first.Press("NewsSheet/Close");
            // Both services must have written a file before the session ends, or the second would
            // have nothing to remember.
            first.PlayUntil(static () => !GameNewsfeed.Instance.IsShowingNewsfeed && IsRemembered("News") && IsRemembered("Rating"));
        }

        using PlayedGame second = StartWithTestView(unread: 0);
        second.Press("RateIt");
        Assert.Null(PlayedGame.Find("RateSheet")); // not so early in a session
        // The same press was refused just before, so only the 101 seconds can make the difference.
        second.Frame(seconds: 101);
        second.Press("RateIt");
        second.PlayUntil(static () => GameRate.Instance.NumPopupsShownInCurrentVersion == 1);
        second.TakePicture("rate-prompt");
        second.Press("RateSheet/Later");
        second.PlayUntil(static () => !GameRate.Instance.IsShowingPopup);
        second.Press("RateIt");
        Assert.Null(PlayedGame.Find("RateSheet")); // once in a version
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Any JSON file in the service's folder counts; its content is not looked at.
    /// </summary>
    private static bool IsRemembered(string standIn) => Directory.GetFiles(Library.Get<Services.StandIns.StandIn>(standIn).Folder, "*.json").Length > 0;

    private PlayedGame StartWithTestView(int unread)
    {
        PlayedGame game = StartOnMap(folder.FullName);
        Library.Get<DeviceServicesBootstrap>("DeviceServicesBootstrap").ToggleTestView();
        // Waiting for the exact count also checks it: the second session only goes on if both news
        // items are known as read.
        game.PlayUntil(() => PlayedGame.TextOf("Counts") == $"{unread} unread / 2 total");
        return game;
    }
}
