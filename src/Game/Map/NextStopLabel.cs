using Game.Levels;
using Game.Localization;
using Game.Variables;

namespace Game.Map;

/// <summary>Names the city that the player has reached, as soon as the world is known.</summary>
public sealed class NextStopLabel : Behaviour
{
    [Field] private WorldLayoutVariable currentWorldLayout;
    [Field] private IntVariable maximumUnlockedLevel;

    protected override void Begin() => currentWorldLayout.Follow(this, Show);

    private void Show(WorldLayoutData world)
    {
        if (world != null) GetComponent<LocalizedText>().LocalizationKey = world.FindCity(world.GetLevel(maximumUnlockedLevel.Value)).NameToLocalize;
    }
}
