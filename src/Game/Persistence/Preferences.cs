namespace Game.Persistence;

/// <summary>Small values that belong to the device, whoever plays on it.</summary>
public static class Preferences
{
    public static T Get<T>(string key, T defaultValue = default) => PersistenceService.Get(key, scope: PersistenceScope.Device, defaultValue: defaultValue);
    public static void Set<T>(string key, T value) => PersistenceService.Set(key, value, scope: PersistenceScope.Device);
    public static void Delete(string key) => PersistenceService.Delete(key, scope: PersistenceScope.Device);
}
