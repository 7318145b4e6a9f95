using Game.Audio;

namespace Game.Presentation.Popups;

/// <summary>The sounds that the clips of a win call for.</summary>
public sealed class WinSoundController : Behaviour
{
    [Field] private AudioEvent applauseSound;
    [Field(Least = 3)] private AudioEvent[] starSounds = [];

    public void PlayApplause() => applauseSound.Trigger(1);
    public void PlayStar1() => starSounds[0].Trigger(1);
    public void PlayStar2() => starSounds[1].Trigger(1);
    public void PlayStar3() => starSounds[2].Trigger(1);
}

/// <summary>Shows an empty place for each star that was not won.</summary>
public sealed class PopupStars : Behaviour
{
    [Field] private SceneObject[] starsOff = [];

    public void ShowStars(int numStars)
    {
        for (int i = 0; i < starsOff.Length; i++) starsOff[i].SetActive(i >= numStars);
    }
}
