/*
 * Shows a single prize: StarRoadSystem.CollectPrize opens it and calls ShowPopup with an id, and
 * the prize found is kept until Collect hands it back to StarRoadSystem.
 */
using Engine.Interface;
using Game.Audio;
using Game.UI.Popups;

namespace Game.Progression.StarRoad;

/// <summary>Shows a prize large, and gives it at the press of its button.</summary>
public sealed class StarRoadRewardPopup : Popup
{
    [Field] private UIRect prizeParent;
    [Field] private Label prizeName;
    [Field] private AudioEvent prizeSound;

    private StarRoadPrize prize;

    public void ShowPopup(int prizeId)
    {
        // A prize already held turns a second call away, so the sound and the picture come once.
        if (prize != default) return;
        prizeSound.Trigger(1);
        prize = StarRoadSystem.Instance.GetPrize(prizeId);
        StarRoadPrizeVisualRepresentation picture = StarRoadSystem.Instance.ShowPrize(prize, prize.VisualPrefab, prizeParent);
        prizeName.Text = picture != null ? picture.PrizeName : StarRoadSystem.GetPrizeName(prize);
    }

    /// <summary>Called by its button.</summary>
    public void Collect()
    {
        StarRoadSystem.Instance.PrizeCollected(prize);
        ClosePopup();
    }
}
