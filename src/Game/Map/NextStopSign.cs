using Engine.Interface;
using Game.Levels;
using Game.Localization;
using Game.Variables;

namespace Game.Map;

/// <summary>
/// Names the city that the player has reached, as soon as the world is known.
/// The poster behind shows the first; any other comes as a postcard.
/// </summary>
public sealed class NextStopSign : Behaviour
{
    [Field] private WorldLayoutVariable currentWorldLayout;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private SceneObject postcard;
    [Field] private Image photo;

    protected override void Begin() => currentWorldLayout.Follow(this, Show);

    private void Show(WorldLayoutData world)
    {
        if (world == null) return;
        CityLayout city = world.FindCity(world.GetLevel(maximumUnlockedLevel.Value));
        GetComponent<LocalizedText>().LocalizationKey = city.NameToLocalize;
        photo.Sprite = city.PolaroidPicture;
        postcard.SetActive(world.GetCityId(city) > 0);
    }
}
