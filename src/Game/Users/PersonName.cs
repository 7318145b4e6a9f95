namespace Game.Users;

/// <summary>Names of people come from servers and may be of any length, which the screens that show them are not made for.</summary>
internal static class PersonName
{
    private const int Longest = 100;

    public static string Cut(string name)
    {
        if (name is not { Length: > Longest }) return name;
        return name[..(char.IsHighSurrogate(name[Longest - 1]) ? Longest - 1 : Longest)];
    }
}
