using System.Text.RegularExpressions;
using Xunit;

namespace Game.Tests;

/// <summary>Holds the code to the order of the areas, and its exceptions, as docs/areas.md gives them.</summary>
public class AreaOrderTests
{
    [Fact]
    public void AnAreaKnowsOnlyThoseBeforeIt()
    {
        string page = File.ReadAllText(Path.Combine(PlayedGame.Repository, "docs/areas.md")), game = Path.Combine(PlayedGame.Repository, "src/Game");
        List<string> order = [.. Regex.Matches(page, @"^\| `(\w+)` \|", RegexOptions.Multiline).Select(row => row.Groups[1].Value)];
        HashSet<string> allowed = [.. Regex.Matches(page, @"^- `(\w+)` knows ([\w, ]+):", RegexOptions.Multiline)
            .SelectMany(line => line.Groups[2].Value.Split(", ").Select(area => $"{line.Groups[1].Value} knows {area}"))];

        HashSet<string> found = [];
        foreach (string area in Directory.GetDirectories(game).Select(Path.GetFileName).Except(["bin", "obj"]))
        {
            Assert.True(order.Contains(area), $"{area} has no place in docs/areas.md.");
            foreach (string file in Directory.GetFiles(Path.Combine(game, area), "*.cs", SearchOption.AllDirectories))
                found.UnionWith(Regex.Matches(File.ReadAllText(file), @"\bGame\.(\w+)").Select(use => use.Groups[1].Value)
                    .Where(known => order.IndexOf(known) > order.IndexOf(area))
                    .Select(known => $"{Path.GetFileNameWithoutExtension(file)} knows {known}"));
        }
        string[] mistakes =
            [.. found.Except(allowed).Select(use => $"{use}, which comes later."), .. allowed.Except(found).Select(use => $"No longer: {use}.")];
        Assert.True(mistakes.Length == 0, $"See docs/areas.md.\n{string.Join('\n', mistakes)}");
    }
}
