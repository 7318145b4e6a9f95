using Engine.Interface;
using Game.Cues;

namespace Game.Accounts.Friends;

/// <summary>One side of the comparison: who it is, their cue, and their figures one after the other.</summary>
public sealed class PublicPlayerProgressGUI : Behaviour
{
    [Field] private RawImage avatar;
    [Field] private Label playerName;
    [Field] private Label cueName;
    [Field] private CuePicture cue;
    [Field] private CueVisualStatistics cueStatistics;
    /// <summary>One for each <see cref="Metric"/>, in their order.</summary>
    [Field(Least = 7)] private ComparisonFigure[] figures = [];
    [Field] private float intervalBetweenItems = 0.2f;

    private ComparableProfile shown;

    /// <summary>Where the two are level, neither is ahead.</summary>
    public void Show(ComparableProfile profile, ComparableProfile other, float startDelay)
    {
        shown = profile;
        playerName.Text = profile.DisplayName;
        cueName.Text = profile.CueData.LocalizedName;
        cue.Show(profile.CueData);
        cueStatistics.SetData(profile.CueData);
        foreach (Metric metric in Enum.GetValues<Metric>())
            figures[(int)metric].CountUp(profile[metric], profile[metric] > other[metric], startDelay + (int)metric * intervalBetweenItems);
        ShowPicture(profile);
    }

    public void SkipAnimations()
    {
        foreach (ComparisonFigure figure in figures) figure.Complete();
    }

    private async void ShowPicture(ComparableProfile profile)
    {
        avatar.Texture = FacebookFriendsService.Instance.GetFallbackProfilePictureTexture();
        var picture = await profile.PictureLoadAsync;
        if (avatar != null && shown == profile) avatar.Texture = picture;
    }
}
