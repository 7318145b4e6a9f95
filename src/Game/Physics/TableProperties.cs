using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics;

/// <summary>The shape of a table: its cushions, its pockets and the spots on its long axis.</summary>
public abstract class TableProperties : Behaviour
{
    private const float SmallestCell = 10;
    /// <summary>The largest radius that balls may have.</summary>
    public const float StandardBallRadius = 3.8004751f;

    private CushionLinesContainer container;

    public abstract IReadOnlyList<CushionDefinition> GetCushions();
    public abstract IReadOnlyList<Pocket> GetPockets();
    public abstract Vector2 GetHeadSpot();
    public abstract Vector2 GetCenterSpot();
    public abstract Vector2 GetFootSpot();

    /// <summary>The grid over the cushions, made when it is first asked for.</summary>
    public CushionLinesContainer Container => container ??= CushionLinesContainer.Create(GetCushions(), SmallestCell, StandardBallRadius);
}
