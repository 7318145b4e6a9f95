using Game.Physics;
using Game.Variables;

namespace Game.Cues;

/// <summary>What a cue can do.</summary>
public sealed class CueData : DataAsset
{
    [Field] private PhysicsSettings physicsSettings;

    /// <summary>The speed of a full shot.</summary>
    public float CalculatedPower => physicsSettings.CuePropertiesMaxPower;
    public float CalculatedSpin => physicsSettings.CuePropertiesSpin;
}

/// <summary>The cue that the player uses.</summary>
public sealed class CueDataVariable : Variable<CueData>;
