/*
 * Writes settings through PrefsFile, opens the same path with a second PrefsFile as a new start of
 * the game would, and compares. With a Seal, the file can be read only with a key that lies in a
 * file of its own. Some tests damage, remove or swap these files between the two starts. Each test
 * works in its own temporary folder, which Dispose deletes.
 */
using System.Text;

namespace Snoutkin.Engine.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("prefs").FullName;

    /// <summary>
    /// Hides System.IO.File inside this class, which is why that name is written out in full below.
    /// </summary>
    private string File(string name) => Path.Combine(_folder, name);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void SettingsKeepTheirTypesAndSurviveACrash()
    {
        var prefs = new PrefsFile(File("prefs.json"));
        // The test reads the file as soon as it appears, so the first write must already hold all
        // five changes.
        prefs.Set("name", "Ünal \"x\"\n");
        prefs.Set("count", -7);
        prefs.Set("volume", .5f);
        prefs.Set("gone", 1);
        prefs.Delete("gone");

        // Nobody saves, as after a crash: a moment later all is on the disk.
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File("prefs.json")), 30_000));
        // A write that was cut off left its own file, not half of this one.
        System.IO.File.WriteAllText(File("prefs.json.123.tmp"), "{\"Te");
        var again = new PrefsFile(File("prefs.json"));
        object?[] kept = [.. new[] { "name", "count", "volume" }.Select(key => again.TryGet(key, out object? value) ? value : null)];
        Assert.Equal(["Ünal \"x\"\n", -7, .5f], kept);
        Assert.False(again.TryGet("gone", out _));
    }

    [Fact]
    public void DamagedSettingsAreSetAsideAndNothingStops()
    {
        System.IO.File.WriteAllText(File("prefs.json"), "{ half");
        var prefs = new PrefsFile(File("prefs.json"));
        prefs.Set("a", 1);
        prefs.Save();
        Assert.True(new PrefsFile(File("prefs.json")).TryGet("a", out _));
        Assert.Equal("{ half", System.IO.File.ReadAllText(File("prefs.json.damaged")));
    }

    /// <summary>Whoever lost his credentials would have lost his player.</summary>
    [Theory]
    [InlineData("secret", "")]
    [InlineData("secret", "no longer what it was, but quite as long as a key")]
    [InlineData("secret", null)]
    [InlineData("key", "")]
    [InlineData("key", "another key that has 32 letters.")]
    [InlineData("key", null)]
    public void OneDamagedFileLosesNoSecret(string name, string? content)
    {
        var prefs = new PrefsFile(File("secret"), new Seal(File("key")));
        prefs.Set("GuestToken", "open sesame");
        prefs.Save();
        // The file is removed in each case; null leaves it missing, and any other content takes
        // its place. The token then has to be recovered without what this file held.
        System.IO.File.Delete(File(name));
        if (content != null)
            System.IO.File.WriteAllText(File(name), content);
        // The second start shows that the first one, after recovering, also saved a state that can
        // be read again.
        for (int start = 0; start < 2; start++)
        {
            var again = new PrefsFile(File("secret"), new Seal(File("key")));
            Assert.True(again.TryGet("GuestToken", out object? token));
            Assert.Equal("open sesame", token);
            again.Set("start", start);
            again.Save();
        }
    }

    [Fact]
    public void SecretsAreUnreadableWithoutTheKeyOfTheInstallation()
    {
        var prefs = new PrefsFile(File("secret"), new Seal(File("key")));
        prefs.Set("GuestToken", "open sesame");
        prefs.Save();
        Assert.DoesNotContain("sesame", Encoding.UTF8.GetString(System.IO.File.ReadAllBytes(File("secret"))));
        Assert.True(new PrefsFile(File("secret"), new Seal(File("key"))).TryGet("GuestToken", out object? token));
        Assert.Equal("open sesame", token);
        // The modes must match exactly: the owner reads and writes, and no further bit is set.
        if (!OperatingSystem.IsWindows())
            foreach (string file in new[] { "key", "secret" })
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File(file)));
        // A key from another path does not open the file: TryGet answers false and IsLost is set,
        // without an exception.
        var closed = new PrefsFile(File("secret"), new Seal(File("other key")));
        Assert.False(closed.TryGet("GuestToken", out _));
        Assert.True(closed.IsLost);
    }
}
