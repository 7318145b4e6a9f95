/*
 * Follows sessions, matches and stored events through absences, restarts and failing services. The
 * first two tests play one game and sort its reports by timestamp to compare them with the
 * stretches played. The third starts three games in turn on one folder with different conditions
 * of collector and backend, so that each finds what the one before it saved. The collector's reply
 * also flows back into the game, as groups that change its configuration.
 */
using Engine.Content;
using Game.Analytics;
using Game.Analytics.Sessions;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Matches;
using Game.Persistence;
using Game.Tests.Matches;
using Game.Users;
using Game.Variables;
using Services.StandIns;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Analytics;

/// <summary>What the collector learns of a played game, and what the game learns from it.</summary>
public sealed class SessionTests : IDisposable
{
    /// <summary>
    /// Shared by the games of one test and deleted after it, when the using declarations have
    /// already closed them.
    /// </summary>
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sessions-");

    private static StandIn Collector => Library.Get<StandIn>("Collector");

    [Fact]
    public void AShortAbsenceContinuesTheSessionAndAConflictBeginsAnother()
    {
        using PlayedGame game = PlayedGame.OnMap();
        // Exactly 120 seconds still continue the session; the 120.001 seconds further down begin a
        // new one.
        game.StayAway(seconds: 120);
        game.Frame(7.9);
        game.StayAway(seconds: 120.001);
        game.Frame(3);
        Library.Get<VariableBasedTallyonBusinessLayer>("TallyonBusinessLayer").ReportSessionChangeDueToConflictResolution("cloud");
        game.Frame(4);
        // Leaving ends the last stretch, which would otherwise not be reported yet.
        game.StayAway(seconds: 1);

        game.PlayUntil(static () => Collected.Flush("client_init").Count == 3);
        List<Collected> stretches = [.. Collected.Flush("session").OrderBy(static stretch => (long)stretch.Members["timestamp"])];
        // The first stretch includes the way to the map and has no fixed length, so it is left
        // out. The 7.9 seconds are told as 7: fractions are cut off, not rounded.
        Assert.Equal(["7", "3", "4"], stretches[1..].Select(static stretch => stretch["session_length"]));
        // Four stretches make three sessions: the first two share one, the long absence begins the
        // second and the conflict the third. The user changes just at the conflict, hence three
        // stretches and one.
        Assert.Equal([2, 1, 1], stretches.CountBy(static stretch => stretch.Session).Select(static session => session.Value));
        Assert.Equal([3, 1], stretches.CountBy(static stretch => stretch.User).Select(static user => user.Value));
        Collected conflict = Assert.Single(Collected.Flush("conflict_resolution_popup"));
        // The conflict is told under the session that it ends but already under the user who takes
        // over.
        Assert.Equal(("cloud", stretches[2].Session, stretches[3].User), (conflict["conflict_user_id"], conflict.Session, conflict.User));
        Assert.Single(Collected.Flush("ua_tracker"));
    }

