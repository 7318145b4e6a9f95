using System.Globalization;
using System.Text.Json;
using Game.Core;

namespace Game.App.Content;

/// <summary>
/// Chooses the release that a start begins with. What speaks for and against each stands in one small file, which is
/// replaced whole, so that a kill leaves the old state or the new one. Callable from every thread.
/// </summary>
internal sealed class ReleaseChoice
{
    /// <param name="Newest">What arrived last, or the version with which the server withdrew all later ones.</param>
    /// <param name="Proven">The last one that the player could play with. Never later than the newest.</param>
    /// <param name="EarlyEnds">How many runs in a row ended too early to tell how the game gets along with their release.</param>
    /// <param name="IsRefused">Whether the game does not get along with the newest.</param>
    private sealed record State(int Newest, int Proven, int EarlyEnds, bool IsRefused);

    private readonly string file;
    private readonly int shipped;
    private readonly Lock gate = new();
    private State state = new(0, 0, 0, false);

    /// <param name="folder">Where the state is kept.</param>
    /// <param name="shipped">What came with the program. Older releases have served their time.</param>
    /// <param name="installed">What the game used last, as it was noted before there was this file.</param>
    public ReleaseChoice(string folder, int shipped, int installed)
    {
        file = Path.Combine(folder, "releases.json");
        this.shipped = shipped;
        Guard.Call(() => state = File.Exists(file) ? JsonSerializer.Deserialize<State>(File.ReadAllText(file)) ?? state : ReadFormerNotes(folder, installed));
    }

    public int Newest => Math.Max(state.Newest, shipped);

    /// <summary>The last version that the player could play with.</summary>
    public int Proven => Math.Max(state.Proven, shipped);

    /// <summary>Whether the last run ended early, for which its release may be to blame.</summary>
    public bool IsInDoubt => state.EarlyEnds > 0;

    /// <summary>
    /// The releases to try, one after the other; after them comes what shipped. A single early end was probably a kill. From the
    /// second in a row on, each leads one step further back, until a run goes well.
    /// </summary>
    public IEnumerable<int> Find() =>
        new[] { state.IsRefused ? shipped : state.Newest, state.Proven }.Where(version => version > shipped).Distinct().Skip(state.EarlyEnds - 1);

    /// <summary>Notes that a run begins with a version. Where that cannot be noted, only the proven one may begin.</summary>
    public bool TryBegin(int version) =>
        Change(known => known with { EarlyEnds = version == shipped ? 0 : known.EarlyEnds + 1 }) || version == state.Proven;

    /// <summary>Has the next start begin with a version that has arrived.</summary>
    public void Take(int version) => Change(known => new(version, known.Proven <= version ? known.Proven : 0, 0, false));

    /// <summary>The player can play with it.</summary>
    public void Prove(int version) => Change(known => known with
    {
        Proven = version <= known.Newest ? version : known.Proven, // unless it was withdrawn meanwhile
        EarlyEnds = 0,
        IsRefused = known.IsRefused && version != known.Newest,
    });

    /// <summary>The game does not get along with it.</summary>
    public void Refuse(int version) => Change(known => known with
    {
        Proven = version == known.Proven ? 0 : known.Proven,
        EarlyEnds = 0,
        IsRefused = known.IsRefused || version == known.Newest,
    });

    /// <summary>Gives false if it cannot be kept for the next run.</summary>
    private bool Change(Func<State, State> change)
    {
        lock (gate)
        {
            State former = state;
            state = change(former);
            return state == former || Guard.Try(() => FileSystem.WriteWhole(file, JsonSerializer.Serialize(state)));
        }
    }

    /// <summary>Reads what earlier versions of the game noted in a text, a preference and the names of empty files.</summary>
    private static State ReadFormerNotes(string folder, int installed)
    {
        string arrived = Path.Combine(folder, "newest.txt");
        int newest = File.Exists(arrived) ? int.Parse(File.ReadAllText(arrived), CultureInfo.InvariantCulture) : installed;
        int proven = installed <= newest && !Has(installed, "failed") ? installed : 0;
        return new(newest, proven, Has(newest, "begun-again") ? 2 : Has(newest, "begun") ? 1 : 0, Has(newest, "failed"));

        bool Has(int version, string note) => File.Exists(Path.Combine(folder, $"trial_{version}.{note}"));
    }
}
