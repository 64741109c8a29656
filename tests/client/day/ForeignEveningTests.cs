/*
 * Plays a first evening in German and in Thai and fails if a text seen on the way matches English
 * wording that the language has its own words for. Read collects the visible texts in _read and
 * saves a picture at each stop. The route leads from the login through the guide to the wheel,
 * then through three spins, the doors, the menu windows and the letters. Each visit to a door or
 * window starts from a free wheel and returns there with Leave, so the stops do not disturb each
 * other.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Who plays in another language reads no English on their first evening, whoever speaks: the guide, windows, tables, letters or neighbours.</summary>
public sealed class ForeignEveningTests
{
    private const double PictureSeconds = 5;

    private readonly HashSet<string> _read = [];
    private GameRun _game = null!;
    private string _name = "";
    private int _pictures;
    private double _next;

    [Theory]
    [InlineData(SupportedLanguages.German)]
    [InlineData(SupportedLanguages.Thai)]
    public void TheGameSpeaksOneLanguage(string language)
    {
        using var game = _game = new GameRun(neighbours: true, tutorial: true);
        _name = $"evening-{language}";
        // The language is set during the restart, so the login window read below is already
        // covered.
        game.Restart(() =>
        {
            Language.CurrentLanguage = language;
            // By then the island post has news.
            game.Clock.Advance(TimeSpan.FromDays(30));
        });
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        Read("login");
        game.Tap("BtnGuest");
        new GuidedPlayer(game).PlayUntil("the guide is over", () =>
        {
            // Read moves _next on, so the guide is read every five seconds or so and not at every
            // look.
            if (GameTime.Now >= _next)
                Read("guide");
            return Global.GameStatus == GameStatus.Playing && !Global.IsNoviceGuide();
        });

        // Takes over the running game without another login. The using above disposes of it, so
        // the DayRun needs no disposal of its own.
        var day = new DayRun(game, _name);
        SailToTheWheel(day);
        for (int spin = 0; spin < 3; spin++)
        {
            day.Spin();
            game.Seconds(4);
            Read("spin");
        }
        OpenDoors(day);
        OpenMenu(day);
        OpenLetters(day);

        // Neighbours' names are not translated and might match an English pattern, so they are
        // taken out first.
        _read.ExceptWith(day.OnServer(static player => Bots.All(player.World).Select(static bot => bot.Record<AccountRecord>().Name).ToList()));
        var isEnglish = WrittenWords.EnglishIn(language);
        // Written before the assertion, so the list is there when the test fails. Line breaks are
        // escaped to keep one text per line.
        File.WriteAllLines(Path.ChangeExtension(game.SavePicture(_name), ".txt"), _read.Select(static text => text.Replace("\n", "\\n")));
        Assert.Equal([], _read.Where(text => isEnglish(text) != null).Select(text => $"{isEnglish(text)}: {text}"));
    }

    /// <summary>The guide ends on the island.</summary>
    private void SailToTheWheel(DayRun day)
    {
        double next = 0;
        day.PlayUntil("the wheel is there", () =>
        {
            // A press that had no effect is repeated after two seconds, but only while the island
            // is still in front and taps are accepted.
            if (GameTime.Now >= next && GameRun.CanTap && GameSceneController.Instance.CurrentSceneType == GameSceneType.Island)
            {
                _game.Key(Key.Left);
                next = GameTime.Now + 2;
            }
            return DayRun.CanSpin;
        });
    }

    private void Read(string what)
    {
        _next = GameTime.Now + PictureSeconds;
        // A set, so a text seen at several stops is reported once.
        _read.UnionWith(_game.VisibleTexts());
        _game.SavePicture($"{_name}-{++_pictures:00}-{what}");
    }

    private void OpenDoors(DayRun day)
    {
        day.UntilFree();
        // Keeps the names and not the nodes, because the list is made before any door is opened
        // and Look searches for each button afresh.
        foreach (string door in Stage.Root.GetAllInChildren<MainEntranceItem>().Where(static item => item.Node.IsActive && item.Data != null).Select(static item => item.Data!.ID).ToList())
            Look(day, door + "/Panel/Button", door);
    }

    private void OpenMenu(DayRun day)
    {
        foreach (var win in (WinID[])[WinID.MessageCenterPanel, WinID.UIFriendPanel, WinID.UIChatCenter, WinID.BulletinBoardPanel, WinID.UserProfilePanel, WinID.StorePopup, WinID.SettingPanelPopup])
        {
            day.UntilFree();
            // Opening runs as a coroutine and needs the frames of the following wait. The bulletin
            // board is opened through its own Popup.
            CoroutineProxy.Start(win == WinID.BulletinBoardPanel ? BulletinBoardPanel.Popup() : UIManager.Instance.OpenWin(win));
            _game.Seconds(2.5f);
            Read(win.ToString());
            day.Leave();
        }
    }

    private void OpenLetters(DayRun day)
    {
        day.UntilFree();
        UIManager.Open(WinID.MessageCenterPanel);
        _game.Seconds(2);
        // The tab is found by its label in the current language, so the same step works for each
        // language tested.
        _game.Tap(Language.GetText("MessageCenter.Tab.Mails"));
        _game.Seconds(2);
        Read("letters");
        day.Leave();
    }

    private void Look(DayRun day, string button, string name)
    {
        day.UntilFree();
        // A door that has gone since the list was made is passed over without failing the test.
        if (_game.Find(button) is not { } node)
            return;
        _game.Tap(node);
        _game.Seconds(2.5f);
        Read(name);
        day.Leave();
    }
}
