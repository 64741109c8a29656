/*
 * Logs a guest in with his preferences kept in files and then searches the log and the files of
 * client and server for his session id, keys and tokens. LoginRun has already begun once, so the
 * test opens the files and begins again. The finally block puts preferences in memory back for the
 * tests that follow.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class SecretTests
{
    [Fact]
    public void NothingThatLogsAPlayerInLiesOpen()
    {
        using var game = new LoginRun();
        DevicePrefs.OpenFiles();
        // The files just opened need the consent too, or the guest would be stopped at its panel.
        DevicePrefs.SetInt(PrefsKeys.AgreedPolicy, 1);
        try
        {
            game.Begin();
            game.UntilButtons();
            game.Tap("BtnGuest");
            game.UntilMainScene();
            game.Seconds(10);
            var session = GameManager.Instance.accPreLogin!;
            string[] secrets = [session.SessionID, session.AesKey, session.GuestToken, Global.UserData.MtKey, Global.UserData.Skey,
                JsonUtils.GetString(Global.UserData.ChatJson, "token"), NativeInterface.GetMac()];
            // An empty secret would be found in every text and a very short one by chance. The
            // failure message also cuts three characters from it.
            Assert.All(secrets, s => Assert.True(s.Length > 3));
            Assert.Equal(session.GuestToken, GameConfig.GuestToken);
            // Preferences not yet written would escape the search through the files.
            DevicePrefs.Save();

            foreach (string secret in secrets)
                Assert.DoesNotContain(game.Lines, l => l.Text.Contains(secret));
            foreach (string file in Directory.EnumerateFiles(game.Folder, "*", SearchOption.AllDirectories))
                if (File.ReadAllText(file) is var text && Array.Find(secrets, text.Contains) is { } found)
                    Assert.Fail($"{Path.GetFileName(file)} holds {found[..3]}…");
        }
        finally
        {
            (DevicePrefs.Plain, DevicePrefs.Protected) = (new MemoryPrefs(), new MemoryPrefs());
        }
    }
}
