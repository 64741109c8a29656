/*
 * Builds a window straight from its template file, opens it over the running game and saves a
 * picture of it. GiveSamples has to bring the game to the main scene with a furnished player
 * first; Show calls it again by itself when the game is no longer playing. Show then closes what
 * is open, lets Open create the window, takes the picture, lists words that are hard to read and
 * clears up for the next window.
 */
using Snoutkin.Client;
using Snoutkin.Client.Tests;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Preview;

/// <summary>One window over the main screen, made from its template as it lies on the disk now.</summary>
/// <param name="ending">Set apart the pictures of several languages.</param>
internal sealed class Preview(GameRun game, WinID id, string ending = "")
{
    private readonly string _template = TemplateOf(id);

    private static string TemplateOf(WinID id) => Path.Combine(Folders.Content, WinConfig.WinPrefabPathDict[id] + ".xml");

    public static bool HasTemplate(WinID id) => File.Exists(TemplateOf(id));

    /// <summary>By its own name or that of its template.</summary>
    public static WinID? Find(string name) => WinConfig.WinPrefabPathDict
        .Where(w => name.Equals(w.Key.ToString(), StringComparison.OrdinalIgnoreCase) || name.Equals(Path.GetFileName(w.Value), StringComparison.OrdinalIgnoreCase))
        .Select(static w => (WinID?)w.Key).FirstOrDefault();

    /// <summary>Events greet the player with windows of their own, which have to go first.</summary>
    public static void GiveSamples(GameRun game)
    {
        // The player is changed before the restart, so the login that follows already meets the
        // sample equipment and the clan.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            Samples.Equip(player);
            if (Clan.Of(player) == null)
                Clan.All(player.World).First(static clan => clan.Record.Members.Count < Clan.MostMembers).Admit(player, ClanRank.Chief);
            GameRun.Settle(player, 0);
        });
        game.Restart();
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the main scene is there", static () => Global.GameStatus == GameStatus.Playing, seconds: 60);
        // Closing once is not enough, since a greeting may open after another has gone; ten
        // rounds, a second apart, catch the late ones.
        for (int i = 0; i < 10; i++)
        {
            game.Seconds(1);
            UIManager.Instance.CloseAllWinNotBottom();
        }
    }

    public bool Show()
    {
        bool isShown = false;
        // The game keeps its failures from earlier windows too. Remembering the count lets the end
        // of this method print only the new ones; they do not change the result, which tells
        // whether the picture was made.
        int failures = game.Failures.Count();
        try
        {
            // Some windows end the session.
            if (Global.GameStatus != GameStatus.Playing)
                GiveSamples(game);
            UIManager.Instance.CloseAllWinNotBottom();
            game.Seconds(1);
            // The file is read at each call, so one Preview can be shown again after its template
            // was edited.
            var win = Open(BuiltContent.ReadTemplate(_template));
            game.Seconds(2);
            Console.WriteLine(game.SavePicture($"preview-{id}{ending}"));
            foreach (string words in win.IsAlive() ? Words.HardToRead(win) : [])
                Console.WriteLine(words);
            UIManager.Instance.CloseAllWinNotBottom();
            game.Seconds(1);
            // Whole views are not closed with the others.
            if (win.IsAlive())
                win.Node.Destroy();
            isShown = true;
        }
        catch (Exception e) when (e is ContentException or TemplateException or IOException or RunException)
        {
            Console.Error.WriteLine(e.Message);
        }
        foreach (string failure in game.Failures.Skip(failures))
            Console.Error.WriteLine(failure);
        return isShown;
    }

    private UIWin Open(Template template)
    {
        var win = template.Create<UIWin>(Stage.Root);
        win.ID = id;
        win.Open(null, Samples.ParamOf(id));
        // A window may decline to open; only one that did is entered with the manager.
        if (win.IsOpened)
            UIManager.Instance.AddOpenWin(win);
        return win;
    }
}
