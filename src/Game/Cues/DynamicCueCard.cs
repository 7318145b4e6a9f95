namespace Game.Cues;

/// <summary>Shows both ends of a cue in a window that is too small for all of it.</summary>
public sealed class DynamicCueCard : Behaviour
{
    [Field] private CuePicture cueTip;
    [Field] private CuePicture cueBottom;

    public void SetCue(CueData cue)
    {
        cueTip.Show(cue);
        cueBottom.Show(cue);
    }
}
