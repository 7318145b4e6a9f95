namespace Game.Progression.StarRoad;

/// <summary>A prize where it lies on the road. The default one is no prize.</summary>
/// <param name="DisplayNameParam">What fills the gap in its name.</param>
/// <param name="VisualPrefab">The template that shows it on the road.</param>
/// <param name="SagaMapVisualPrefab">The template that shows it on the map's button.</param>
public readonly record struct StarRoadPrize(
    int Id, int MinStarsToUnlock, string DisplayNameLocalizedKey, string DisplayNameParam, int Quantity,
    string VisualPrefab, string SagaMapVisualPrefab, string EclBundleKey);
