using Engine.Drawing;

namespace Game.DebugTools.Overlays;

/// <summary>What the <see cref="TableEditorView"/> draws, and in which colours.</summary>
public sealed class TableEditorSettings : DataAsset
{
    /// <summary>The cushions as they were designed.</summary>
    [Field] public bool DrawCushionLine { get; private set; } = true;
    [Field] public Color CushionLineColor { get; private set; } = new(1, 0, 1);
    /// <summary>The regulation table, to compare with.</summary>
    [Field] public bool DrawOriginalPhysics { get; private set; }
    [Field] public Color OriginalPhysicsLineColor { get; private set; } = Color.White;
    /// <summary>The cushions as the balls meet them, with the pockets cut in.</summary>
    [Field] public bool DrawPhysicsLine { get; private set; } = true;
    [Field] public Color PhysicsLineColor { get; private set; } = new(0, 1, 1);
    [Field] public bool DrawPhysicsGrid { get; private set; } = true;
    [Field] public Color PhysicsGridColor { get; private set; } = Color.White;
    /// <summary>The cell in which each ball lies.</summary>
    [Field] public bool DrawBallGridPosition { get; private set; } = true;
    [Field] public Color BallGridPositionColor { get; private set; } = new(0, 1, 0, 0.25f);
    /// <summary>The cells and cushions that are searched along the cue.</summary>
    [Field] public bool DrawCueBallPrediction { get; private set; } = true;
    [Field] public Color CueBallPredictionColor { get; private set; } = new(1, 1, 0, 0.25f);
    /// <summary>The ends of those cushions, each with a ball's radius.</summary>
    [Field] public bool DrawCueBallContactSpheres { get; private set; } = true;
    [Field] public Color ContactSpheresColor { get; private set; } = new(0, 1, 0);
    /// <summary>The way on which each pocket leads a captured ball off.</summary>
    [Field] public bool DrawAccelerationLine { get; private set; }
    [Field] public Color AccelerationLineColor { get; private set; } = new(1, 0, 0);
    [Field] public bool DrawCutterLines { get; private set; } = true;
    [Field] public Color CutterLinesColor { get; private set; } = new(1, 0, 0);
    [Field] public bool DrawKeyholePolygon { get; private set; } = true;
    [Field] public Color KeyholePolygonColor { get; private set; } = new(0, 1, 0);
    /// <summary>The mouth of each keyhole, in cyan, or in red where its jaws differ in length.</summary>
    [Field] public bool KeyholeCutLine { get; private set; } = true;
    /// <summary>Where each keyhole would sit straight, and in red how far it is from there.</summary>
    [Field] public bool KeyholeRotationHelpers { get; private set; }
    /// <summary>Off, the discs in the keyholes are hidden while the layout is drawn.</summary>
    [Field] public bool UseKeyholeMask { get; private set; } = true;
    /// <summary>Where balls may appear that have not come yet.</summary>
    [Field] public bool DrawSpawnBallsRadius { get; private set; } = true;
    [Field] public int SpawnBallsRadiusPoints { get; private set; } = 20;
    [Field] public Color SpawnBallsRadiusColor { get; private set; } = Color.White;
    [Field] public Color TargetPocketsConvenientColor { get; private set; } = new(1, 0.92156863f, 0.015686275f);
    [Field] public Color TargetPocketsInconvenientColor { get; private set; } = new(1, 0, 0);
}
