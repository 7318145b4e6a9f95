/*
 * Reads the order of the areas and the permitted exceptions from docs/areas.md and compares them
 * with the dependencies found in the compiled game. It fails on a forbidden use, and likewise on
 * an exception that is no longer needed.
 */
using System.Text.RegularExpressions;
using NetArchTest.Rules;
using Xunit;

namespace Game.Tests;

/// <summary>Holds the compiled code to the order of the areas, and its exceptions, as docs/areas.md gives them.</summary>
public class AreaOrderTests
{
    [Fact]
    public void AnAreaKnowsOnlyThoseBeforeIt()
    {
        string page = File.ReadAllText(Path.Combine(PlayedGame.Repository, "docs/areas.md")), game = Path.Combine(PlayedGame.Repository, "src/Game");
        List<string> order = [.. Regex.Matches(page, @"^\| `(\w+)` \|", RegexOptions.Multiline).Select(row => row.Groups[1].Value)];
        // A line "- `X` knows A, B:" becomes the two entries "X knows A" and "X knows B", worded
        // like those in found so that the sets can be compared.
        HashSet<string> allowed = [.. Regex.Matches(page, @"^- `(\w+)` knows ([\w, ]+):", RegexOptions.Multiline)
            .SelectMany(line => line.Groups[2].Value.Split(", ").Select(area => $"{line.Groups[1].Value} knows {area}"))];
        // Page and folders must name the same areas, or the comparison below would miss one.
        Assert.Equal(Directory.GetDirectories(game).Select(Path.GetFileName).Except(["bin", "obj"]).Order(), order.Order());

        Types types = Types.InAssembly(typeof(Game.Core.CVAsset).Assembly);
        HashSet<string> found = [];
        // Collects the types that use an area standing later than their own. With the order A, B a
        // type of A that uses B is noted, the reverse is not. Nested types count as their
        // outermost one.
        foreach (string known in order)
            found.UnionWith(types.That().HaveDependencyOnAny($"Game.{known}").GetTypes()
                .Select(static user => Regex.Match(user.FullName, @"^Game\.(\w+)[\w.]*\.(\w+)")) // area and outermost type
                .Where(user => user.Success && order.IndexOf(user.Groups[1].Value) < order.IndexOf(known))
                .Select(user => $"{user.Groups[2].Value} knows {known}"));
        string[] mistakes =
            [.. found.Except(allowed).Select(use => $"{use}, which comes later."), .. allowed.Except(found).Select(use => $"No longer: {use}.")];
        Assert.True(mistakes.Length == 0, $"See docs/areas.md.\n{string.Join('\n', mistakes)}");
    }
}
