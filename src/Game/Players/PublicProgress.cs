/*
 * Carries a player's figures as plain values, detached from the live variables.
 * PlayerData.GetPublicProgress fills it, and the cloud summary holds its saved form under a key of
 * its own. Outside code can only read it, so newer figures need a new object.
 */
namespace Game.Players;

/// <summary>What friends may see of a player. Its saved form travels with every cloud save.</summary>
[Fields]
public sealed class PublicProgress
{
    [Field] private int maximumUnlockedLevel;
    [Field] private float totalAccuracy;
    [Field] private int cushionShots;
    [Field] private int comboShots;
    [Field] private int multiShots;
    [Field] private int totalStars;
    [Field] private int totalCitiesCleared;
    /// <summary>
    /// The initial text holds for the two shorter constructors; the long one replaces it with
    /// whatever it is given.
    /// </summary>
    [Field] private string cueIdentifier = "";
    [Field] private int ballsPotted;
    [Field] private int totalCrowns;

    public PublicProgress() { }

    /// <summary>
    /// Sets the level alone; the other numbers stay zero.
    /// </summary>
    public PublicProgress(int maximumUnlockedLevel) => this.maximumUnlockedLevel = maximumUnlockedLevel;

    /// <summary>
    /// Callers pass these by position. The integers in a row can be swapped without a compile
    /// error, so a new parameter must be placed alike here and in GetPublicProgress.
    /// </summary>
    public PublicProgress(
        int maximumUnlockedLevel, float totalAccuracy, int cushionShots, int comboShots, int multiShots,
        int totalStars, int totalCitiesCleared, string cueIdentifier, int ballsPotted, int totalCrowns)
    {
        this.maximumUnlockedLevel = maximumUnlockedLevel;
        this.totalAccuracy = totalAccuracy;
        this.cushionShots = cushionShots;
        this.comboShots = comboShots;
        this.multiShots = multiShots;
        this.totalStars = totalStars;
        this.totalCitiesCleared = totalCitiesCleared;
        this.cueIdentifier = cueIdentifier;
        this.ballsPotted = ballsPotted;
        this.totalCrowns = totalCrowns;
    }

    public int MaximumUnlockedLevel => maximumUnlockedLevel;
    public float TotalAccuracy => totalAccuracy;
    public int CushionShots => cushionShots;
    public int ComboShots => comboShots;
    public int MultiShots => multiShots;
    public int TotalStars => totalStars;
    public int TotalCitiesCleared => totalCitiesCleared;
    public string CueIdentifier => cueIdentifier;
    public int BallsPotted => ballsPotted;
    public int TotalCrowns => totalCrowns;
}
