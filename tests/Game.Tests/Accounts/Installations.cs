using Engine.Content;
using Engine.Interface;
using Game.Accounts.Sessions;
using Game.Accounts.Sync;
using Game.Players;
using Game.States;
using Game.Tests.Map;
using Services.StandIns;

namespace Game.Tests.Accounts;

/// <summary>Several installations of the game, which share one backend and one social network and are played in turn.</summary>
public abstract class Installations : IDisposable
{
    /// <summary>Files there lie in memory, on systems that have it, so that no start or quit waits for a disk.</summary>
    private const string MemoryFolder = "/dev/shm";

    private readonly string folder =
        Directory.CreateDirectory(Path.Combine(Directory.Exists(MemoryFolder) ? MemoryFolder : Path.GetTempPath(), $"one-old-cue-{Guid.NewGuid()}")).FullName;
    private bool hasSession;

    protected PlayedGame Game { get; private set; }
    /// <summary>Hold for every start from now on.</summary>
    protected Dictionary<string, string> Settings { get; } = [];
    /// <summary>The time since the first start, as the clock of the next will have it.</summary>
    protected TimeSpan Later { get; set; }

    protected static PlayerData Player => Library.Get<PlayerData>("PlayerData");
    protected static SessionManager Sessions => Library.Get<SessionManager>("SessionManager");
    protected static GameSession Syncs => Library.Get<GameSession>("GameSession");
    protected static StandIn Backend => Library.Get<StandIn>("Backend");
    protected static (int Level, long Coins) Progress => (Player.MaximumUnlockedLevel.Value, Player.Wallet.Coins.Value);
    protected static bool IsAsked => StateIdentifiers.SyncPopupState.IsOpen;

    public void Dispose()
    {
        Quit();
        SpinWait.SpinUntil(TryDeleteFolder, 1000);
        GC.SuppressFinalize(this);
    }

    protected string FolderOf(string device) => Path.Combine(folder, device);

    /// <summary>Ends the game that runs and plays another to its map; with a backend that works, on to the end of its first sync.</summary>
    /// <param name="device">Names the installation.</param>
    /// <param name="trouble">A stand-in, or the network, and its condition.</param>
    protected void Start(string device, (string Who, string Condition)? trouble = null)
    {
        Launch(device, trouble);
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        if (trouble == null) AwaitSync();
        Game.PlayUntilFree();
    }

    protected void Launch(string device, (string Who, string Condition)? trouble = null, bool withTutorial = false)
    {
        Quit();
        Dictionary<string, string> settings = new(Settings) { ["StandIns.folder"] = FolderOf("outside") };
        if (trouble is var (who, condition)) settings[who + ".condition"] = condition;
        Game = withTutorial ? PlayedGame.OfNewPlayer(FolderOf(device), settings) : Create(FolderOf(device), settings);
        Game.FramesPerSecond = 12;
        Game.Host.StartedAt += Later;
        hasSession = false;
        Sessions.OnVaultraSessionsCreatedEvent += () => hasSession = true;
    }

    protected virtual PlayedGame Create(string dataFolder, Dictionary<string, string> settings) => new(dataFolder, settings);

    protected void Quit()
    {
        PlayedGame ending = Game;
        Game = null;
        ending?.Dispose();
    }

    /// <summary>Plays until there is a session and the sync has ended, or has come to a question.</summary>
    protected void AwaitSync() => Game.PlayUntil(() => hasSession && (Syncs.CanSync(forceSync: true) || IsAsked));

    protected void Sync()
    {
        Syncs.Sync(forceSync: true);
        AwaitSync();
    }

    protected static void Earn(int level, long coins)
    {
        Player.MaximumUnlockedLevel.Value = level;
        Player.Wallet.Coins.Credit(coins, null);
        Player.Save();
    }

    /// <summary>Goes through the invitation on the map and the test sign-in, and presses one of its buttons.</summary>
    protected void SignIn(string account = "First", string button = "Continue")
    {
        if (!StateIdentifiers.FacebookUpgradeState.IsOpen) Press("ConnectButton");
        Press("FacebookUpgradePopup/Main");
        Press("SignInSheet/" + account);
        Press("SignInSheet/" + button);
    }

    protected void Connect(string account = "First")
    {
        SignIn(account);
        Game.PlayUntil(static () => !StateIdentifiers.FacebookUpgradeState.IsOpen);
        AwaitSync();
    }

    /// <param name="save">"Device" or "Cloud".</param>
    protected void Keep(string save)
    {
        Press($"SyncPopup/{save}/Use");
        Press("SyncConfirmationPopup/Main");
        if (save == "Cloud") Game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen && !IsAsked);
        AwaitSync();
    }

    /// <summary>Waits until something is there and takes presses.</summary>
    protected void Press(string path)
    {
        Game.PlayUntil(() => PlayedGame.Find(path) is { } found && found.GetComponent<Button>().IsUsable);
        Game.Frame();
        Game.Press(path);
    }

    protected static string TextOf(string path) => PlayedGame.Find(path).GetComponent<Label>().Text;

    /// <summary>A worker may still be writing a picture there.</summary>
    private bool TryDeleteFolder()
    {
        try
        {
            Directory.Delete(folder, true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
