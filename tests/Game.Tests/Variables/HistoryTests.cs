/*
 * Saves and undoes the state of an int, an array and an encrypted long side by side. Each variable
 * has its own history element, so a step stays in common only if all elements are saved and loaded
 * together.
 */
using Engine.Objects;
using Engine.Tests;
using Game.Core.Encryption;
using Game.Variables;
using Game.Variables.History;
using Xunit;

namespace Game.Tests.Variables;

public class HistoryTests
{
    [Fact]
    public void UndoGoesBackThroughAllVariablesTogether()
    {
        using TestRun run = new();
        IntVariable turns = DataAsset.Create<IntVariable>();
        ArrayVariable<string> potted = DataAsset.Create<ArrayVariable<string>>();
        EncryptedLongVariable coins = DataAsset.Create<EncryptedLongVariable>();
        IHistoryElement[] history = [turns.GetHistoryElement(), potted.GetHistoryElement(), coins.GetHistoryElement()];
        Assert.Same(history[0], turns.GetHistoryElement());

        coins.Value = 100;
        EncryptedLong holder = coins.EncryptedValue;
        turns.Value = 3;
        // First step: turns 3, nothing potted, coins 100. The second, saved below, holds 2, "8"
        // and 150, and is the present that the undo leaves.
        foreach (IHistoryElement element in history) element.SaveMemento();
        turns.Value = 2;
        coins.Value = 150;
        potted.AddValue("8");
        foreach (IHistoryElement element in history) element.SaveMemento();

        List<int> heard = [];
        turns.OnValueChanged += heard.Add;
        foreach (IHistoryElement element in history) element.LoadPreviousMemento();
        Assert.Equal([3], heard);
        Assert.Empty(potted.Values);
        Assert.Equal(100, coins.Value);
        // Undo writes into the same EncryptedLong, so whoever holds that object goes on seeing the
        // current amount.
        Assert.Same(holder, coins.EncryptedValue);

        // The first step stands for the present: beyond it there is nothing to go back to.
        turns.Value = 9;
        history[0].LoadPreviousMemento();
        history[0].DeletePreviousMemento();
        Assert.Equal(9, turns.Value);
    }
}
