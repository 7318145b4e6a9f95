using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Players;

namespace Game.Map.Cities;

/// <summary>Gives a launcher the lock and the prize of the city that begins with it, until that city has been opened.</summary>
public sealed class CityPrizeController : Behaviour
{
    [Field] private CityLock lockTemplate;
    [Field] private CityPrize prizeTemplate;
    [Field] private Transform cityLockPlaceholder;
    /// <summary>Lifts a gate out of the fog.</summary>
    [Field] private Canvas canvas;
    [Field] private PlayerData playerData;

    private CityLock cityLock;
    private Tween cityUnlockDelayedCall;

    public CityPrize Prize { get; private set; }
    public bool HasLock => cityLock != null;
    public bool IsClosed => HasLock && !cityLock.IsOpen;

    public void Initialize(LevelSettings level)
    {
        CityLayout city = WorldLayoutService.Instance.WorldLayoutData.FindCity(level);
        if (city == null)
        {
            Log.Error($"Couldn't find city for level {level.DisplayName}");
            return;
        }
        bool isShut = level.LevelNumber > playerData.MaximumUnlockedLevel.Value || level.LevelNumber == playerData.UnlockingLevel.Value;
        if (city.Levels[0] != level || !isShut) return;
        cityLock = Instantiate(lockTemplate, cityLockPlaceholder);
        cityLock.SetCityName(city.NameToLocalize);
        Prize = Instantiate(prizeTemplate, cityLockPlaceholder);
        canvas.OverrideSorting = true;
    }

    /// <summary>Steps of a routine that open the lock after some seconds, and end when it is open.</summary>
    public IEnumerator HandleCityUnlock(float delay)
    {
        cityUnlockDelayedCall = Tween.Call(delay, cityLock.PlayUnlock).Unscaled().OwnedBy(cityLock);
        while (IsClosed) yield return null;
    }

    public void SkipCityUnlockAnimation()
    {
        if (!HasLock) return;
        if (cityUnlockDelayedCall is { IsPlaying: true }) cityUnlockDelayedCall.Complete();
        cityLock.SkipUnlockAnimation();
    }

    public void Clear()
    {
        if (!HasLock) return;
        DestroyNow(cityLock.SceneObject);
        DestroyNow(Prize.SceneObject);
        canvas.OverrideSorting = false;
    }
}
