using System.Collections;
using Engine.Content;
using Game.Economy;
using Game.Variables;

namespace Game.Levels;

/// <summary>What a level asks of the player. Its table and balls are a <see cref="LevelLayout"/>, loaded when it is played.</summary>
public sealed class LevelSettings : DataAsset
{
    [Field] private string nameToLocalize = "";
    [Field] private string ideaToLocalize = "";
    [Field] private RulesetIndexer rulesetIndexer = new();
    [Field] private float initialCueAngle;
    [Field] private int turnConstraints = 1;
    [Field(Least = 3)] private int[] scoreProgression = [1000, 4500, 10000];
    [Field] private string[] enterTransactions = [];
    [Field] private LevelLeague league = LevelLeague.Standard;

    /// <summary>The key of the level's name.</summary>
    public string NameToLocalize => nameToLocalize;
    /// <summary>The key of the sentence that says what the level is about.</summary>
    public string IdeaToLocalize => ideaToLocalize;

    /// <summary>The rules. Whether turns are limited follows from <see cref="TurnConstraints"/>.</summary>
    public RulesetIndexer RulesetIndexer
    {
        get
        {
            rulesetIndexer.TurnRule = turnConstraints != 0 ? TurnDurationRuleId.Fixed : TurnDurationRuleId.Unlimited;
            return rulesetIndexer;
        }
    }

    /// <summary>In degrees, counter-clockwise from the long axis.</summary>
    public float InitialCueAngle => initialCueAngle;
    /// <summary>The turns allowed; 0 for no limit.</summary>
    public int TurnConstraints { get => turnConstraints; set => turnConstraints = value; }
    /// <summary>The scores that earn one, two and three stars.</summary>
    public IReadOnlyList<int> ScoreProgression => scoreProgression;
    /// <summary>The transactions that pay the entry fee, the preferred one first.</summary>
    public IReadOnlyList<string> EnterTransactions => enterTransactions;
    public LevelLeague League => league;
    /// <summary>The place in the whole world, from 0. The world sets it.</summary>
    public int LevelNumber { get; set; }
    /// <summary>The number that players see.</summary>
    public string DisplayName => (LevelNumber + 1).ToString();

    public long CoinEntryCost()
    {
        foreach (string transaction in enterTransactions)
            if (EconomyWrapper.CoinPrice(transaction) is >= 0 and long price) return price;
        return 0;
    }

    /// <summary>Finds the level's table and balls. Calls back a frame later, with nothing if they cannot be used.</summary>
    public IEnumerator LoadLayoutRoutine(Action<LevelLayout> onLoadComplete)
    {
        yield return null;
        LevelLayout layout = null;
        try
        {
            layout = LevelFile.GetLayout(Name);
        }
        catch (ContentException fault)
        {
            Log.Error(fault.Message);
        }
        onLoadComplete(layout);
    }

    public int CountStars(int score) => Array.FindLastIndex(scoreProgression, needed => needed <= score) + 1;
}

public enum LevelLeague { None = 0, Standard = 1, Professional = 2 }

public sealed class LevelSettingsVariable : Variable<LevelSettings>
{
    static LevelSettingsVariable() => LevelFile.LetContentNameLevels();
}
