using Engine.Colliders;
using Game.Variables;

namespace Game.Map.Tours;

/// <summary>How a tour's strip is laid out. The asset is named after the tour's label, as in "Tour1_Info".</summary>
public sealed class Tour : DataAsset
{
    private const int MostSlices = 100;

    /// <summary>Its points are the camera's way, its children the places of the levels in their order.</summary>
    [Field] private EdgeCollider scrollPath;
    [Field] private SceneObject cityBounds;
    [Field] private int numberOfSlices, sliceWidth, lastSliceWidth;

    public EdgeCollider ScrollPath => scrollPath;
    public SceneObject CityBounds => cityBounds;
    public int NumberOfSlices => Math.Clamp(numberOfSlices, 1, MostSlices);
    public int SliceWidth => sliceWidth;
    public float TotalWidth => lastSliceWidth + sliceWidth * (NumberOfSlices - 1);
}

public sealed class TourVariable : Variable<Tour>;
