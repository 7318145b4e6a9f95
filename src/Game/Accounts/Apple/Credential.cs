using MessagePack;

namespace Game.Accounts.Apple;

public enum AuthorizationScope { FullName, Email }

/// <summary>What the platform tells of who has signed in. No record: its text form would print the tokens.</summary>
public sealed class Credential
{
    public string Email { get; set; }
    public string FirstName { get; set; }
    public string FamilyName { get; set; }
    public string UserId { get; set; }
    public string UserData { get; set; }
    public HashSet<AuthorizationScope> AuthorizedScopes { get; set; }
    public byte[] IdentityToken { get; set; }
    /// <summary>What the backend takes as proof.</summary>
    public byte[] AuthorizationCode { get; set; }
    public byte[] RefreshToken { get; set; }
    public bool IsRealUser { get; set; }

    public bool IsValid => !string.IsNullOrEmpty(UserId) && IdentityToken is { Length: > 0 } && AuthorizationCode is { Length: > 0 };

    /// <summary>The platform tells names only the first time, so what a later answer leaves empty is kept.</summary>
    public void UpdateFrom(Credential other)
    {
        if (other == null) return;
        Email = Newer(Email, other.Email);
        FirstName = Newer(FirstName, other.FirstName);
        FamilyName = Newer(FamilyName, other.FamilyName);
        UserId = Newer(UserId, other.UserId);
        UserData = Newer(UserData, other.UserData);
        IdentityToken = Newer(IdentityToken, other.IdentityToken);
        AuthorizationCode = Newer(AuthorizationCode, other.AuthorizationCode);
        (AuthorizedScopes, RefreshToken, IsRealUser) = (other.AuthorizedScopes, other.RefreshToken, other.IsRealUser);
    }

    private static string Newer(string own, string other) => own is { Length: > 0 } && other is not { Length: > 0 } ? own : other;
    private static byte[] Newer(byte[] own, byte[] other) => own is { Length: > 0 } && other is not { Length: > 0 } ? own : other;
}

/// <summary>The stored form of a <see cref="Credential"/>. The numbers are the places in it.</summary>
[MessagePackObject]
public sealed class CredentialData
{
    [Key(0)] public string Email { get; init; }
    [Key(1)] public string FirstName { get; init; }
    [Key(2)] public string FamilyName { get; init; }
    [Key(3)] public string UserId { get; init; }
    [Key(4)] public string UserData { get; init; }
    [Key(5)] public HashSet<AuthorizationScope> AuthorizedScopes { get; init; }
    [Key(6)] public byte[] IdentityToken { get; init; }
    [Key(7)] public byte[] AuthorizationCode { get; init; }
    [Key(8)] public byte[] RefreshToken { get; init; }
    [Key(9)] public bool IsRealUser { get; init; }

    public static CredentialData From(Credential from) => new()
    {
        Email = from.Email,
        FirstName = from.FirstName,
        FamilyName = from.FamilyName,
        UserId = from.UserId,
        UserData = from.UserData,
        AuthorizedScopes = from.AuthorizedScopes,
        IdentityToken = from.IdentityToken,
        AuthorizationCode = from.AuthorizationCode,
        RefreshToken = from.RefreshToken,
        IsRealUser = from.IsRealUser,
    };

    public Credential GetCredential() => new()
    {
        Email = Email,
        FirstName = FirstName,
        FamilyName = FamilyName,
        UserId = UserId,
        UserData = UserData,
        AuthorizedScopes = AuthorizedScopes,
        IdentityToken = IdentityToken,
        AuthorizationCode = AuthorizationCode,
        RefreshToken = RefreshToken,
        IsRealUser = IsRealUser,
    };
}
