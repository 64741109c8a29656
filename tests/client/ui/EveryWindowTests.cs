using System.Runtime.CompilerServices;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Each window of the game comes and goes on the main screen, and leaves that as it was.</summary>
public sealed class EveryWindowTests
{
    private const float MostSeconds = 6;
    private static readonly Vec2 s_beside = new(320, 1136);

    /// <summary>They want an answer.</summary>
    private static readonly WinID[] s_stays = [WinID.PayResultPanel, WinID.RealNameCheckDialog];

    /// <summary>Views of the main scene have ways of their own.</summary>
    private static (WinID Id, PopupType Kind)[] Popups =>
    [
        .. from window in WinConfig.WinPrefabPathDict
           let template = AssetPaths.Find<Template>(window.Value)
           where template?.Get<UIWin>()?.winType == WinType.Popup && template.Get<Popup>() != null
           orderby window.Key
           select (window.Key, template.Get<Popup>()!.type),
    ];

    /// <summary>Who holds what off, and which windows the back key knows.</summary>
    private static string States
    {
        get
        {
            var s = GameStateMgr.Instance;
            var held = new[] { s.InputEnabled, s.UnderPopupEnabled, s.ContentEnabled, s.WheelButonEnabled, s.UIMainVisible, s.UIMenuVisible, s.LoadingActive }
                .Where(static state => state.Value != state.DefaultValue).Select(static state => state.Describe());
            return $"{string.Join(' ', held)}, windows: {string.Join(' ', PhysicalBtnBack.Names)}, popup: {PopupMgr.Instance.PopupActive}";
        }
    }

