/*
 * Damages, removes or blocks the progress file and checks what the next Open makes of it. A test
 * fills a database, disposes it, spoils the file and opens it again. The flags then tell the
 * outcomes apart: IsRestored for a file replaced from its copy, IsLost for a new beginning,
 * HasLeftDisk for play in memory.
 */
namespace Snoutkin.Server.Tests;

/// <summary>What happens to the file on a player's disk.</summary>
public sealed class DatabaseTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-db-").FullName;
    /// <summary>
    /// This name hides System.IO.File within the class, hence the full names below.
    /// </summary>
    private string File => Path.Combine(_folder, "progress.db");

    /// <summary>
    /// Databases are closed by the tests themselves before this runs; on Windows an open file would
    /// stop the deletion.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private Database Open() => new(File, static _ => { });

    [Theory]
    [InlineData("a page is overwritten")]
    [InlineData("the end is cut off")]
    [InlineData("all is rubbish")]
    [InlineData("it is empty")]
    [InlineData("it is gone")]
    public void ADamagedFileGivesWayToItsCopy(string damage)
    {
        using (var database = Open())
            database.InTransaction(() =>
            {
                // About 180,000 characters make the file far longer than nine pages of 4096 bytes,
                // so the page overwritten below exists.
                for (int i = 0; i < 200; i++)
                    database.Save(i, "Purse", new string('x', 900));
                return true;
            });
        // A whole file must not be taken for a damaged one.
        using (var whole = Open())
            Assert.False(whole.IsRestored);

        byte[] bytes = System.IO.File.ReadAllBytes(File);
        switch (damage)
        {
            // Leaves the start of the file intact and spoils bytes 32768 to 36863, so a look at
            // the header alone would not find the damage. The fixed seed repeats the same bytes in
            // each run.
            case "a page is overwritten": new Random(1).NextBytes(bytes.AsSpan(8 * 4096, 4096)); break;
            // Cuts off the last fiftieth: a file of 200,000 bytes loses 4,000.
            case "the end is cut off": bytes = bytes[..^(bytes.Length / 50)]; break;
            case "all is rubbish": new Random(1).NextBytes(bytes); break;
            case "it is empty": bytes = []; break;
        }
        System.IO.File.WriteAllBytes(File, bytes);
        if (damage == "it is gone")
            System.IO.File.Delete(File);

        using var again = Open();
        Assert.True(again.IsRestored);
        Assert.Equal(200, again.Holders("Purse").Count);
        Assert.Equal(900, again.Load(199, "Purse")!.Length);
    }

    [Fact]
    public void WithoutAnyCopyEverythingBeginsAnew()
    {
        using (var database = Open())
            database.InTransaction(() => { database.Save(1, "Purse", "rich"); return true; });
        System.IO.File.WriteAllText(File, "rubbish that is no database at all, and long enough to be one");
        System.IO.File.WriteAllText(File + ".copy", "the same again, so that nothing is left to go on from");
        using var again = Open();
        // Nothing was restored, and the caller can tell this loss from an ordinary first start.
        Assert.Equal((false, true), (again.IsRestored, again.IsLost));
    }

    [Fact]
    public void WithoutDiskTheGameGoesOnInMemory()
    {
        using var database = Open();
        database.Save(1, "Purse", "rich");
        // 13 is SQLite's code for a full disk; the error is handed in, so no disk has to be
        // filled.
        database.LeaveDisk(new Microsoft.Data.Sqlite.SqliteException("full", 13));
        database.InTransaction(() => { database.Save(2, "Purse", "poor"); return true; });
        // The first value was saved before the disk was left and must have come along into memory.
        Assert.Equal(("rich", "poor", true), (database.Load(1, "Purse"), database.Load(2, "Purse"), database.HasLeftDisk));
    }

    [Fact]
    public void ADiskThatWasFullForAWhileGetsAllProgress()
    {
        using (var database = Open())
        {
            database.InTransaction(() => { database.Save(1, "Purse", "rich"); return true; });
            database.LeaveDisk(new Microsoft.Data.Sqlite.SqliteException("full", 13));
            // Saved while off the disk, so the file can only hold it if it is written back by the
            // time the database is disposed.
            database.InTransaction(() => { database.Save(1, "Purse", "richer"); return true; });
        }
        using var again = Open();
        Assert.Equal(("richer", false), (again.Load(1, "Purse"), again.HasLeftDisk));
    }

    /// <summary>Another program holds it: whoever were taken for a newcomer now would never come back to his progress.</summary>
    [Fact]
    public void AFileThatCannotBeReadIsPlayedFromItsCopy()
    {
        using (var database = Open())
            database.InTransaction(() => { database.Save(1, "Purse", "rich"); return true; });
        System.IO.File.Delete(File);
        // A folder of the same name makes the path exist but not open, unlike a missing file,
        // which is simply restored.
        Directory.CreateDirectory(File);
        using var again = Open();
        Assert.Equal(("rich", true), (again.Load(1, "Purse"), again.HasLeftDisk));
    }
}
