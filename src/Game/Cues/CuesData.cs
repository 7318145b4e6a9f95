using Engine.Content;
using Engine.Drawing;

namespace Game.Cues;

/// <summary>All cues of the game, the weakest first. It is empty until they are loaded.</summary>
public sealed class CuesData : DataAsset
{
    [Field] private Sprite defaultCueSprite;

    public static CuesData Collection => Library.Get<CuesData>(nameof(CuesData));

    public IReadOnlyList<CueData> Cues { get; private set; } = [];

    /// <summary>Stands in for a picture that a cue lacks.</summary>
    public Sprite DefaultCueSprite => defaultCueSprite;

    public void Replace(IEnumerable<CueData> cues)
    {
        foreach (CueData former in Cues)
            former.UnloadSprite();
        Cues = [.. cues.Order()];
    }

    /// <summary>The first cue that fits, or null.</summary>
    public CueData Find(Func<CueData, bool> fits) => Cues.FirstOrDefault(fits);
}
