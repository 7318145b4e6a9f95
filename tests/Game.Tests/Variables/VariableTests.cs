/*
 * Pins down the rules of the variable assets: when subscribers are told, what is stored and
 * loaded, and how lists, keyed arrays and references behave. Each test opens its own TestRun, and
 * takes variables from inline assets through Library or makes them with DataAsset.Create. Most
 * keep a list of what was heard and compare it at the end, so the number and order of events
 * matter as much as the values.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Persistence;
using Game.Variables;
using Xunit;

namespace Game.Tests.Variables;

public class VariableTests
{
    [Fact]
    public void EveryAssignmentTellsEverySubscriber()
    {
        using TestRun run = new(("assets/lives.json", """{ "type": "IntVariable", "name": "Lives", "initialValue": 5 }"""));
        IntVariable lives = Library.Get<IntVariable>("Lives");
        List<string> heard = [];
        Action<int> typed = value => heard.Add($"typed {value}");
        lives.OnValueChanged += typed;
        // The same handler is added twice on purpose: it is called twice, and one removal takes
        // away just one of the two.
        lives.OnValueChanged += typed;
        lives.OnUntypedValueChanged += changed => heard.Add($"{changed.Name} {changed.ValuesAsString()}");
        Assert.Equal(5, lives.Value);

        // Assigning the value it already has still tells everybody, so subscribers cannot take an
        // event as proof of a difference.
        lives.Value = 5;
        lives.OnValueChanged -= typed;
        lives.Value = 4;
        Assert.Equal(["typed 5", "typed 5", "Lives 5", "typed 4", "Lives 4"], heard);

        // With false the value stays at 4. ResetVariable does bring back 5, but silently: the
        // count of events heard remains 5.
        lives.ResetToInitialValue(false);
        Assert.Equal(4, lives.Value);
        lives.ResetVariable();
        Assert.Equal(5, lives.Value);
        Assert.Equal(5, heard.Count);
    }

    [Fact]
    public void TellingThreeSubscribersMakesNoGarbage()
    {
        using TestRun run = new();
        IntVariable score = DataAsset.Create<IntVariable>("Score");
        int sum = 0;
        for (int i = 0; i < 3; i++) score.OnValueChanged += value => sum += value;
        // One assignment comes before the measurement, so that whatever the first call allocates
        // stays out of the count. The subscribers were also created before it.
        score.Value = 1;
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) score.Value = i;
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void LoadingTellsSubscribersAlsoWhenNothingWasStored()
    {
        using TestRun run = new();
        IntVariable stored = DataAsset.Create<IntVariable>("Stars");
        stored.Value = 7;
        stored.Save("PlayerData", "Progress", PersistenceScope.User, null);
        // The key is the given prefix followed by the variable's name, "PlayerData" + "Stars". Two
        // variables of one name therefore share a stored value, which the rest of the test uses.
        Assert.Equal(7, PersistenceService.Get<int>("PlayerDataStars", "Progress"));

        List<int> heard = [];
        IntVariable loaded = DataAsset.Create<IntVariable>("Stars");
        loaded.SetInitialValue(3);
        loaded.OnValueChanged += heard.Add;
        loaded.Load("PlayerData", "Progress", PersistenceScope.User, null);
        // With the stored 7 gone, the second Load falls back to the initial value 3 and tells it
        // like a loaded one.
        stored.Delete("PlayerData", "Progress", PersistenceScope.User, null);
        loaded.Load("PlayerData", "Progress", PersistenceScope.User, null);
        Assert.Equal([7, 3], heard);
    }

    [Fact]
    public void AListVariableNeverTouchesItsInitialList()
    {
        using TestRun run = new(("assets/crowns.json", """{ "type": "IntListVariable", "name": "Crowns", "initialValue": [1, 2] }"""));
        IntListVariable crowns = Library.Get<IntListVariable>("Crowns");
        int changes = 0;
        crowns.OnValueChanged += _ => changes++;
        // The list goes from [1, 2] to [1, 2, 2] and back. Removing 99 alters nothing but still
        // raises the event, which makes three.
        crowns.Add(2);
        crowns.Remove(2);
        crowns.Remove(99);
        Assert.Equal([1, 2], crowns.Value);
        Assert.Equal(3, changes);

        crowns.Save("", "Progress", PersistenceScope.User, null);
        crowns.Add(3);
        // The reset returns [1, 2] only if Add worked on a copy of the initial list.
        crowns.ResetVariable();
        Assert.Equal([1, 2], crowns.Value);
        crowns.Add(4);
        // The 4 must be gone as well: what was saved is not tied to the list that is being
        // changed.
        crowns.Load("", "Progress", PersistenceScope.User, null);
        Assert.Equal([1, 2], crowns.Value);
    }

    [Fact]
    public void AnArrayVariableTellsOnlyRealChanges()
    {
        using TestRun run = new();
        ArrayVariable<string> balls = DataAsset.Create<ArrayVariable<string>>();
        List<string> heard = [];
        // The values are joined at once, so each entry shows the array at the moment of its event.
        balls.OnValuesChanged += values => heard.Add(string.Join(' ', values));
        balls.RemoveValue("8");
        balls.AddValue("8");
        balls.AddValue("3");
        balls.AddValue("8");
        // Only the first "8" goes: "8 3 8" becomes "3 8". Removing the absent "1" and sorting what
        // is already in order then stay silent.
        balls.RemoveValue("8");
        balls.RemoveValue("1");
        balls.Sort(StringComparer.Ordinal);
        balls.Clear();
        Assert.Equal(["8", "8 3", "8 3 8", "3 8", ""], heard);
    }

    private class ByLength : SearchableArrayVariable<int, string>
    {
        /// <summary>
        /// The length is the key, so "bb" and "cc" collide at 2. A null item would fail here, so
        /// the array must keep nulls without asking for their key.
        /// </summary>
        protected override int KeyForComponent(string item) => item.Length;
    }

    [Fact]
    public void ASearchableArrayRefusesASecondElementWithAKey()
    {
        using TestRun run = new();
        ByLength cues = DataAsset.Create<ByLength>();
        cues.SetValues(["a", null, "bb"]);
        Assert.Throws<ArgumentException>(() => cues.AddValue("cc"));
        // The refused element must not remain in the array, so the key has to be checked before
        // anything is added.
        Assert.Equal(["a", null, "bb"], cues.Values);
        Assert.Equal("bb", cues.GetValueForKey(2));
        cues.RemoveValue("bb");
        Assert.Null(cues.GetValueForKey(2));
    }

    /// <summary>
    /// Only the word NULL gives no number. Unreadable or missing text gives 0.
    /// </summary>
    [Theory]
    [InlineData("NULL", null)]
    [InlineData("12", 12)]
    [InlineData("abc", 0)]
    [InlineData(null, 0)]
    public void AnOptionalNumberIsAuthoredAsText(string text, int? expected) => Assert.Equal(expected, NullableIntVariable.ParseInt(text));

    [Fact]
    public void AReferenceForwardsToThoseWhoWereThere()
    {
        using TestRun run = new();
        IntVariable first = DataAsset.Create<IntVariable>("First"), second = DataAsset.Create<IntVariable>("Second");
        BaseVariableReference reference = DataAsset.Create<BaseVariableReference>();
        List<string> heard = [];
        reference.OnReferencedVariableUntypedValueChanged += variable => heard.Add($"early {variable?.Name}");
        reference.ReferencedVariable = first;
        // This subscriber comes after the reference was set to first, so it misses the assignment
        // of 1. It is told from the next change of reference onwards, while the early one hears
        // both.
        reference.OnReferencedVariableUntypedValueChanged += variable => heard.Add($"late {variable?.Name}");
        first.Value = 1;
        reference.ReferencedVariable = second;
        // The reference has moved on to second, so first is no longer forwarded. After the null
        // below, second is not either.
        first.Value = 2;
        reference.ReferencedVariable = null;
        second.Value = 3;
        Assert.Equal(["early First", "early First", "early Second", "late Second", "early ", "late "], heard);
    }

    [Fact]
    public void ATypedReferenceTellsOnlyOfItsPresentVariable()
    {
        using TestRun run = new();
        IntVariable first = DataAsset.Create<IntVariable>("First"), second = DataAsset.Create<IntVariable>("Second");
        IntReference reference = DataAsset.Create<IntReference>();
        List<int> heard = [];
        reference.OnValueChanged += heard.Add;
        (first.Value, second.Value) = (1, 2);
        // Setting the reference tells the value the variable has at that moment, here 1 and then
        // 2.
        reference.Value = first;
        reference.Value = second;
        (first.Value, second.Value) = (3, 4);
        // Before this, the 3 given to first went unheard and the 4 given to second was told.
        // Without a variable, subscribers get the default of the type, 0.
        reference.Value = null;
        Assert.Equal([1, 2, 4, 0], heard);
    }

    public sealed class IntReference : VariableReference<int>;
}
