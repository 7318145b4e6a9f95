using Engine.Interface;

namespace Game.Cues;

/// <summary>Shows a cue in the image beside it. A picture that comes after another cue was asked for is dropped.</summary>
public sealed class CuePicture : Behaviour
{
    private CueData wanted;

    /// <param name="cue">Null shows nothing.</param>
    public void Show(CueData cue)
    {
        wanted = cue;
        Image image = GetComponent<Image>();
        image.Enabled = false;
        if (cue == null) return;

        cue.LoadSpriteAsync(sprite =>
        {
            if (image == null || wanted != cue) return;
            image.Sprite = sprite;
            image.Enabled = true;
        });
    }
}
