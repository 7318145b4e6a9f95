using Game.Players;

namespace Services.SocialNetwork;

/// <summary>A made-up person. All of them are each other's friends, and have come some way before anybody plays as them.</summary>
public sealed record TestAccount(string Id, string Name, string Portrait, PublicProgress Progress)
{
    public static IReadOnlyList<TestAccount> All { get; } =
    [
        new("1001", "Mara Quill", "portrait-1", new(1, 75.0f, 0, 0, 1, 3, 0, "OldCue", 6, 0)),
        new("1002", "Old Tobin", "portrait-2", new(4, 64.8f, 7, 2, 1, 10, 0, "FerrymansFriend", 31, 0)),
        new("1003", "Sefa Lark", "portrait-3", new(2, 58.3f, 2, 1, 0, 5, 0, "OldCue", 14, 0)),
        new("1004", "Juno Pike", "portrait-4", new(9, 52.6f, 9, 7, 3, 19, 1, "FlagDay", 88, 1)),
        new("1005", "Ilka Thorn", "portrait-5", new(16, 71.4f, 31, 14, 9, 40, 2, "HarbourBell", 176, 4)),
        new("1006", "Bram Oaken", "portrait-6", new(28, 80.2f, 64, 29, 21, 73, 4, "CableCar", 305, 11)),
    ];

    /// <summary>No secret: anybody may be any of them.</summary>
    public string Token => "test-account-" + Id;

    public static TestAccount WithId(string id) => All.FirstOrDefault(account => account.Id == id);
    public static TestAccount WithToken(string token) => All.FirstOrDefault(account => account.Token == token);
}
