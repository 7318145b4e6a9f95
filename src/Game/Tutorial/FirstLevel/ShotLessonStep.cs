using Game.Analytics.Events;
using Game.Matches;
using Game.Shot;
using Game.Tutorial.Popups;
using Game.Variables;

namespace Game.Tutorial.FirstLevel;

/// <summary>A step of the first lesson, which says when the power bar is there.</summary>
public abstract class ShotLessonStep : FTUEPopupStep
{
    [Field] private TransformVariable cueFrameTransform;

    protected static MatchVariables Shared => MatchVariables.Instance;
    protected static ShotVariables Shot => ShotVariables.Instance;
    protected static Cue Cue => (Cue)Shared.CurrentCue.Value;
    protected CueFrame PowerBar => cueFrameTransform.Value.GetComponent<CueFrame>();
}

/// <summary>The guide says hello.</summary>
public sealed class FTUEWelcomePopup : FTUEPopupStep
{
    [Field] private FTUEImplementation ftueImplementation;
    [Field] private FTUEStep seesWelcomePopupStep;

    protected override void Begin() => ftueImplementation.QueueWithStep(seesWelcomePopupStep);
}
