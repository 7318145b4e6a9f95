using System.Collections;
using Game.Ads;
using Game.App.Content;

namespace Game.Matches;

/// <summary>On the way from the table, counts the match towards the next ad break, and shows that if it is due.</summary>
public sealed class MatchAdBreak : DataAsset, ISceneBreak
{
    [Field] private InterstitialAdPlacement gameplayInterstitial;

    public IEnumerator Play()
    {
        MatchState state = MatchVariables.Instance.CurrentMatchState.Value;
        if (state == MatchState.Won || state == MatchState.Quit || state == MatchState.LossPopup || state == MatchState.LossOutOfTurns)
            gameplayInterstitial.UpdateLastMatchScore(wasWon: state == MatchState.Won);
        return gameplayInterstitial.ShowIfMeetRequirementsEnumerator(autoHideADBreak: false);
    }

    public void Hide() => gameplayInterstitial.HideIfShowingAdBreak(instant: true);
}
