using System.Collections;
using Game.App;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Localization;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.StartUp;

/// <summary>Loads the texts of the language the player chose, else of the device's, else English ones. Needs the tables.</summary>
public sealed class InitializeLocalizationOperation : LoadOperation
{
    [Field] private StringVariable currentLanguage;
    /// <summary>The cloud's save may hold another choice.</summary>
    [Field] private ScriptableEvent finishedRemoteCloudSync;

    protected override IEnumerator LoadInternalEnumerator()
    {
        finishedRemoteCloudSync.OnTriggered -= RunAgain;
        finishedRemoteCloudSync.OnTriggered += RunAgain;
        List<string> offered = [LocalizationUtils.English]; // whatever became of the table
        Guard.Call(() => offered.AddRange(ConfigurationService.Get<Languages>().Keys));
        LanguageBuilderFromAddressable builder = new(offered);
        string language = currentLanguage.Value;
        if (string.IsNullOrEmpty(language)) language = KRXLocalizationUtils.GetLocalizedLanguage(LocalizationUtils.SystemLanguageCode, builder);
        if (!builder.IsLanguageLocalized(language)) currentLanguage.Value = language = LocalizationUtils.English;
        yield return DefaultLocalizationService.BuildAndSetAsImplementationAsync(builder, LocalizationUtils.English, language);
    }

    private void RunAgain() => ResetOperation(force: true);
}
