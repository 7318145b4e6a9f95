namespace Game.Configuration;

/// <summary>Lets tables be read from the first moment on, until the start-up chooses its own environment.</summary>
[StartHooks]
internal static class ConfigurationStart
{
    [BeforeFirstScene]
    private static void Install() => ConfigurationService.Setup(new JsonConfigurationLoader(new AddressablesConfigurationReader(Environments.Production)));
}
