using Engine.Running;
using Game.Localization;

namespace Services.StandIns;

/// <summary>
/// Content names the game's website by a placeholder. Its addresses lead below the one that the setting "website" gives;
/// without that, they open nothing and the player is told so.
/// </summary>
public sealed class WebsiteStandIn : StandIn
{
    public const string Placeholder = "https://one-old-cue.example/";

    public static bool HasRealAddress => RealAddress != null;

    private static string RealAddress => Application.Setting("Address", "website");

    /// <summary>The text with the real address, if there is one, for each placeholder.</summary>
    public static string WithRealAddress(string text) => HasRealAddress ? text.Replace(Placeholder, RealAddress.TrimEnd('/') + "/") : text;

    protected override void Connect()
    {
        foreach (string scheme in Application.Setting("Address", "schemes")?.Split(',', StringSplitOptions.TrimEntries) ?? []) Addresses.AllowScheme(scheme);
        Addresses.Redirect = Resolve;
    }

    private static string Resolve(string address)
    {
        if (!address.StartsWith(Placeholder, StringComparison.Ordinal)) return address;
        if (HasRealAddress) return WithRealAddress(address);
        StandInToast.Show("link", LocalizationService.GetLocalizedText("stand_in_no_address"),
            LocalizationService.GetLocalizedText("stand_in_no_address_text"));
        return null;
    }
}
