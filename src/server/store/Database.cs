using Microsoft.Data.Sqlite;

namespace Snoutkin.Server;

/// <summary>
/// The one file with everything that players have done: a text for each player and record name, the accounts' credentials
/// (as digests), and the last answers to web requests. Everything happens inside a transaction.
/// </summary>
public sealed class Database : IDisposable
{
    private readonly string _file;
    private readonly Action<string> _log;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteConnection _connection;
    private SqliteTransaction? _transaction;

    /// <summary>The memory began with everything that the file held, so it may take the file's place.</summary>
    private bool _holdsAll;

    public Database(string file, Action<string> log)
    {
        (_file, _log) = (file, log);
        _connection = new SqliteConnection();
        try
        {
            _connection = DatabaseFile.Open(file, log, out bool isDamaged);
            Prepare();
            IsLost = isDamaged && Ask("SELECT 1 FROM records LIMIT 1") == null;
            IsRestored = isDamaged && !IsLost;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException || e is SqliteException fault && IsDiskFault(fault))
        {
            log($"[Database] the disk takes nothing, all progress of this run stays in memory: {e.Message}");
            ForgetCommands();
            _connection.Dispose();
            _connection = DatabaseFile.OpenInMemory(file, log);
            HasLeftDisk = true;
            Prepare();
        }
        // A run that is killed leaves none at its end.
        if (!HasLeftDisk)
            DatabaseFile.Copy(_connection, file, log);
    }

    /// <summary>The file was lost or damaged, and an older copy took its place.</summary>
    public bool IsRestored { get; }

    /// <summary>Neither the file nor its copy could be read.</summary>
    public bool IsLost { get; }

    /// <summary>The disk is full or closed to the program: what is done now ends with the run, unless there is room again by then.</summary>
    public bool HasLeftDisk { get; private set; }

    public static bool IsDiskFault(SqliteException e) =>
        e.SqliteErrorCode is SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_CANTOPEN;

    /// <summary>Goes on in memory with all that has been kept, so that nobody has to stop playing.</summary>
    public void LeaveDisk(SqliteException why)
    {
        if (HasLeftDisk)
            throw why;
        _log($"[Database] the disk takes nothing more, progress stays in memory from now on: {why.Message}");
        var memory = new SqliteConnection("Data Source=:memory:");
        memory.Open();
        _connection.BackupDatabase(memory);
        ForgetCommands();
        _connection.Dispose();
        _connection = memory;
        HasLeftDisk = _holdsAll = true;
    }

    private void Prepare()
    {
        // With this journal a commit is in the system's hands when it returns: a killed program loses nothing.
        Execute("PRAGMA journal_mode = WAL");
        Execute("PRAGMA synchronous = NORMAL");
        Execute("""
            CREATE TABLE IF NOT EXISTS records (uid INTEGER, name TEXT, value TEXT NOT NULL, PRIMARY KEY (uid, name)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS accounts (credential TEXT PRIMARY KEY, uid INTEGER NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS answers (id INTEGER PRIMARY KEY, uid INTEGER, request TEXT, answer BLOB NOT NULL, UNIQUE (uid, request));
            """);
    }

    public void Dispose()
    {
        ForgetCommands();
        if (_holdsAll)
            DatabaseFile.WriteBack(_connection, _file, _log);
        if (!HasLeftDisk)
            DatabaseFile.Copy(_connection, _file, _log);
        _connection.Dispose();
    }

    private void ForgetCommands()
    {
        foreach (SqliteCommand command in _commands.Values)
            command.Dispose();
        _commands.Clear();
    }

    /// <summary>Runs the work and keeps its changes only when it ends without an error.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        using SqliteTransaction transaction = _connection.BeginTransaction();
        _transaction = transaction;
        try
        {
            T result = work();
            transaction.Commit();
            return result;
        }
        finally
        {
            _transaction = null;
        }
    }

    public string? Load(long uid, string name) =>
        Ask("SELECT value FROM records WHERE uid = $0 AND name = $1", uid, name) as string;

    public void Save(long uid, string name, string value) =>
        Execute("INSERT OR REPLACE INTO records VALUES ($0, $1, $2)", uid, name, value);

    public void Forget(long uid)
    {
        Execute("DELETE FROM records WHERE uid = $0", uid);
        Execute("DELETE FROM accounts WHERE uid = $0", uid);
        Execute("DELETE FROM answers WHERE uid = $0", uid);
    }

    /// <summary>All players that have this record.</summary>
    public List<long> Holders(string name)
    {
        var uids = new List<long>();
        using SqliteDataReader reader = Command("SELECT uid FROM records WHERE name = $0 ORDER BY uid", name).ExecuteReader();
        while (reader.Read())
            uids.Add(reader.GetInt64(0));
        return uids;
    }

    public long? FindAccount(string credential) =>
        Ask("SELECT uid FROM accounts WHERE credential = $0", credential) as long?;

    public void AddAccount(string credential, long uid) =>
        Execute("INSERT OR REPLACE INTO accounts VALUES ($0, $1)", credential, uid);

    public byte[]? FindAnswer(long uid, string request) =>
        Ask("SELECT answer FROM answers WHERE uid = $0 AND request = $1", uid, request) as byte[];

    /// <summary>Keeps an answer for the second copy of its request, which comes within seconds; old ones make room.</summary>
    public void KeepAnswer(long uid, string request, byte[] answer)
    {
        Execute("INSERT OR REPLACE INTO answers (uid, request, answer) VALUES ($0, $1, $2)", uid, request, answer);
        Execute("DELETE FROM answers WHERE id <= (SELECT max(id) FROM answers) - 500");
    }

    private void Execute(string sql, params object[] values) => Command(sql, values).ExecuteNonQuery();

    private object? Ask(string sql, params object[] values) => Command(sql, values).ExecuteScalar();

    private SqliteCommand Command(string sql, params object[] values)
    {
        if (!_commands.TryGetValue(sql, out SqliteCommand? command))
        {
            command = _connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
            _commands.Add(sql, command);
        }
        command.Transaction = _transaction;
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }
}
