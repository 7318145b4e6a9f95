using Game.Configuration.Tables;
using Game.Variables;

namespace Game.UI.Bindings;

/// <summary>Shows its object only once the player has reached the level at which a feature comes, or only before.</summary>
public sealed class ChangeStateOnLevelUnlock : Behaviour
{
    [Field] private LevelUnlockablesEntityObserver unlockablesEntityObserver;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private bool showOnCondition = true;
    /// <summary>A feature that the player has been taught is there, whatever the level.</summary>
    [Field(Optional = true)] private BoolVariable alsoWhen;

    private bool IsUnlocked =>
        alsoWhen != null && alsoWhen.Value || unlockablesEntityObserver.Entity is { } feature && maximumUnlockedLevel.Value + 1 >= feature.LevelUnlock;

    protected override void Activate() => SceneObject.SetActive(IsUnlocked == showOnCondition);
}
