/*
 * Answers the questions that campaigns ask about the player by number. Execute picks the answer
 * from the method number and the first parameter, whose type must match: method 30 with a text
 * instead of an int gives null, as does an unknown number. The values are read afresh at each call
 * from the variables in the support asset, the wallet, the A/B tests and the user properties. Two
 * debug actions write a user property so that payers and non payers can be tried out.
 */
using System.Globalization;
using Game.Analytics;
using Game.Configuration.ABTests;
using Game.Core;
using Game.Debug;
using Game.Economy;
using Game.Levels;
using Game.Promotions.Delegates;
using Game.Variables;

namespace Game.Promotions.Wiring;

/// <summary>Where offers read about the player.</summary>
public sealed class KRXPromoDataAccessDelegateSupport : DataAsset
{
    /// <summary>
    /// Stored counting from zero, as is the last played level. Execute adds 1 before it hands
    /// either to a campaign, so a stored 9 is told as 10.
    /// </summary>
    [Field] private IntVariable maxUnlockedLevel;
    [Field] private IntVariable lastPlayedLevel;
    [Field] private StringVariable localization;
    [Field] private StringVariable loginType;
    [Field] private StringVariable tallyonId;
    [Field] private IntVariable contentBuildNumber;
    [Field] private IntVariable playerBuildNumber;
    [Field] private IntVariable failsCounter;
    [Field] private RuntimeProperties tallyonProperties;

    public IntVariable MaxUnlockedLevel => maxUnlockedLevel;
    public IntVariable LastPlayedLevel => lastPlayedLevel;
    public StringVariable Localization => localization;
    public StringVariable LoginType => loginType;
    public StringVariable TallyonId => tallyonId;
    public IntVariable ContentBuildNumber => contentBuildNumber;
    public IntVariable PlayerBuildNumber => playerBuildNumber;
    public IntVariable FailsCounter => failsCounter;
    public RuntimeProperties TallyonProperties => tallyonProperties;
}

/// <summary>What offers may know about the player. Campaigns ask by these numbers, so they never change. Levels count from 1.</summary>
public sealed class KRXPromoDataAccessDelegate(KRXPromoDataAccessDelegateSupport support) : IDataAccessDelegate
{
    /// <summary>Where a parameter is missing or a text is no number, there is no value.</summary>
    public object Execute(int methodId, object[] parameters) => (methodId, parameters?.FirstOrDefault()) switch
    {
        (10, _) => support.MaxUnlockedLevel.Value + 1,
        (20, _) => UserIdAtPosition(UserId.Length - 1),
        (30, int position) => UserIdAtPosition(position),
        (40, _) => ClientVersion(0),
        (50, _) => ClientVersion(1),
        (60, _) => ClientVersion(2),
        (70, _) => (int)EconomyWrapper.GetProductAmountInWallet(EconomyWrapper.CoinProduct()),
        (80, string productId) => (int)ProductAmount(productId),
        (90, string productId) => ProductAmount(productId) > 0,
        (100, _) => DeviceInfo.Platform,
        (110, _) => support.Localization.Value,
        (120, _) => support.LoginType.Value,
        (130, _) => support.PlayerBuildNumber.Value,
        (140, _) => support.ContentBuildNumber.Value,
        (150, _) => support.LastPlayedLevel.Value + 1,
        (160, _) => support.FailsCounter.Value,
        (170, string test) => ABTestService.GetUserGroup(test),
        (180, _) => EntryFee(support.MaxUnlockedLevel),
        (190, _) => EntryFee(support.LastPlayedLevel),
        (400, string name) when int.TryParse(UserProperty(name, "0"), CultureInfo.InvariantCulture, out int whole) => whole,
        (410, string name) when float.TryParse(UserProperty(name, "0"), CultureInfo.InvariantCulture, out float number) => number,
        (420, string name) => UserProperty(name, "default"),
        (430, string name) => string.Equals(UserProperty(name, "false"), "true", StringComparison.OrdinalIgnoreCase),
        _ => null,
    };

    /// <summary>
    /// A missing id counts as an empty one. Method 20 then asks for position -1 and gets -1 instead
    /// of failing. With the id "A7", methods 20 and 30 at position 1 both give 55.
    /// </summary>
    private string UserId => support.TallyonId.Value ?? "";

    /// <summary>
    /// Writes the text "1" to the property, where its counterpart below writes "0".
    /// </summary>
    [DebuggableAction("Set User To Payer")]
    public void SetUserToPayer() => SetMedianPurchase("1", "User is now defined as payer");

    [DebuggableAction("Set User To Non Payer")]
    public void SetUserToNonPayer() => SetMedianPurchase("0", "User is now defined as non payer");

    /// <summary>
    /// Parts are split at the dots and stay text: "1.42.3" gives "42" for part 1. A part that the
    /// version lacks gives null.
    /// </summary>
    private static string ClientVersion(int part) => Application.Version.Split('.').ElementAtOrDefault(part);

    /// <summary>
    /// A product that the catalogue does not know counts as 0, so method 80 answers 0 and method 90
    /// answers false.
    /// </summary>
    private static long ProductAmount(string productId) =>
        EconomyWrapper.GetProduct(productId) is { } product ? EconomyWrapper.GetProductAmountInWallet(product) : 0;

    /// <summary>
    /// Passes the level on as stored, without the 1 that methods 10 and 150 add, because the layout
    /// is asked by the stored number. Adding it here would give the fee of the following level.
    /// </summary>
    private static int EntryFee(IntVariable level) => (int)WorldLayoutService.Instance.WorldLayoutData.GetLevel(level.Value).CoinEntryCost();

    /// <summary>The code of the character, so that "7" is 55.</summary>
    private int UserIdAtPosition(int position) => position >= 0 && position < UserId.Length ? UserId[position] : -1;

    /// <summary>
    /// Each caller chooses a fallback that fits its answer: "0" parses to a number, "false"
    /// compares as false. A property that holds a text such as "abc" still makes methods 400 and
    /// 410 give null, since the fallback does not replace it.
    /// </summary>
    private string UserProperty(string name, string otherwise) => support.TallyonProperties.GetStringProperty(name, otherwise);

    private void SetMedianPurchase(string value, string report)
    {
        // Goes to the same properties object that UserProperty reads from. The value is written as
        // text, which is the form that methods 400 to 430 start from.
        support.TallyonProperties.SetStringUserProperty("MedianPurchase", value);
        DebugMenu.Log(report);
    }
}
