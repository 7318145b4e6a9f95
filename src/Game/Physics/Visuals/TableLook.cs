using System.Numerics;
using Engine.Drawing;
using Game.Physics.Cushions;

namespace Game.Physics.Visuals;

/// <summary>Shows the table on whose object it stands: the table itself, and below it the holes into which captured balls sink.</summary>
public sealed class TableLook : Behaviour
{
    // Balls in play lie at 0, captured ones between these two.
    private const float FrameDepth = 1, ClothDepth = 1.1f, HoleDepth = 3;

    /// <summary>What the rails follow. Needed only where the mouths of the pockets are part of the first cushion as it is written.</summary>
    [Field] private Vector2[] outline = [];
    /// <summary>Marks on the cloth. The head string runs through the first.</summary>
    [Field] private Vector2[] spots = [StandardTableShape.HeadSpot, StandardTableShape.FootSpot];
    /// <summary>Themes know it by its name.</summary>
    [Field] private Material cloth;

    private Texture clothDrawing, frameDrawing;

    protected override void Begin()
    {
        TableProperties table = GetComponent<TableProperties>();
        TableDrawing drawing = new(table, outline.Length > 0 ? outline : GetComponentInChildren<Cushion>().GetPoints(), spots);
        clothDrawing = Texture.FromSvg(drawing.DrawCloth(), "Cloth");
        frameDrawing = Texture.FromSvg(drawing.DrawFrame(), "Frame");
        Show(ToSprite(clothDrawing), new Vector3(0, 0, ClothDepth)).Material = cloth;
        Show(ToSprite(frameDrawing), new Vector3(0, 0, FrameDepth));
        foreach (Pocket pocket in table.GetPockets())
            Show(Pictures.Get("pocket"), new Vector3(pocket.Position, HoleDepth)).Size = new Vector2(pocket.Radius * TableDrawing.RingSize);
    }

    protected override void Teardown()
    {
        Destroy(clothDrawing);
        Destroy(frameDrawing);
    }

    private static Sprite ToSprite(Texture drawing) =>
        new(drawing, new Rectangle(0, 0, drawing.Width, drawing.Height), new Vector2(0.5f), TableDrawing.PixelsPerUnit);

    private SpriteRenderer Show(Sprite sprite, Vector3 position)
    {
        SceneObject shown = new(sprite.Name);
        shown.Transform.SetParent(Transform, false);
        shown.Transform.Position = position;
        SpriteRenderer renderer = shown.AddComponent<SpriteRenderer>();
        renderer.Sprite = sprite;
        return renderer;
    }
}
