namespace Game.Accounts.Backend;

/// <summary>Who somebody says they are. No record: its text form would print the token.</summary>
internal sealed class Login(LoginType type, string token = null, Dictionary<string, string> options = null)
{
    public LoginType Type { get; } = type;
    public string Token { get; } = token;
    public Dictionary<string, string> Options { get; } = options;

    public Login With(string otherToken) => new(Type, otherToken, Options);
}
