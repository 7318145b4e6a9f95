/*
 * Tells two kinds of pocket apart by fixed numeric values.
 */
namespace Game.Physics;

public enum PocketType { SidePocket = 0, CornerPocket = 1 }
