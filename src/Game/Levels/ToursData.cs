/*
 * Stores stars and attempts per tour in lists indexed by world-wide level number. Reads leave the
 * data untouched and give 0 for an unknown tour or level, while writes add the tour and lengthen
 * its list as needed. Both find the tour through the same name matching.
 */
using Game.Variables;

namespace Game.Levels;

/// <summary>The stars won on every level and the attempts it took.</summary>
public class ToursData : BaseVariable
{
    [Field] private List<TourResults> tours = [];

    public int GetStars(string tourName, int levelNumber) => Read(FindTour(tourName)?.Stars, levelNumber);

    public int GetAttempts(string tourName, int levelNumber) => Read(FindTour(tourName)?.Attempts, levelNumber);

    public int CountStars() => tours.Sum(static tour => tour.Stars.Sum());

    public void SetStars(string tourName, int levelNumber, int stars, bool keepMaximum) =>
        Write(FindOrAddTour(tourName).Stars, levelNumber, stars, keepMaximum);

    /// <summary>
    /// Returns the value now stored, which under keepMaximum can be an older, higher one.
    /// </summary>
    public int SetAttempts(string tourName, int levelNumber, int attempts, bool keepMaximum) =>
        Write(FindOrAddTour(tourName).Attempts, levelNumber, attempts, keepMaximum);

    public int IncrementAttempts(string tourName, int levelNumber) =>
        SetAttempts(tourName, levelNumber, GetAttempts(tourName, levelNumber) + 1, true);

    public override void ResetVariable() => tours = [];

    /// <summary>
    /// The level number must not be negative; one past the end reads as 0.
    /// </summary>
    private static int Read(List<int> values, int levelNumber) => values != null && levelNumber < values.Count ? values[levelNumber] : 0;

    /// <summary>
    /// Pads with zeros up to the index: writing level 5 to an empty list makes six entries.
    /// </summary>
    private static int Write(List<int> values, int levelNumber, int value, bool keepMaximum)
    {
        while (values.Count <= levelNumber) values.Add(0);
        return values[levelNumber] = keepMaximum ? Math.Max(value, values[levelNumber]) : value;
    }

    /// <summary>Only what follows from "Tour" on counts, so that the tours of another world keep their stars.</summary>
    private TourResults FindTour(string tourName)
    {
        // "EastTour2" gives the key "Tour2", which also finds a stored "WestTour2". Without "Tour"
        // in the name, IndexOf's -1 becomes 0 and the whole name is the key.
        string key = tourName[Math.Max(tourName.IndexOf("Tour", StringComparison.Ordinal), 0)..];
        return tours.Find(tour => tour.TourName.EndsWith(key, StringComparison.Ordinal));
    }

    /// <summary>
    /// A new entry keeps the full name of its first writer; later names with the same ending share
    /// it.
    /// </summary>
    private TourResults FindOrAddTour(string tourName)
    {
        TourResults tour = FindTour(tourName);
        if (tour == null) tours.Add(tour = new TourResults(tourName));
        return tour;
    }
}

/// <summary>A tour's results, both lists by the level's number in the whole world.</summary>
[Fields]
public sealed class TourResults
{
    [Field] private string tourName = "";
    [Field] private List<int> stars = [];
    [Field] private List<int> attempts = [];

    public TourResults() { }

    public TourResults(string tourName) => this.tourName = tourName;

    public string TourName => tourName;
    public List<int> Stars => stars;
    public List<int> Attempts => attempts;
}
