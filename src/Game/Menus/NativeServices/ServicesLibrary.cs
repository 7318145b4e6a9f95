using Game.Core;

namespace Game.Menus.NativeServices;

/// <summary>The parts of the maker's services library, set before the first scene. The game does without those that are missing.</summary>
public static class ServicesLibrary
{
    private static readonly PerRun<NewsfeedImplementation> newsfeed = new();
    private static readonly PerRun<RateImplementation> rate = new();
    private static readonly PerRun<CompanyInfoImplementation> companyInfo = new();

    public static NewsfeedImplementation Newsfeed { get => newsfeed.Value; set => newsfeed.Value = value; }
    public static RateImplementation Rate { get => rate.Value; set => rate.Value = value; }
    public static CompanyInfoImplementation CompanyInfo { get => companyInfo.Value; set => companyInfo.Value = value; }

    /// <summary>Brings a callback of the library to the main thread, if its manager is still there by then.</summary>
    internal static void Queue(this Behaviour manager, Action reaction) => EngineThreadDispatcher.Invoke(() =>
    {
        if (manager != null) reaction();
    }, runImmediately: false);
}
