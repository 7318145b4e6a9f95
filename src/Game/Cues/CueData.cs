using System.Collections;
using Engine.Content;
using Engine.Drawing;
using Game.Core;
using Game.Localization;
using Game.Physics;
using Game.Variables;

namespace Game.Cues;

/// <summary>A cue: its name and picture, three statistics from 0 to 100, and what they make of a shot.</summary>
public sealed partial class CueData : DataAsset, IComparable<CueData>
{
    public const float MaxCueStatValue = 100;
    // An average cue has 30 points, and each ten more or less than that change its power by these shares.
    private const float AveragePoints = 3, PowerPerTenAbove = 0.03f, PowerPerTenBelow = 0.08f, SpinPerTen = 0.04f, AccuracyPerTen = 0.14f;

    [Field] private string assetId = "";
    [Field] private bool isAvailable = true;
    /// <summary>The key of its name.</summary>
    [Field] private string cueName = "";
    [Field] private string cueProductId = "";
    [Field] private int force = 30;
    [Field] private int aim = 30;
    [Field] private int spin = 30;
    /// <summary>The key of its picture, which is not read until somebody shows it.</summary>
    [Field] private string spriteAssetReference = "";
    [Field] private PhysicsSettings physicsSettings;

    private Sprite cachedSprite;

    /// <summary>Aim points that are added for a while.</summary>
    public IntVariable CurrentAimBoost { get; set; }

    /// <summary>Whether the game has this cue at all.</summary>
    public bool IsAvailable => isAvailable;

    public string CueName => cueName;
    public string LocalizedName => LocalizationService.GetLocalizedText(cueName) is { Length: > 0 } text ? text : cueName;
    public string CueProductId => cueProductId;
    public int Force => force;
    public int Aim => aim;
    public int Spin => spin;
    public int AggregatedValue => force + aim + spin;

    /// <summary>The speed of a full shot.</summary>
    public float CalculatedPower
    {
        get
        {
            float points = force * 0.1f - AveragePoints;
            return ((points < 0 ? PowerPerTenBelow : PowerPerTenAbove) * points + 1) * physicsSettings.CuePropertiesMaxPower;
        }
    }

    /// <summary>What the spin chosen by the player is multiplied by.</summary>
    public float CalculatedSpin => (SpinPerTen * (PointsAbove(30, spin) - AveragePoints) + 1) * physicsSettings.CuePropertiesSpin;

    /// <summary>How far the guideline reaches after a contact.</summary>
    public float CalculatedAccuracy => CalculateAccuracy(aim + (CurrentAimBoost == null ? 0 : CurrentAimBoost.Value));

    public float CalculatedAccuracyWithoutAimBoost => CalculateAccuracy(aim);

    /// <summary>The weakest cue comes first.</summary>
    public int CompareTo(CueData other) => AggregatedValue.CompareTo(other.AggregatedValue);

    /// <summary>Hands over the cue's picture, or the default one. The first time that takes a frame: whoever asked may be gone, or show another cue.</summary>
    public void LoadSpriteAsync(Action<Sprite> onLoaded)
    {
        if (spriteAssetReference == "") cachedSprite = CuesData.Collection.DefaultCueSprite;
        if (cachedSprite != null) onLoaded(cachedSprite);
        else CoroutineSurrogate.StartCoroutine(LoadSprite(onLoaded));
    }

    public void UnloadSprite()
    {
        if (cachedSprite != null) ContentLoader.Release(spriteAssetReference);
        cachedSprite = null;
    }

    private IEnumerator LoadSprite(Action<Sprite> onLoaded)
    {
        ContentLoad<Sprite> load = ContentLoader.Load<Sprite>(spriteAssetReference);
        yield return load;
        cachedSprite = load.Succeeded ? load.Result : CuesData.Collection.DefaultCueSprite;
        onLoaded(cachedSprite);
    }

    private float CalculateAccuracy(float points) =>
        (AccuracyPerTen * (PointsAbove(40, points) - AveragePoints) + 1) * physicsSettings.CuePropertiesDefaultAccuracy;

    /// <summary>Brings points from 0 to 100 into the range from a least value to 100, and counts them in tens.</summary>
    private static float PointsAbove(float least, float points) => ((100 - least) * points / 100 + least) * 0.1f;
}

/// <summary>The cue that the player uses.</summary>
public sealed class CueDataVariable : Variable<CueData>;

/// <summary>Cues, each found by its product.</summary>
public sealed class CueDataVariables : SearchableArrayVariable<string, CueData>
{
    protected override string KeyForComponent(CueData cue) => cue == null ? "" : cue.CueProductId;
}
