/*
 * Checks that a picture on a SphereRenderer follows the rotation of its transform. A template
 * places the ball as a child named Face in front of a camera, the test turns that child, and Look
 * renders the scene anew to read one pixel at a point given in world units.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Drawing;

public class SphereTests
{
    private const string Picture = """
        <svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"><circle cx="50" cy="50" r="50" fill="#FF0000"/>
          <circle cx="50" cy="50" r="20" fill="#FFFFFF"/></svg>
        """;

    /// <summary>A white disc on a red ball wanders to the rim as the ball rolls, and comes up again on the other side.</summary>
    [Fact]
    public void ThePictureTurnsWithTheBall()
    {
        using TestRun run = new(("pictures/disc.svg", Picture), ("templates/Ball.json", """
            { "children": [{ "name": "Face", "SphereRenderer": { "picture": "disc", "radius": 4 } }] }
            """));
        // The camera shows ten units over these 200 pixels, which gives Look its 20 pixels a unit
        // around the centre (100, 100).
        run.Host.Size = new(200, 200);
        new SceneObject("Camera").AddComponent<Camera>();
        Transform face = EngineObject.Instantiate(Engine.Content.Templates.Get("Ball"), new Vector3(0, 0, 5), Quaternion.Identity).Transform.Find("Face");

        Assert.Equal(SKColors.White, Look(0, 0));
        Assert.Equal(SKColors.Red, Look(3, 0));
        face.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 4);
        Assert.Equal(SKColors.Red, Look(0, 0));
        // An eighth of a turn carries the middle of the white disc 4 × sin 45° ≈ 2.83 units
        // sideways.
        Assert.Equal(SKColors.White, Look(2.8f, 0));
        face.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        Assert.Equal(SKColors.White, Look(0, 0));
        // With a radius of 4, the point at 4.2 lies just off the ball and shows the background.
        Assert.Equal(SKColors.Black, Look(4.2f, 0));

        SKColor Look(float x, float y)
        {
            using SKBitmap picture = SKBitmap.Decode(run.Picture());
            // Rows count downwards, so y is subtracted: Look(2.8, 0) reads pixel (156, 100).
            return picture.GetPixel((int)(100 + x * 20), (int)(100 - y * 20));
        }
    }
}