    [Fact]
    public void EachMatchIsReportedWithItsOwnTurnsOutcomeAndTime()
    {
        string[] told = ["outcome", "attempts", "turns_played", "turns_available", "cue_ball_potted", "missed_balls_to_pot", "star_obtained"];
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [60, 30] }, { "use": "Ball2", "position": [60, -30] }""", turns: 6);
        Shared.CurrentMatchState.Value = MatchState.Quit; // before the first shot: no match at all
        // Time that belongs to no match and must show up in no duration. The abandoned start
        // brings no report, yet the next match is already attempt 2.
        match.Game.Frame(100);

        match.Start("Tested");
        double startedAt = match.Game.Host.Seconds;
        match.Pot(Ball("Ball1"));
        double firstStretch = match.Game.Host.Seconds - startedAt;
        // Being away closes a stretch of the match, reported as "dismiss"; the 20 seconds that
        // follow are reported separately at the restart.
        match.Game.StayAway(seconds: 30);
        match.Game.Frame(20);
        Shared.CurrentMatchState.Value = MatchState.Restarting;

        match.Start("Tested");
        match.Pot(Ball("Ball1"));
        match.Pot(Ball("Ball2"));
        match.Game.PlayUntil(static () => State == MatchState.Won);
        int stars = Library.Get<IntVariable>("TotalStars").Value;

        List<Collected> reports = [.. Collected.Flush("match").OrderBy(static report => (long)report.Members["timestamp"])];
        // With one of two balls potted, the restart reports one missed ball, whereas the dismissal
        // reports none. The win counts its own two turns and not the turn of the match before.
        Assert.Equal(["dismiss 2 1 6 0 0 0", "user_restart 2 1 6 0 1 0", $"clear_level 3 2 6 0 0 {stars}"], reports.Select(report => report.Say(told)));
        // Whole seconds, which may come out up to one above the measured stretch cut to an
        // integer.
        Assert.InRange((int)reports[0].Members["duration"], (int)firstStretch, (int)firstStretch + 1);
        Assert.Equal("20", reports[1]["duration"]);
        Assert.Equal([2, 1], reports.CountBy(static report => report["match_id"]).Select(static id => id.Value));
        Assert.Equal($"{reports[2]["match_id"]} source {stars}",
            Assert.Single(Collected.Flush("star_road_progress")).Say("match_id", "flow_type", "stars_collected"));
    }

    [Fact]
    public void EventsOutlastAnUnpluggedRunAndGroupsOutlastTheCollector()
    {
        using (PlayedGame unplugged = Start(Condition.Offline, backend: Condition.Offline))
        {
            // Lies ready for the moment the collector answers. One name comes twice, one value is
            // a number and one entry has an unknown type; of these five, two properties are kept
            // in the end, LivesToPlay_ConsumableCosts_v1 and MedianPurchase.
            File.WriteAllText(Path.Combine(Collector.Folder, "reply.json"), """
                { "content": [{ "type": "user_property", "name": "LivesToPlay_ConsumableCosts_v1", "value": "groupB" },
                              { "type": "user_property", "name": "LivesToPlay_ConsumableCosts_v1", "value": "groupA", "more": [1, { "a": 0.5 }] },
                              { "type": "user_property", "name": "MedianPurchase", "value": "1.99" },
                              { "type": "user_property", "name": "Age", "value": 7 }, { "type": "riddle" }] }
                """);
            Assert.Empty(Collected.Flush());
            // The configured default, as no group has arrived yet.
            Assert.Equal(1200, SecondsPerLife());
        }
        using (PlayedGame plugged = Start(Condition.Working, backend: Condition.Offline))
        {
            // Two client_init events mean that the one from the unplugged run was kept and sent
            // along. The 900 seconds come from the group in the reply.
            plugged.PlayUntil(static () => Collected.Flush("client_init").Count == 2 && SecondsPerLife() == 900);
            Assert.Equal(2, Collected.Flush("level_set").DistinctBy(static arrived => arrived.Session).Count());
            // Both runs must appear as the same device and the same user.
            Assert.Single(Collected.Flush("client_init").DistinctBy(static arrived => (arrived["device_id"], arrived.User)));
            Library.Get<StandIn>("Backend").Condition = Condition.Working; // the first guest takes the groups along
            plugged.PlayUntil(static () =>
            {
                Library.Get<BoolVariable>("IsOnline").Value = true; // each time another try to log in
                return UserService.User != null;
            });
        }
        using PlayedGame later = Start(Condition.Failing);
        // This collector fails, so the interval can only come from what was stored before.
        Assert.Equal(900, SecondsPerLife());
        Assert.True(Player.IsPayingUser);
        Assert.Null(RuntimeProperties.Instance.GetStringProperty("Age", null));

        // Noted before the user is replaced, to show that the groups stay with the guest and do
        // not pass to the next visitor.
        string guest = UserService.User.UserId;
        UserService.User = new Visitor("another");
        Assert.Null(GroupsOf("another"));
        Assert.Equal(2, GroupsOf(guest).Count);

        static List<Dictionary<string, object>> GroupsOf(string user) =>
            PersistenceService.Get<List<Dictionary<string, object>>>("events", "ServerContentPersistence", userId: user);
        static float SecondsPerLife() => ConfigurationService.Get<LivesToPlay>()["default"].RechargeIntervalSeconds;
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Each call uses the same folder, so a game must be disposed before the next one starts on it.
    /// </summary>
    private PlayedGame Start(Condition collector, Condition backend = Condition.Working)
    {
        PlayedGame game = new(folder.FullName, new() { ["Collector.condition"] = $"{collector}", ["Backend.condition"] = $"{backend}" });
        game.PlayToMap();
        return game;
    }
}
