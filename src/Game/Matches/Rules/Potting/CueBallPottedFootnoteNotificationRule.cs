/*
 * Chooses a localized text by the configured punishment and shows it as a footnote at once when
 * the cue ball drops, without waiting for the balls to rest.
 */
using Game.Localization;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>Tells the player what a potted cue ball costs.</summary>
public sealed class CueBallPottedFootnoteNotificationRule : CueBallPottedRule
{
    /// <summary>Holds an <see cref="IFootnoteNotification"/>.</summary>
    [Field] private SceneObject footnoteNotificationTemplate;

    protected override void OnCueBallPotted(Ball cueBall)
    {
        // A punishment other than these three gives an empty text, which the check below turns
        // into no footnote at all.
        string message = Punishment switch
        {
            RedoPunishment => LocalizationService.GetLocalizedText("cue_ball_pot_notification_group_default"),
            TurnPunishment => string.Format(LocalizationService.GetLocalizedText("cue_ball_pot_notification_decreate_turn"), "-1"),
            StreakPunishment => LocalizationService.GetLocalizedText("cue_ball_pot_notification_break_streak"),
            _ => ""
        };
        if (message.Length > 0 && footnoteNotificationTemplate != null) Footnote.Say(footnoteNotificationTemplate, message);
    }
}
