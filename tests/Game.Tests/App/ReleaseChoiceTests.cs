using Game.App.Content;
using Xunit;

namespace Game.Tests.App;

public sealed class ReleaseChoiceTests : IDisposable
{
    private const int Shipped = 1;

    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-choice-").FullName;

    /// <param name="runs">
    /// What became of each start: "+" the player could play, "!" it stood still, "x" it ended too early to tell. A number says
    /// which version arrived meanwhile.
    /// </param>
    /// <param name="next">The version that the next start begins with.</param>
    [Theory]
    [InlineData("+", 1)]
    [InlineData("+2", 2)]
    [InlineData("+2 + +3 x", 3)] // probably a kill
    [InlineData("+2 + +3 x x", 2)]
    [InlineData("+2 + +3 x x +", 3)]
    [InlineData("+2 + +3 x x x", 1)]
    [InlineData("+2 + +3 x x x x", 3)]
    [InlineData("+2 + x x", 1)]
    [InlineData("+2 + x x x", 2)]
    [InlineData("+2 + +3 !", 2)]
    [InlineData("+2 + +3 ! + +", 2)]
    [InlineData("+2 + +3 ! !", 1)]
    [InlineData("+2 + +3 ! x x", 1)]
    [InlineData("+2 + +3 ! +4", 4)]
    [InlineData("+2 + +1", 1)] // withdrawn
    [InlineData("+2 + x x x1", 1)]
    [InlineData("+2 + +3 +2", 2)]
    [InlineData("+2 + +3 +2 !", 1)]
    public void AStartBeginsWithTheNewestReleaseThatTheGameGetsAlongWith(string runs, int next)
    {
        foreach (string run in runs.Split(' '))
        {
            ReleaseChoice choice = new(folder, Shipped, installed: 0);
            int version = choice.Find().FirstOrDefault(Shipped);
            Assert.True(choice.TryBegin(version));
            if (run.Length > 1) choice.Take(int.Parse(run[1..]));
            if (run[0] == '+' && version > Shipped) choice.Prove(version);
            if (run[0] == '!') choice.Refuse(version);
        }
        Assert.Equal(next, new ReleaseChoice(folder, Shipped, installed: 0).Find().FirstOrDefault(Shipped));
    }

    /// <summary>Once the newest version stood in a text, the one in use in a preference, and the rest in the names of empty files.</summary>
    [Theory]
    [InlineData(2, "2", "", 2)]
    [InlineData(2, null, "", 2)]
    [InlineData(2, "2", "trial_2.begun", 2)]
    [InlineData(2, "2", "trial_2.begun trial_2.begun-again", 1)]
    [InlineData(3, "3", "trial_3.begun trial_3.failed", 1)]
    [InlineData(2, "3", "", 3)]
    [InlineData(2, "3", "trial_3.begun trial_3.failed", 2)]
    [InlineData(2, "1", "", 1)]
    public void WhatEarlierVersionsOfTheGameNotedStillCounts(int installed, string newest, string notes, int next)
    {
        if (newest != null) File.WriteAllText(Path.Combine(folder, "newest.txt"), newest);
        foreach (string note in notes.Split(' ', StringSplitOptions.RemoveEmptyEntries)) File.Create(Path.Combine(folder, note)).Dispose();
        Assert.Equal(next, new ReleaseChoice(folder, Shipped, installed).Find().FirstOrDefault(Shipped));
    }

    [Fact]
    public void WhereNothingCanBeNotedOnlyAProvenReleaseIsTried()
    {
        ReleaseChoice choice = new(folder, Shipped, installed: 2);
        Directory.Delete(folder);
        File.WriteAllText(folder, "in the way");
        choice.Take(3);
        Assert.Equal((false, true), (choice.TryBegin(3), choice.TryBegin(2)));
        File.Delete(folder);
        Directory.CreateDirectory(folder);
    }

    public void Dispose() => Directory.Delete(folder, true);
}
