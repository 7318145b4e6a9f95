/*
 * Commands that change the player's levels, stars and counters. Those derived from ProgressCommand
 * make their edit in Change, and the base Execute saves the player data right after it, so
 * whatever is to be stored has to be set in Change. Two of them extend Execute with a step that
 * follows the save. The last three commands write to integer variables directly and do not call
 * Save.
 */
using Engine.Scenes;
using Game.Configuration.Tables;
using Game.Levels;
using Game.Players;
using Game.Progression.StarRoad;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

/// <summary>Changes the player's progress, and saves it.</summary>
public abstract class ProgressCommand : Command
{
    [Field] protected PlayerData playerData;

    protected static WorldLayoutData World => WorldLayoutService.Instance.WorldLayoutData;
    protected int CurrentLevelNumber => playerData.CurrentLevelVariable.Value;
    protected IntVariable MaximumUnlockedLevel => playerData.MaximumUnlockedLevel;

    public override void Execute()
    {
        Change();
        playerData.Save();
    }

    protected abstract void Change();
}

public sealed class AddStars : ProgressCommand
{
    [Field] private int numOfStarstoAdd;
    [Field] private IntVariable totalStars;
    [Field] private StarRoadButtonVariable starRoadButtonVariable;

    public override void Execute()
    {
        base.Execute();
        // By now the stars are added and saved; without a button there is just nobody to tell.
        // StarCollected is called once for each star, so a negative number lowers the total
        // without any call.
        if (starRoadButtonVariable.Value == null) return;
        for (int i = 0; i < numOfStarstoAdd; i++) starRoadButtonVariable.Value.StarCollected();
    }

    protected override void Change() => totalStars.Value += numOfStarstoAdd;
}

public sealed class ChangeMaximumLockedLevel : ProgressCommand
{
    [Field] private int offsetToCurrentLevel;

    /// <summary>
    /// Counted from the current level and not from the present maximum, so it can lower the maximum
    /// too: level 12 with an offset of -2 gives 10.
    /// </summary>
    protected override void Change() => MaximumUnlockedLevel.Value = CurrentLevelNumber + offsetToCurrentLevel;
}

public sealed class UnlockCurrentCityCommand : ProgressCommand
{
    /// <summary>
    /// Takes the last level of the current city, or one more than the present maximum if that is
    /// higher, so each call unlocks something. In a city that ends at level 20, a maximum of 14
    /// becomes 20, and a second call makes it 21.
    /// </summary>
    protected override void Change() => MaximumUnlockedLevel.Value =
        Math.Max(MaximumUnlockedLevel.Value + 1, World.FindCity(World.GetLevel(CurrentLevelNumber)).Levels.Max(static level => level.LevelNumber));
}

public sealed class UnlockCurrentTourCommand : ProgressCommand
{
    [Field] private TourLayoutVariable currentTourLayout;

    protected override void Change()
    {
        // Picks the last level of the last city. If there is no tour, no city, or no level in the
        // last city, the pattern does not match and the maximum stays as it is.
        if (currentTourLayout.Value?.Cities is [.., { Levels: [.., { } last] }]) MaximumUnlockedLevel.Value = last.LevelNumber;
    }
}

/// <summary>Gives every level that was passed some stars, and starts the game anew.</summary>
public sealed class RandomizeStarsCommand : ProgressCommand
{
    [Field] private bool forceMaximum;

    public override void Execute()
    {
        base.Execute();
        // Has to follow base.Execute, so that the new stars are set and saved before the loading
        // scene starts.
        SceneManager.Load("Loading");
    }

    protected override void Change()
    {
        var tourOfEachLevel = World.Tours.SelectMany(static tour => tour.Cities.SelectMany(static city => city.Levels), static (tour, _) => tour);
        // The index counts levels through all tours from 0 and is used as the level number, so the
        // levels from 0 up to the maximum are covered. The maximum itself is unlocked but not yet
        // passed and gets 0 stars: with a maximum of 4, levels 0 to 3 receive stars and level 4
        // none.
        foreach ((int number, TourLayout tour) in tourOfEachLevel.Take(MaximumUnlockedLevel.Value + 1).Index())
        {
            int stars = number == MaximumUnlockedLevel.Value ? 0 : forceMaximum ? 3 : RandomNumbers.Range(1, 4);
            playerData.ToursData.SetStars(tour.Name, number, stars, keepMaximum: false);
        }
    }
}

public sealed class ClearStarRoadCollects : ProgressCommand
{
    protected override void Change() => playerData.StarRoadData.Clear();
}

public sealed class AddAccuracyValue : Command
{
    [Field] private List<IntVariable> intVariables = [];
    [Field] private int amount = 1;

    public override void Execute() => intVariables.ForEach(variable => variable.Value += amount);
}

public sealed class ResetAccuracyVariableValue : Command
{
    [Field] private List<IntVariable> intVariables = [];

    public override void Execute() => intVariables.ForEach(static variable => variable.Value = 0);
}

public sealed class SetFailsCounterCommand : Command
{
    [Field] private FailsCounterSettingsEntityObserver failsCounterSettingsEntityObserver;
    [Field] private IntVariable failsCounterVariable;
    [Field] private int increaseAmount;

    public override void Execute()
    {
        FailsCounterSetting bounds = failsCounterSettingsEntityObserver.Entity;
        // Keeps the counter within the configured bounds: with 0 to 5, a counter of 4 and an
        // increase of 3 give 5. A negative increase lowers it, down to Min at the least.
        failsCounterVariable.Value = Math.Max(bounds.Min, Math.Min(bounds.Max, failsCounterVariable.Value + increaseAmount));
    }
}
