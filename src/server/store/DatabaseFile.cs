using Microsoft.Data.Sqlite;

namespace Snoutkin.Server;

/// <summary>Opens the database's file; a damaged one is set aside, and the copy that the last good run left takes its place.</summary>
internal static class DatabaseFile
{
    /// <param name="isDamaged">Whether the player should know that some of the progress may be missing, or all.</param>
    public static SqliteConnection Open(string file, Action<string> log, out bool isDamaged)
    {
        isDamaged = false;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        if (!File.Exists(file) || new FileInfo(file).Length == 0)
            isDamaged = Restore(file, log);
        try
        {
            return OpenWhole(file);
        }
        catch (SqliteException e) when (IsDamage(e))
        {
            log($"[Database] {file} is damaged and set aside: {e.Message}");
            SetAside(file);
            Restore(file, log);
            isDamaged = true;
        }
        try
        {
            return OpenWhole(file);
        }
        catch (SqliteException e) when (IsDamage(e))
        {
            log($"[Database] its copy is damaged too: {e.Message}");
            SetAside(file);
            return OpenWhole(file);
        }
    }

    private static bool IsDamage(SqliteException e) => e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB;

    private static SqliteConnection OpenWhole(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            using SqliteCommand check = connection.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            if (check.ExecuteScalar() is not "ok")
                throw new SqliteException("some of its pages are broken", SQLitePCL.raw.SQLITE_CORRUPT);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>With what the file holds, or else its copy, as far as that can be read without writing beside it.</summary>
    public static SqliteConnection OpenInMemory(string file, Action<string> log)
    {
        var memory = new SqliteConnection("Data Source=:memory:");
        memory.Open();
        _ = Read(file, memory, log) || Read(CopyOf(file), memory, log);
        return memory;
    }

    private static bool Read(string file, SqliteConnection memory, Action<string> log)
    {
        if (!File.Exists(file))
            return false;
        try
        {
            using var kept = new SqliteConnection(new SqliteConnectionStringBuilder
            {
                DataSource = new Uri(Path.GetFullPath(file)).AbsoluteUri + "?immutable=1", Mode = SqliteOpenMode.ReadOnly, Pooling = false,
            }.ToString());
            kept.Open();
            kept.BackupDatabase(memory);
            return true;
        }
        catch (SqliteException e)
        {
            log($"[Database] {file} cannot be read: {e.Message}");
            return false;
        }
    }

    /// <summary>A disk that was full for a while may have room again. Otherwise the file stays as it is.</summary>
    public static void WriteBack(SqliteConnection memory, string file, Action<string> log)
    {
        try
        {
            using SqliteConnection disk = OpenWhole(file);
            memory.BackupDatabase(disk);
        }
        catch (SqliteException e)
        {
            log($"[Database] the disk still takes nothing, the progress in memory is lost: {e.Message}");
        }
    }

    private static void SetAside(string file)
    {
        File.Move(file, file + ".damaged", overwrite: true);
        // A journal belongs to its file and would damage the next one.
        File.Delete(file + "-wal");
        File.Delete(file + "-shm");
    }

    private static string CopyOf(string file) => file + ".copy";

    private static bool Restore(string file, Action<string> log)
    {
        if (!File.Exists(CopyOf(file)))
            return false;
        log($"[Database] goes on with the copy of {File.GetLastWriteTime(CopyOf(file)):g}");
        File.Delete(file + "-wal");
        File.Delete(file + "-shm");
        File.Copy(CopyOf(file), file, overwrite: true);
        return true;
    }

    /// <summary>Leaves a copy for a bad day.</summary>
    public static void Copy(SqliteConnection connection, string file, Action<string> log)
    {
        string beside = CopyOf(file) + ".tmp";
        try
        {
            File.Delete(beside);
            using (SqliteCommand copy = connection.CreateCommand())
            {
                copy.CommandText = "VACUUM INTO $file";
                copy.Parameters.AddWithValue("$file", beside);
                copy.ExecuteNonQuery();
            }
            File.Move(beside, CopyOf(file), overwrite: true);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"[Database] no copy could be made: {e.Message}");
        }
    }
}
