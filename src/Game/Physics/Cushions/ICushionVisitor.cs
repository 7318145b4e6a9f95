using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>Receives what a walk through the cushions meets.</summary>
public interface ICushionVisitor
{
    void VisitSegment(in CushionSegment segment);
    void VisitPoint(Vector2 point);
}
