using System.Numerics;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>Ready-made tweens of a transform. They belong to it.</summary>
public static class TransformTweens
{
    extension(Transform transform)
    {
        public ValueTween MoveTo(Vector3 position, float seconds) =>
            Make(transform, static t => new(t.Position, 0), static (t, value) => t.Position = Three(value), new(position, 0), seconds);

        public ValueTween LocalMoveTo(Vector3 position, float seconds) => LocalMove(transform, position, seconds);

        public ValueTween ScaleTo(float scale, float seconds) => transform.ScaleTo(new Vector3(scale), seconds);

        public ValueTween ScaleTo(Vector3 scale, float seconds) => Scale(transform, scale, seconds);

        /// <summary>Turns by degrees counter-clockwise, on top of the present angle.</summary>
        public ValueTween RotateBy(float degrees, float seconds) =>
            Make(transform, static t => new(t.LocalAngle, 0, 0, 0), static (t, value) => t.LocalAngle = value.X, new(degrees, 0, 0, 0), seconds).Relative();

        /// <summary>Jumps to a local position in one arc.</summary>
        public ValueTween JumpTo(Vector3 position, float height, float seconds)
        {
            ValueTween<Transform> jump = LocalMove(transform, position, seconds);
            jump.Detour = share => new(0, 4 * height * share * (1 - share), 0, 0);
            return jump;
        }

        /// <summary>Moves at an even speed along a path in local coordinates.</summary>
        public ValueTween Follow(CubicPath path, float seconds)
        {
            ValueTween tween = Tween.Value(0, 1, seconds, share => transform.LocalPosition = path.AtDistance(share));
            return tween.OwnedBy(transform);
        }

        /// <summary>Swells and shrinks around the present scale until the blow has died away.</summary>
        /// <param name="vibrations">How often it swings out and back.</param>
        /// <param name="elasticity">How far it swings to the other side, from 0 to 1.</param>
        public ValueTween PunchScale(float strength, float seconds, int vibrations = 1, float elasticity = 1)
        {
            ValueTween<Transform> punch = Scale(transform, Vector3.Zero, seconds);
            punch.Detour = share =>
            {
                float swing = MathF.Sin(share * vibrations * MathF.Tau) * (1 - share) * strength;
                return new(new Vector3(swing < 0 ? swing * elasticity : swing), 0);
            };
            return punch.Relative();
        }
    }

    private static ValueTween<Transform> LocalMove(Transform transform, Vector3 position, float seconds) =>
        Make(transform, static t => new(t.LocalPosition, 0), static (t, value) => t.LocalPosition = Three(value), new(position, 0), seconds);

    private static ValueTween<Transform> Scale(Transform transform, Vector3 scale, float seconds) =>
        Make(transform, static t => new(t.LocalScale, 0), static (t, value) => t.LocalScale = Three(value), new(scale, 0), seconds);

    private static ValueTween<Transform> Make(
        Transform transform, Func<Transform, Vector4> read, Action<Transform, Vector4> write, Vector4 goal, float seconds) =>
        new ValueTween<Transform>(transform, read, write, goal, seconds).OwnedBy(transform);

    private static Vector3 Three(Vector4 value) => new(value.X, value.Y, value.Z);
}
