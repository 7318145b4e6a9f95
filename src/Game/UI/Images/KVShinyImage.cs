using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Images;

/// <summary>A picture that is crossed by the shine of a larger frame, so that one sweep runs on over all pictures in it.</summary>
public sealed class KVShinyImage : SpriteGraphic
{
    [Field(Optional = true)] private UIRect shineReferenceFrame;
    [Field] private bool preserveAspect;

    /// <summary>The frame that the shine crosses; the picture's own rectangle unless set.</summary>
    public UIRect ShineReferenceFrame
    {
        get => shineReferenceFrame != null ? shineReferenceFrame : UIRect;
        set
        {
            if (shineReferenceFrame == value) return;
            shineReferenceFrame = value;
            SetAllDirty();
        }
    }

    public bool PreserveAspect
    {
        get => preserveAspect;
        set
        {
            if (preserveAspect == value) return;
            preserveAspect = value;
            SetVerticesDirty();
        }
    }

    protected override void BuildMesh(Mesh mesh)
    {
        if (Sprite == null) return;
        Span<Vector3> frame = stackalloc Vector3[4], own = stackalloc Vector3[4];
        ShineReferenceFrame.GetWorldCorners(frame);
        UIRect.GetWorldCorners(own);

        Rectangle place = preserveAspect ? FitSprite(UIRect.Rect) : UIRect.Rect;
        Vector4 uv = Sprite.OuterUV;
        mesh.AddVertex(place.Min, Color, new(uv.X, uv.Y), InFrame(frame, own[0]));
        mesh.AddVertex(new(place.Left, place.Top), Color, new(uv.X, uv.W), InFrame(frame, own[1]));
        mesh.AddVertex(place.Max, Color, new(uv.Z, uv.W), InFrame(frame, own[2]));
        mesh.AddVertex(new(place.Right, place.Bottom), Color, new(uv.Z, uv.Y), InFrame(frame, own[3]));
        mesh.AddTriangle(0, 1, 2);
        mesh.AddTriangle(2, 3, 0);
    }

    /// <summary>Where a world point lies in the frame: (0, 0) at its bottom left, (1, 1) at its top right.</summary>
    private static Vector2 InFrame(ReadOnlySpan<Vector3> frame, Vector3 point)
    {
        Vector3 share = (point - frame[0]) / (frame[2] - frame[0]);
        return new(share.X, share.Y);
    }
}
