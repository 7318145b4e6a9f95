using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Game.Tests.Matches;
using Xunit;

namespace Game.Tests.Road;

/// <summary>
/// The real program, played by a <see cref="Stowaway"/> and killed again and again. Needs src/Desktop built, xdotool, and a
/// display whose mouse nobody else wants: run it under xvfb-run. How it goes stands in artifacts/kills.txt.
/// </summary>
public sealed partial class KillTests(ITestOutputHelper output) : IDisposable
{
    private const int KillsOnARoad = 60;
    /// <summary>The second after which changes are written, and the time that the writing may take on a busy machine.</summary>
    private const int MostMillisecondsLost = 1500;

    private static readonly string[] errands =
        ["", "", "", "ShopButton CoinsHandful/Buy StoreSheet/Buy", "ConnectButton FacebookUpgradePopup/Main SignInSheet/First SignInSheet/Continue"];

    private readonly Random chance = new();
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-kills-").FullName;
    private readonly string journal = Path.Combine(Directory.CreateDirectory(Path.Combine(PlayedGame.Repository, "artifacts")).FullName, "kills.txt");
    private readonly List<string> faults = [];

    /// <summary>All that the player has had on this road, without what a kill took back.</summary>
    private readonly List<(long Since, Standing Standing)> history = [];
    private readonly HashSet<string> paidFor = [];
    private long killedAt, mostLost;

    [Fact(Explicit = true)]
    public void EveryNextStartGoesOnWithNothingLostOrDoubled()
    {
        int kills = LongRun.Kills;
        File.Delete(journal);
        for (int kill = 1; kill <= kills; kill++)
        {
            Note($"Kill {kill}");
            if (chance.Next(3) == 0) PlayAndKill(changes: 0, afterMilliseconds: chance.Next(2500));
            else PlayAndKill(changes: chance.Next(1, 3), afterMilliseconds: chance.Next(2000), errands[chance.Next(errands.Length)]);
            if (kill % KillsOnARoad == 0 || kill == kills) EndRoad();
        }
        output.WriteLine($"{kills} kills; the oldest change that was lost had been made {mostLost} ms before.");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public void Dispose() => Directory.Delete(folder, true);

    /// <param name="changes">How often the player first has to earn or spend something: kills matter most just after that.</param>
    private void PlayAndKill(int changes, int afterMilliseconds, string errand = "")
    {
        using BlockingCollection<string> lines = [];
        using Process program = Start(errand, lines);
        bool isFirst = true;
        int Read(string line)
        {
            if (line.StartsWith("Error") && !line.Contains(PlayedMatch.NoPocketInSight) || line.Contains("Unhandled exception")) Fault(line);
            if (!line.StartsWith(Stowaway.Prefix) || line[Stowaway.Prefix.Length..].Split('\t') is not [string time, string verb, string what]) return 0;
            Note($"  {time} {verb} {what}");
            if (!verb.StartsWith("has")) return 0;
            if (isFirst) CheckStart(Standing.Parse(what));
            else CheckChange(long.Parse(time), Standing.Parse(what), atATable: verb != "has");
            (int counted, isFirst) = (isFirst ? 0 : 1, false);
            return counted;
        }

        for (Stopwatch waited = Stopwatch.StartNew(); changes > 0 && !program.HasExited && waited.Elapsed.TotalMinutes < 2;)
            if (lines.TryTake(out string line, 100)) changes -= Read(line);
        if (changes > 0) Fault("The game did not go on.");
        if (program.WaitForExit(afterMilliseconds)) Fault($"The program ended by itself with code {program.ExitCode}.");
        program.Kill();
        long now = Environment.TickCount64;
        program.WaitForExit();
        while (lines.TryTake(out string line)) Read(line);
        if (!isFirst) killedAt = now;

        foreach (string file in Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories).Where(static path => path.Contains("/Store/")))
            paidFor.UnionWith(Token().Matches(File.ReadAllText(file)).Select(static token => "purchase" + token.Value));
    }

    private Process Start(string errand, BlockingCollection<string> lines)
    {
        string path = Path.Combine(AppContext.BaseDirectory.Replace("tests/Game.Tests", "src/Desktop"), "OneOldCue");
        Process program = Process.Start(new ProcessStartInfo(path, "--renderer memory --size 960x540")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["DOTNET_STARTUP_HOOKS"] = typeof(Stowaway).Assembly.Location,
                ["XDG_DATA_HOME"] = folder,
                ["ROAD_ERRAND"] = Level > 2 ? errand : "",
                ["ROAD_HASTE"] = "8",
            },
        });
        program.OutputDataReceived += (_, line) => lines.Add(line.Data ?? "");
        program.ErrorDataReceived += (_, line) => lines.Add(line.Data ?? "");
        program.BeginOutputReadLine();
        program.BeginErrorReadLine();
        return program;
    }

    private int Level => history.Count == 0 ? 1 : history[^1].Standing.Count("level") + 1;

    /// <summary>A start finds all exactly as it stood at some moment of the last second.</summary>
    private void CheckStart(Standing found)
    {
        int kept = history.FindLastIndex(had => had.Standing.ToString() == found.ToString()) + 1;
        if (kept == 0 && history.Count > 0) Fault($"A start found what the player never had:\n{found}\nafter\n{history[^1].Standing}");
        else if (kept < history.Count)
        {
            long lost = killedAt - history[kept].Since;
            Note($"  Lost the last {lost} ms");
            mostLost = Math.Max(mostLost, lost);
            if (lost > MostMillisecondsLost) Fault($"This was lost, {lost} ms after it was earned:\n{history[kept].Standing}\nfound\n{found}");
        }
        history.RemoveRange(kept, history.Count - kept);
        if (kept == 0) history.Add((0, found));
    }

    /// <summary>Away from a table, every gift comes in the same frame as a mark that was never set before.</summary>
    private void CheckChange(long time, Standing now, bool atATable)
    {
        Standing before = history[^1].Standing;
        string[] fresh = [.. now.Marks.Where(mark => !history.Exists(had => had.Standing.Marks.Contains(mark)))];
        bool hasGained = now.Wallet.Any(owned => owned.Value > before[owned.Key]);
        if (hasGained && fresh.Length == 0 && !atATable) Fault($"A gift has no mark of its own:\n{before}\nbecame\n{now}");
        if (!hasGained && fresh.Any(static mark => mark.StartsWith("purchase") || mark.StartsWith("city"))) Fault($"A mark came without its gift:\n{now}");
        paidFor.UnionWith(now.Marks.Where(static mark => mark.StartsWith("purchase")));
        history.Add((time, now));
    }

    /// <summary>One more start brings what the store still owes. Then the next player begins with an empty folder.</summary>
    private void EndRoad()
    {
        PlayAndKill(changes: 1, afterMilliseconds: 3000);
        foreach (string purchase in paidFor.Except(history[^1].Standing.Marks)) Fault($"The {purchase} never arrived.");
        Note($"This road ends at level {Level}, with {paidFor.Count} purchases.");
        history.Clear();
        paidFor.Clear();
        Directory.Delete(Path.Combine(folder, "OneOldCue"), true);
    }

    private void Fault(string what)
    {
        faults.Add(what);
        Note("FAULT: " + what);
    }

    private void Note(string line) => File.AppendAllLines(journal, [line]);

    [GeneratedRegex("(?<=\"Token\":\")[0-9a-f]+")]
    private static partial Regex Token();
}
