/*
 * Stores accounts, devices, tokens, links and saves in an SQLite file, as seen by one request. The
 * constructor opens a connection and a transaction, in which every later command runs; Commit
 * keeps the changes, and Dispose without it drops them. Queries go through Rows or Texts and
 * changes through Run, and all of them get their parameters from Command. Now is fixed at opening,
 * so that one request judges every expiry by the same moment.
 */
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Services.Backend;

/// <summary>Whom a token was given to.</summary>
internal sealed record Bearer(string Account, string Device);

/// <summary>An account's save, as it was sent.</summary>
internal sealed record StoredSave(string Device, string Metadata, string Data, long StoredAt);

/// <summary>All that the backend knows, for the time of one request: no other game reads or writes between its opening and <see cref="Commit"/>.</summary>
internal sealed class AccountBook : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS accounts (id TEXT PRIMARY KEY, consent_token TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS devices (id TEXT PRIMARY KEY, account TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS tokens (hash TEXT PRIMARY KEY, kind TEXT NOT NULL, account TEXT NOT NULL, device TEXT NOT NULL, expires INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS links (provider TEXT NOT NULL, person TEXT NOT NULL, account TEXT NOT NULL, PRIMARY KEY (provider, person));
        CREATE TABLE IF NOT EXISTS saves (account TEXT PRIMARY KEY, device TEXT NOT NULL, metadata TEXT NOT NULL, data TEXT NOT NULL, stored INTEGER NOT NULL);
        """;

    private readonly SqliteConnection connection;
    private readonly SqliteTransaction transaction;

    public AccountBook(string file, DateTimeOffset now)
    {
        Now = now;
        // Without pooling, Dispose really closes the file instead of keeping the connection open
        // for reuse.
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            // This library begins an immediate transaction unless told otherwise, which takes
            // SQLite's write lock at once. A second book on the same file therefore waits here,
            // before it has read anything that could grow stale.
            transaction = connection.BeginTransaction();
            Run(Schema);
        }
        catch
        {
            // The caller gets no object to dispose when a constructor throws, so the connection
            // has to be closed here.
            connection.Dispose();
            throw;
        }
    }

    public DateTimeOffset Now { get; }

    public string AddAccount()
    {
        // Twelve digits from 1 to 9 give about 282 billion ids. Should one be drawn twice, the
        // primary key makes the insert throw and the old account stays as it is.
        string account = RandomNumberGenerator.GetString("123456789", 12);
        Run("INSERT INTO accounts VALUES ($1, $2)", account, NewToken());
        return account;
    }

    /// <summary>
    /// Throws for an account that does not exist, so pass only ids that came from this book.
    /// </summary>
    public string ConsentTokenOf(string account) => Texts("SELECT consent_token FROM accounts WHERE id = $1", account).Single();

    /// <summary>The account that had the last session on a device.</summary>
    public string AccountOn(string device) => Texts("SELECT account FROM devices WHERE id = $1", device).SingleOrDefault();

    /// <summary>
    /// The device is the primary key, so a new account on it takes the place of the last one.
    /// </summary>
    public void PutOn(string device, string account) => Run("REPLACE INTO devices VALUES ($1, $2)", device, account);

    /// <summary>Only its hash is kept.</summary>
    public string Issue(string kind, Bearer bearer, DateTimeOffset expires)
    {
        string token = NewToken();
        // Clears out expired tokens of every account. A token whose expiry equals Now goes too,
        // which matches BearerOf, where the expiry must lie after Now.
        Run("DELETE FROM tokens WHERE expires <= $1", Now.ToUnixTimeSeconds());
        Run("INSERT INTO tokens VALUES ($1, $2, $3, $4, $5)", HashOf(token), kind, bearer.Account, bearer.Device, expires.ToUnixTimeSeconds());
        return token;
    }

    /// <summary>Null for a token that was never issued, or has expired.</summary>
    public Bearer BearerOf(string kind, string token) => Rows(
        static row => new Bearer(row.GetString(0), row.GetString(1)),
        "SELECT account, device FROM tokens WHERE hash = $1 AND kind = $2 AND expires > $3", HashOf(token ?? ""), kind, Now.ToUnixTimeSeconds())
        .SingleOrDefault();

    public string OwnerOf(string provider, string person) =>
        Texts("SELECT account FROM links WHERE provider = $1 AND person = $2", provider, person).SingleOrDefault();

    /// <summary>Who the account is to each provider that it is linked with.</summary>
    public Dictionary<string, string> LinksOf(string account) =>
        Rows(static row => (row.GetString(0), row.GetString(1)), "SELECT provider, person FROM links WHERE account = $1", account).ToDictionary();

    /// <summary>
    /// The key is provider and person together: a person who was linked to another account moves to
    /// this one. It does not stop an account from getting two persons of one provider, on which
    /// LinksOf would throw; the caller has to check that first.
    /// </summary>
    public void Link(string provider, string person, string account) => Run("REPLACE INTO links VALUES ($1, $2, $3)", provider, person, account);

    /// <summary>
    /// Accepts the null that OwnerOf gives for a person without an account, and then finds no save.
    /// </summary>
    public StoredSave SaveOf(string account) => Rows(
        static row => new StoredSave(row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt64(3)),
        "SELECT device, metadata, data, stored FROM saves WHERE account = $1", account ?? "").SingleOrDefault();

    public void Store(string account, StoredSave save) =>
        Run("REPLACE INTO saves VALUES ($1, $2, $3, $4, $5)", account, save.Device, save.Metadata, save.Data, save.StoredAt);

    public void Commit() => transaction.Commit();

    public void Dispose() => connection.Dispose();

    private static string NewToken() => RandomNumberGenerator.GetHexString(48, lowercase: true);
    /// <summary>
    /// The same token has to give the same hash each time, because BearerOf finds the row by it.
    /// </summary>
    private static string HashOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    private List<string> Texts(string sql, params object[] values) => Rows(static row => row.GetString(0), sql, values);

    private List<T> Rows<T>(Func<SqliteDataReader, T> read, string sql, params object[] values)
    {
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();
        // Rows are gathered in full before the reader closes, so callers may run further commands
        // while they go through them.
        List<T> rows = [];
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    }

    private void Run(string sql, params object[] values)
    {
        using SqliteCommand command = Command(sql, values);
        command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, object[] values)
    {
        // The library refuses a command that lacks the connection's open transaction.
        SqliteCommand command = new(sql, connection, transaction);
        // Values are numbered from 1, so values[0] fills $1.
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
