using System.Numerics;
using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>Shows the table on whose object it stands: the table itself, and below it the holes into which captured balls sink.</summary>
public sealed class TableLook : Behaviour
{
    // Balls in play lie at 0, captured ones between these two.
    private const float FrameDepth = 1, ClothDepth = 1.1f, HoleDepth = 3;

    [Field] private Vector2 area = new(StandardTableShape.TableLength, StandardTableShape.TableWidth);
    [Field] private float pocketSize = 17;

    /// <summary>Themes know it by its name.</summary>
    [Field] private Material cloth;

    private Texture clothDrawing, frameDrawing;

    protected override void Begin()
    {
        TableProperties table = GetComponent<TableProperties>();
        TableDrawing drawing = new(table, area, pocketSize);
        clothDrawing = Texture.FromSvg(drawing.DrawCloth(), "Cloth");
        frameDrawing = Texture.FromSvg(drawing.DrawFrame(), "Frame");
        Show(ToSprite(clothDrawing), new Vector3(0, 0, ClothDepth)).Material = cloth;
        Show(ToSprite(frameDrawing), new Vector3(0, 0, FrameDepth));
        foreach (Pocket pocket in table.GetPockets()) Show(Pictures.Get("pocket"), new Vector3(pocket.Position, HoleDepth)).Size = new Vector2(pocketSize);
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