    [Fact]
    public void TheyLeaveTheMainScreenAsItWas()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        string atRest = States;
        Assert.InRange(Popups.Length, 20, 219);
        foreach (var (id, _) in Popups)
        {
            // Twice: a window that was kept comes back differently from a new one.
            foreach (bool byBackKey in (bool[])[true, false])
            {
                UIManager.Open(id, Samples.ParamOf(id));
                game.Seconds(1.5f);
                if (byBackKey)
                    PhysicalBtnBack.OnClick();
                game.Seconds(.3f);
                UIManager.Instance.CloseAllWinNotBottom();
                game.Until($"all is as before {id}", () => States, atRest, MostSeconds);
            }
        }
        Assert.DoesNotContain(game.Lines, static l => l.Level == LogLevel.Exception);
    }

    /// <summary>What has a cross goes at the back key, and at a tap beside it where there is room.</summary>
    [Fact]
    public void ACrossIsNotTheOnlyWayOut()
    {
        using var game = GameRun.LoggedIn(equip: Samples.Equip);
        game.Seconds(5);
        var stay = new List<string>();
        int tried = 0;
        foreach (var (id, _) in Popups.Where(static window => !s_stays.Contains(window.Id)))
            foreach (string way in (string[])["Escape", "beside", "beside, again"])
            {
                CoroutineProxy.Start(UIManager.Instance.OpenWin(id, null, Samples.ParamOf(id)));
                game.Seconds(1.5f);
                if (HasWayOut(id, way))
                {
                    tried++;
                    if (way == "Escape")
                        game.Key(Key.Escape);
                    else
                        game.Tap(s_beside);
                    game.Seconds(.8f);
                    if (UIManager.Instance.IsWinShowing(id))
                        stay.Add($"{id}: {way}");
                }
                UIManager.Instance.CloseAllWinNotBottom();
                game.Seconds(.5f);
            }
        Assert.InRange(tried, 200, 600);
        Assert.True(stay.Count == 0, string.Join(", ", stay));
    }

    private static bool HasWayOut(WinID id, string way) => UIManager.Instance.GetTopWinID() == id
        && UIManager.Instance.GetWinInstance(id)!.Node.GetInChildren<ClosesWindow>() is { IsActiveAndEnabled: true } cross && Sight.IsInReach(cross.Node, out _)
        && (way == "Escape" || HitTest.At(s_beside)?.Get<BackAreaClick>() != null);

    /// <summary>Half-written words, an open list of choices and a tip have gone with the window that was closed.</summary>
    [Fact]
    public void AReopenedWindowIsNew()
    {
        using var game = GameRun.LoggedIn(equip: Samples.Equip);
        game.Seconds(5);
        foreach (var (id, part) in ((WinID, string)[])[(WinID.FeedbackDetailPopup, "Panel/Content/Input"), (WinID.UIClanCreatePanel, "Setup/Icon"), (WinID.UIScratchCard, "Introduce")])
        {
            var seen = new List<string>();
            for (int i = 0; i < 2; i++)
            {
                UIManager.Open(id, Samples.ParamOf(id));
                game.Seconds(3);
                seen.Add(string.Join('|', UIManager.Instance.GetWinInstance(id)!.Node.GetAllInChildren<Text>().Where(static text => text.IsActiveAndEnabled).Select(static text => text.Content)));
                game.Tap(part);
                game.Type("Ahoy");
                game.Seconds(1);
                UIManager.Instance.CloseWin(id);
                game.Seconds(1);
            }
            Assert.Equal(seen[0], seen[1]);
        }
    }

    /// <summary>Whoever has chosen a tab, unfolded help, typed, scrolled or gone to a friend stays there when the window asks again for what may be old.</summary>
    [Fact]
    public void NothingMovesUnderThePlayersHands()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Samples.Equip(player);
            Events.Start(player, LuckyPool.Id, 86400);
        });
        game.Seconds(5);
        foreach (var (id, acts) in ((WinID, string[])[])
            [(WinID.LuckyPoolPopup, ["Enemies"]), (WinID.UIThemePack, ["For collectors"]), (WinID.UITournamentEntryPanel, ["Content/Help"]),
            (WinID.ClanChampionshipRankPanel, []), (WinID.SeasonCardRankPanel, []), (WinID.UIPass, [])])
        {
            UIManager.Open(id, Samples.ParamOf(id));
            game.Seconds(3);
            var window = UIManager.Instance.GetWinInstance(id)!.Node;
            foreach (string act in acts)
                game.Tap(act);
            game.Type("Ahoy");
            if (acts.Length == 0)
                game.Drag(EngineRun.PlaceOf(window.GetInChildren<ScrollView>()!.Node), EngineRun.PlaceOf(window.GetInChildren<ScrollView>()!.Node) + (0, 260), hold: .1f);
            game.Seconds(2);
            string before = Seen(window);
            EventCenter.Invoke(EventNames.AnswerLost);
            game.Seconds(4);
            Assert.Equal((id, before), (id, Seen(window)));
            UIManager.Instance.CloseAllWinNotBottom();
            game.Seconds(1);
        }
    }

    /// <summary>Where lists stand and what is to be read, clocks aside ("2:05", "23h 59m").</summary>
    private static string Seen(Node window) => string.Join('|',
    [
        .. window.GetAllInChildren<ScrollView>().Where(static list => list.IsActiveAndEnabled).Select(static list => $"{list.Content?.AnchoredPosition.Y:0}"),
        .. window.GetAllInChildren<Text>().Where(static text => text.IsActiveAndEnabled && !text.Content.Contains(':') && !text.Content.EndsWith('m')).Select(static text => text.Content),
    ]);

    [Fact]
    public void AClosedWindowIsForgotten()
    {
        using var game = GameRun.LoggedIn();
        var closed = OpenAndClose(game, WinID.SettingPanelPopup);
        OpenAndClose(game, WinID.SettingAboutPopup);
        game.Seconds(40);
        GC.Collect();
        Assert.False(closed.IsAlive);
    }

    /// <summary>Parts of it that were never shown cannot say when they are over.</summary>
    [Fact]
    public void AClosedWindowHearsNothing()
    {
        using var game = GameRun.LoggedIn();
        var counts = new List<int>();
        for (int i = 0; i < 2; i++)
        {
            OpenAndClose(game, WinID.UIScratchCard);
            game.Seconds(30);
            counts.Add(EventCenter.ListenerCount);
        }
        Assert.Equal(counts[0], counts[1]);
    }

    /// <summary>By itself, so that no variable of the test holds the window.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndClose(GameRun game, WinID id)
    {
        UIManager.Open(id, Samples.ParamOf(id));
        game.Until($"{id} is open", () => UIManager.Instance.IsWinShowing(id));
        game.Seconds(1);
        var window = new WeakReference(UIManager.Instance.GetWinInstance(id));
        UIManager.Instance.CloseWin(id);
        game.Seconds(1);
        return window;
    }

    [Fact]
    public void ALogoutWhileOneOpensTakesItAway()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(5);
        string atRest = States;
        foreach (var (id, kind) in Popups.DistinctBy(static p => p.Kind).ToArray())
        {
            UIManager.Open(id);
            // Some are still being loaded, others are on their way in.
            game.Frames(kind == PopupType.Scale ? 1 : 6);
            game.LogOut();
            game.LogIn();
            game.Seconds(5);
            game.Until($"all is as before {id}", () => States, atRest, MostSeconds);
            Assert.Empty(Global.Canvas.Popup.Node.Children);
        }
    }
}
