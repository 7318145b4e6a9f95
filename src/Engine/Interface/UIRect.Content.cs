using System.Numerics;
using Engine.Content;
using Engine.Drawing;

namespace Engine.Interface;

/// <summary>How content places a rectangle, and where pointers touch it.</summary>
public partial class UIRect
{
    private static readonly Dictionary<string, Vector4> presets = new()
    {
        ["center"] = new(0.5f, 0.5f, 0.5f, 0.5f),
        ["left"] = new(0, 0.5f, 0, 0.5f),
        ["right"] = new(1, 0.5f, 1, 0.5f),
        ["top"] = new(0.5f, 1, 0.5f, 1),
        ["bottom"] = new(0.5f, 0, 0.5f, 0),
        ["top-left"] = new(0, 1, 0, 1),
        ["top-right"] = new(1, 1, 1, 1),
        ["bottom-left"] = new(0, 0, 0, 0),
        ["bottom-right"] = new(1, 0, 1, 0),
        ["stretch"] = new(0, 0, 1, 1),
        ["stretch-left"] = new(0, 0, 0, 1),
        ["stretch-right"] = new(1, 0, 1, 1),
        ["stretch-top"] = new(0, 1, 1, 1),
        ["stretch-bottom"] = new(0, 0, 1, 0),
        ["stretch-x"] = new(0, 0.5f, 1, 0.5f),
        ["stretch-y"] = new(0.5f, 0, 0.5f, 1),
    };

    /// <summary>Finds the point of the rectangle's plane, in local units, that lies under a point of the screen.</summary>
    /// <param name="camera">The camera of the canvas, or null if it lies over everything.</param>
    public bool TryGetLocalPoint(Vector2 screenPoint, Camera camera, out Vector2 point)
    {
        point = default;
        Matrix4x4 m = ToWorld;
        if (!Matrix3x2.Invert(new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42), out Matrix3x2 toLocal)) return false;
        Vector3 world = camera != null ? camera.ScreenToWorld(screenPoint) : new(screenPoint, 0);
        point = Vector2.Transform(new(world.X, world.Y), toLocal);
        return true;
    }

    /// <summary>
    /// Reads "anchor": a name such as "top-left" or "stretch", a point or [left, bottom, right, top]; "position" and "size";
    /// "pivot"; "edges": the distances from the anchors' edges, [left, bottom, right, top] or one for all.
    /// </summary>
    protected internal override bool ReadPlacement(string key, ContentNode node, ContentReader reader)
    {
        switch (key)
        {
            case "anchor":
                ReadAnchor(node, reader);
                return true;
            case "pivot":
                Pivot = reader.Read<Vector2>(node);
                return true;
            case "position":
                Vector3 position = reader.Read<Vector3>(node);
                AnchoredPosition = new(position.X, position.Y);
                depth = position.Z;
                return true;
            case "size":
                SizeDelta = reader.Read<Vector2>(node);
                return true;
            case "edges":
                Vector4 edges = node.Kind == NodeKind.Number ? new((float)node.Number) : reader.Read<Vector4>(node);
                OffsetMin = new(edges.X, edges.Y);
                OffsetMax = new(-edges.Z, -edges.W);
                return true;
            default:
                return base.ReadPlacement(key, node, reader);
        }
    }

    private void ReadAnchor(ContentNode node, ContentReader reader)
    {
        Vector4 anchor;
        if (node.Kind == NodeKind.Text)
        {
            if (!presets.TryGetValue(node.Text, out anchor))
            {
                reader.Report(node, $"There is no anchor \"{node.Text}\". Use one of {string.Join(", ", presets.Keys)}, or numbers.");
                return;
            }
        }
        else if (node.Items.Count == 2) anchor = new(reader.Read<Vector2>(node), 0, 0) { Z = (float)node.Items[0].Number, W = (float)node.Items[1].Number };
        else anchor = reader.Read<Vector4>(node);
        AnchorMin = new(anchor.X, anchor.Y);
        AnchorMax = new(anchor.Z, anchor.W);
        // Along a stretched side the size is what is added to the space between the anchors: nothing, unless told.
        SizeDelta = new(anchor.X == anchor.Z ? sizeDelta.X : 0, anchor.Y == anchor.W ? sizeDelta.Y : 0);
    }
}
