using Engine.Objects;

namespace Engine.Animation;

public enum RepeatMode
{
    FromStart,
    /// <summary>Every second round runs backwards.</summary>
    BackAndForth,
    /// <summary>Each round starts where the one before ended.</summary>
    Onward,
}

/// <summary>What can be said about a tween when it is made.</summary>
public static class TweenOptions
{
    extension<T>(T tween) where T : Tween
    {
        public T WithEase(Ease ease)
        {
            tween.Ease = ease;
            return tween;
        }

        /// <summary>Lets a curve over 0 to 1 shape the movement.</summary>
        public T WithEase(Curve curve)
        {
            tween.EaseCurve = curve;
            return tween;
        }

        /// <summary>Waits before the first round.</summary>
        public T WithDelay(float seconds)
        {
            tween.Delay = seconds;
            return tween;
        }

        public T Repeat(int rounds, RepeatMode mode = RepeatMode.FromStart)
        {
            tween.Repeats = Math.Max(1, rounds);
            tween.RepeatMode = mode;
            return tween;
        }

        public T RepeatForever(RepeatMode mode = RepeatMode.FromStart)
        {
            tween.Repeats = Tween.Forever;
            tween.RepeatMode = mode;
            return tween;
        }

        /// <summary>Ends and is found with this object. Tweens of an object's own values belong to it anyway, a sequence to its first such step's.</summary>
        public T OwnedBy(EngineObject owner)
        {
            tween.Owner = owner;
            return tween;
        }

        /// <summary>Runs in real time, whatever the time scale.</summary>
        public T Unscaled()
        {
            tween.IsUnscaled = true;
            return tween;
        }

        /// <summary>Stays usable after its end, until it is killed or its owner goes.</summary>
        public T Kept()
        {
            tween.IsKept = true;
            return tween;
        }

        /// <summary>Called when the first round starts, after the delay.</summary>
        public T OnStart(Action action)
        {
            tween.Started += action;
            return tween;
        }

        /// <summary>Called after every change.</summary>
        public T OnStep(Action action)
        {
            tween.Stepped += action;
            return tween;
        }

        public T OnComplete(Action action)
        {
            tween.Completed += action;
            return tween;
        }
    }
}
