using Engine.Drawing;

namespace Game.DebugTools.Overlays;

/// <summary>What the <see cref="TableEditorView"/> draws, and in which colours.</summary>
public sealed class TableEditorSettings : DataAsset
{
    /// <summary>The cushions with the pockets cut into them.</summary>
    [Field] public bool DrawCushionLine { get; private set; } = true;
    [Field] public Color CushionLineColor { get; private set; } = new(1, 0, 1);
    /// <summary>The cushions as they were designed.</summary>
    [Field] public bool DrawOriginalPhysics { get; private set; }
    [Field] public Color OriginalPhysicsLineColor { get; private set; } = Color.White;
    /// <summary>Where a ball's centre is when it touches a cushion.</summary>
    [Field] public bool DrawPhysicsLine { get; private set; } = true;
    [Field] public Color PhysicsLineColor { get; private set; } = new(0, 1, 1);
    [Field] public bool DrawPhysicsGrid { get; private set; } = true;
    [Field] public Color PhysicsGridColor { get; private set; } = Color.White;
    /// <summary>The cell in which each ball lies.</summary>
    [Field] public bool DrawBallGridPosition { get; private set; } = true;
    [Field] public Color BallGridPositionColor { get; private set; } = new(0, 1, 0, 0.25f);
    [Field] public bool DrawCutterLines { get; private set; } = true;
    [Field] public Color CutterLinesColor { get; private set; } = new(1, 0, 0);
    [Field] public bool DrawKeyholePolygon { get; private set; } = true;
    [Field] public Color KeyholePolygonColor { get; private set; } = new(0, 1, 0);
    /// <summary>The mouth of each keyhole, in cyan, or in red where its jaws differ in length.</summary>
    [Field] public bool KeyholeCutLine { get; private set; } = true;
    /// <summary>Where balls may appear that have not come yet.</summary>
    [Field] public bool DrawSpawnBallsRadius { get; private set; } = true;
    [Field] public Color SpawnBallsRadiusColor { get; private set; } = Color.White;
    [Field] public Color TargetPocketsConvenientColor { get; private set; } = new(1, 0.92156863f, 0.015686275f);
    [Field] public Color TargetPocketsInconvenientColor { get; private set; } = new(1, 0, 0);
}
