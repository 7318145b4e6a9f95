/*
 * Checks reminders from planning to opening: which are scheduled when the game is paused or ends,
 * at what hour, in which language, and what is reported when one is shown or opened. Pausing fills
 * the device's list, which OnDevice reads afresh each time, and resuming empties it. Time is moved
 * through the host's clock, never waited for. Tests of what came due between sessions start two
 * games on one folder.
 */
using System.Globalization;
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Economy.Lives;
using Game.Localization;
using Game.Notifications;
using Game.Tests.Analytics;
using Game.Variables;
using Services.Reminders;
using Services.StandIns;
using Xunit;
using static Game.Tests.Menus.MenuPlay;

namespace Game.Tests.Notifications;

public sealed class ReminderTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("one-old-cue-");

    private static IReadOnlyList<Reminder> OnDevice => Library.Get<RemindersStandIn>("Reminders").Scheduled;
    private static IEnumerable<StandInToast> Toasts => Loaded.All<StandInToast>().Where(static toast => toast.IsActiveAndEnabled);

    /// <summary>
    /// The hours 22 to 7 span midnight, 1 to 5 do not. The beginning belongs to the quiet time and
    /// the end does not: 22:00 moves to 7:00 of the next day, while 7:00 itself stays.
    /// </summary>
    [Theory]
    [InlineData(22, 7, "1.21:59", "1.21:59")]
    [InlineData(22, 7, "1.22:00", "2.07:00")]
    [InlineData(22, 7, "1.06:59", "1.07:00")]
    [InlineData(22, 7, "1.07:00", "1.07:00")]
    [InlineData(1, 5, "1.03:00", "1.05:00")]
    [InlineData(1, 5, "1.23:00", "1.23:00")]
    public void TheQuietHoursMoveAReminderToTheirEndAndTheNextOneFurther(int begin, int end, string due, string shown)
    {
        using TestRun run = new();
        // The times are compared exactly, so a limit of 1 must leave no random seconds.
        SafeTimeSpanCalculator calculator = new(new(begin, end, MaxAdditionalRandomSecondsForDelayedNotifications: 1));
        Assert.Equal(At(shown), calculator.CalculateSafeTime(At(due)));
        // The calculator remembers what it has moved: a second reminder due at 22:00 lands at
        // 7:30, not again at 7:00. One that needs no moving gets no such distance.
        Assert.Equal(At(shown).AddMinutes(due == shown ? 0 : 30), calculator.CalculateSafeTime(At(due)));

        static DateTime At(string time) => DateTime.UnixEpoch + TimeSpan.Parse(time, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void RemindersWaitInThePlayersLanguageWhileTheGameIsAway()
    {
        using PlayedGame game = PlayedGame.OnMap();
        Task change = LocalizationService.ChangeLanguageAsync("es");
        game.PlayUntil(() => change.IsCompleted);
        // The late hour matters: reminders due soon would fall into the quiet hours, so the range
        // from 7 to 21 below is really tested.
        game.Host.Advance(TimeSpan.FromHours(14).TotalSeconds); // eleven at night

        game.SetPaused(true);
        Assert.Contains(OnDevice, static one => one.Payload == """{"notificationId":"4"}""" && one.Text.Contains("gaviotas"));
        Assert.All(OnDevice, static one => Assert.InRange(one.Due.Hour, 7, 21));
        Assert.Equal(OnDevice.Count, PoolLocalNotifications.Instance.GetTrackingData().LastTriggeredNotifications.Count);

        // A minute is too short for anything to come due, so returning must clear the plan without
        // reporting a reminder as shown.
        game.Host.Advance(60);
        game.SetPaused(false);
        Assert.Empty(OnDevice);
        Assert.Empty(Collected.Flush("game_notifications"));
        Assert.Empty(Library.Get<ScheduledNotificationsData>("ScheduledNotifications").ScheduledNotifications);
    }

    [Fact]
    public void OnlyWhatWaitsForThePlayerIsAnnounced()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.SetPaused(true);
        Assert.Equal("2 4 5 6 7", Ids());
        game.SetPaused(false);

        // The missing lives and the stars add reminders 1 and 3. With two lives missing the
        // earliest is due after two recharge intervals, when the lives are full.
        LivesService.Instance.SubtractLives(2, allowBellowZero: false, forceResetTimer: false);
        Library.Get<IntVariable>("TotalStars").Value = 50;
        game.SetPaused(true);
        Assert.Equal("1 2 3 4 5 6 7", Ids());
        Assert.Equal(2 * LivesService.Instance.RechargeIntervalSeconds, (OnDevice.Min(static one => one.Due) - game.Host.UtcNow).TotalSeconds, tolerance: 2);

        // The payload ends with the number, a quote and a brace, so the third character from the
        // end is the number. This works for single digits only.
        static string Ids() => string.Join(' ', OnDevice.Select(static one => one.Payload[^3]).Order());
    }

    [Fact]
    public void WhatCameDueIsShownAndReportedOnceAndSoIsEachOpening()
    {
        // This short session only leaves its reminders in the folder for the next one.
        StartOnMap(folder.FullName).Dispose();

        using PlayedGame game = new(folder.FullName);
        // The start is moved before the game plays, so it finds five days gone: the reminders for
        // days 2 and 4 are due, the one for day 7 is not.
        game.Host.StartedAt += TimeSpan.FromDays(5);
        game.PlayToMap();
        Assert.Equal(["dailyBonus", "retentionDay2", "retentionDay4"], Collected.Flush("game_notifications").Select(static one => one["notification_id"]));

        OpenLatest("We kept your chair", "retentionDay4");

        // Old toasts must be gone first, or OpenLatest could take one of them for the new one.
        game.PlayUntil(static () => !Toasts.Any());
        game.SetPaused(true);
        game.Host.Advance(TimeSpan.FromDays(3).TotalSeconds);
        game.SetPaused(false);
        OpenLatest("gulls", "retentionDay4", "retentionDay2");

        // The openings reported before are still in the list, so opened names all of them, oldest
        // first: the second call expects both.
        void OpenLatest(string words, params string[] opened)
        {
            game.PlayUntil(static () => Toasts.Any());
            game.Play(0.5);
            // The new name gives the toast a path by which its text and card can be found.
            Toasts.First().SceneObject.Name = "Latest";
            Assert.Contains(words, PlayedGame.TextOf("Latest/Text"));
            game.TakePicture("reminder");
            game.Press("Latest/Card");
            game.PlayUntil(() => Collected.Flush("init").Select(static one => one["notification_id"]).OfType<string>().SequenceEqual(opened));
        }
    }

    [Fact]
    public void AnotherSourceAddsItsRemindersWithTheirOwnData()
    {
        using PlayedGame game = PlayedGame.OnMap();
        PoolLocalNotifications.Instance.RegisterSchedulingDelegate(new Samples());
        game.SetPaused(true);
        Assert.Equal(4, OnDevice.Count(static one => one.Title.StartsWith("testTitle")));
        // The source's own data stays in the payload, and the number is added behind it.
        Assert.EndsWith("""_val_3"],"notificationId":"0"}""", OnDevice.Single(static one => one.Text == "testText_0").Payload);
    }

    [Fact]
    public void APlayerWhoAllowsNoRemindersGetsNone()
    {
        using PlayedGame game = StartOnMap(null, new() { ["Reminders.allowed"] = "false" });
        game.SetPaused(true);
        Assert.Empty(OnDevice);
        Assert.Equal(NotificationType.None, NotificationsService.Instance.Options.GetEnabledNotifications());
    }

    [Fact]
    public void TheSessionNamesTheReminderThatThePlayerCameBy()
    {
        StartOnMap(folder.FullName).Dispose();

        using PlayedGame game = new(folder.FullName);
        // The reminder arrives before the map is loaded, and the session's first report must still
        // name it: number 6 is reported as retentionDay7.
        NotificationsService.Instance.OnReceivedLocalNotification("""{"notificationId":"6"}""");
        game.PlayToMap();
        game.PlayUntil(static () => Collected.Flush("init").Exists(static one => one["notification_id"] == "retentionDay7"));
    }

    public void Dispose() => folder.Delete(recursive: true);

    private sealed class Samples : LocalNotificationsSchedulingDelegate
    {
        public IReadOnlyList<Notification> GetNotificationsSchedule() => PoolLocalNotifications.CreateTestNotifications();
    }
}
