namespace Game.Configuration.Tables;

/// <summary>The languages of the game, by code.</summary>
[TableSchema("languages", typeof(Language))]
public sealed class Languages : Table<string, Language>;

public sealed class Language
{
    [PrimaryKey, Column("language_code")] public string LanguageCode { get; private set; }
    /// <summary>In the language itself.</summary>
    [Column("language_name")] public string LanguageName { get; private set; }
}
