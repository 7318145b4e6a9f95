using System.Text;
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Drawing;
using Game.Accounts.Facebook;
using Game.Core;
using Services.StandIns;

namespace Services.SocialNetwork;

/// <summary>A social network of made-up people. It remembers for each device who is logged in there.</summary>
public sealed partial class SocialStandIn : StandIn, ISocialSdk
{
    private const int LargestPicture = 512;
    private static readonly SocialResult unreachable = new() { Error = "The test network does not answer." };

    private string loginFile;

    public bool IsInitialized { get; private set; }
    public AccessToken CurrentAccessToken { get; private set; }

    private bool IsAnswering => Condition is Condition.Working or Condition.Slow;

    /// <summary>Needs no network.</summary>
    public void Init(string appId, Action onInitComplete, Action<bool> onHide)
    {
        loginFile = DeviceInfo.UniqueId + ".json";
        Answer(() => Recall(loginFile, new Login(null, [])), login =>
        {
            TakeUp(login);
            IsInitialized = true;
            onInitComplete();
        });
    }

    public void ActivateApp() { }

    public void LogInWithReadPermissions(string[] permissions, Action<SocialResult> callback) => SignInSheet.Ask(
        onRefused: callback,
        onChosen: account => Answer(() => IsAnswering ? Keep(new(account.Id, permissions)) : null, login =>
        {
            TakeUp(login);
            callback(login != null ? new() : unreachable);
        }));

    public void LogOut()
    {
        // The token is gone at once, while the file is emptied of the login on a worker.
        CurrentAccessToken = null;
        Later(() => Keep(new(null, [])));
    }

    public void GraphGet(string query, Action<SocialResult> callback)
    {
        // Settled at the time of the call, so a logout while the answer is under way does not
        // change it. The condition is read later, when the answer is due.
        bool isLoggedIn = CurrentAccessToken != null;
        Answer(() => !IsAnswering ? unreachable : isLoggedIn ? Look(query) : new() { Error = "Nobody is logged in." }, callback);
    }

    protected override void Connect() => SocialSdk.Implementation = this;

    /// <summary>
    /// Takes "1001?fields=name" or "1001/picture?type=square&amp;height=64&amp;width=64". The width
    /// must repeat the height, so a width of 65 fails.
    /// </summary>
    [GeneratedRegex(@"^(?<id>\d+)(\?fields=(?<field>name|token_for_business)|/picture\?type=square&height=(?<size>\d{1,4})&width=\k<size>)$")]
    private static partial Regex Query { get; }

    private static SocialResult Look(string query)
    {
        GroupCollection asked = Query.Match(query).Groups;
        // A query that did not match has no id, finds no person and ends here as well.
        if (TestAccount.WithId(asked["id"].Value) is not { } person) return new() { Error = "There is no such person, or no such query." };
        // At most four digits match, so the number fits an int. A size of 0 becomes 1 and 9999
        // becomes 512.
        if (asked["size"].Success) return new() { Texture = Photograph(person, Math.Clamp(int.Parse(asked["size"].Value), 1, LargestPicture)) };
        string field = asked["field"].Value;
        // "1001?fields=token_for_business" gives the id "1001" and, under the field's name,
        // "business-1001".
        return new() { ResultDictionary = { ["id"] = person.Id, [field] = field == "name" ? person.Name : "business-" + person.Id } };
    }

    /// <summary>Square pixels, as a network would send them, of a portrait that is drawn round and 128 wide.</summary>
    private static Texture Photograph(TestAccount person, int size)
    {
        // The replaced texts must stand in the drawing exactly so, or Replace changes nothing. The
        // viewBox stays 128 wide, so the picture scales to the size. The corners lie about 91 from
        // the centre, so a radius of 128 fills them.
        string drawing = ContentFiles.ReadText($"pictures/{person.Portrait}.svg")
            .Replace("width=\"128\" height=\"128\" viewBox", $"width=\"{size}\" height=\"{size}\" viewBox")
            .Replace("<circle cx=\"64\" cy=\"64\" r=\"64\"", "<circle cx=\"64\" cy=\"64\" r=\"128\"");
        return Texture.TryDecode(Texture.FromSvg(Encoding.UTF8.GetBytes(drawing)).EncodePng(), out Texture pixels, person.Portrait) ? pixels : null;
    }

    /// <summary>
    /// If work throws, onMainThread is not called, so an expected failure has to come back as a
    /// result.
    /// </summary>
    private void Answer<T>(Func<T> work, Action<T> onMainThread) => Later(() =>
    {
        T result = work();
        EngineThreadDispatcher.Invoke(() => onMainThread(result), runImmediately: false);
    });

    /// <summary>
    /// Returns the login so that storing it can serve as the work of an Answer.
    /// </summary>
    private Login Keep(Login login)
    {
        Remember(loginFile, login);
        return login;
    }

    /// <summary>
    /// No login, a stored logout with a null id and an unknown id all leave the token null.
    /// </summary>
    private void TakeUp(Login login) =>
        CurrentAccessToken = TestAccount.WithId(login?.Id) is { } account ? new(account.Id, account.Token, login.Permissions) : null;

    private sealed record Login(string Id, string[] Permissions);
}
