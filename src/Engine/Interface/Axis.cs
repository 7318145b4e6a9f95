/*
 * Names two axes, X being 0 and the default, Y 1.
 */
namespace Engine.Interface;

public enum Axis { X, Y }
