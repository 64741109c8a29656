/*
 * Plays the client the way a person would, on top of a GameRun. PlayUntil is the core: at each
 * look it tests the goal and otherwise lets Act tap what Choose picks, once that choice has stayed
 * the same for half a second. Spin, UntilFree, UntilRested, Open and Leave wrap it with their own
 * goals, and Open and Leave switch Act off because they do their own tapping. Taps and Obstacles
 * keep a record for the tests. One constructor logs in itself, while the other expects a running
 * game.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>
/// A player who has come as far as an island, with everything that the calendar has for it. They tap as people do: look for a
/// moment, then do what lies on top. The servers take their time for every answer.
/// </summary>
public sealed class DayRun : IDisposable
{
    private const double LookSeconds = .5;

    /// <summary>Whatever agrees, takes or closes, the best first.</summary>
    private static readonly string[] s_ways =
        ["Confirm", "Collect", "Claim", "Receive", "Take", "Next", "CloseArea", "CloseButton", "Close", "Back"];

    /// <summary>
    /// While a reward is on display, the first of these that can be seen is tapped.
    /// </summary>
    private static readonly string[] s_rewards =
        ["RewardDisplayBox/Panel/Confirm", "RewardDisplayBox/Panel/Hint", "SingleRewardPopup/Panel/Confirm", "LuckyBoxRewardPanel/ClickTips", "UIGuardCardBoxAnimation/ClickTips"];

    private readonly string _name;
    /// <summary>
    /// The latest choice, with _since as the moment it came up. Act clears it after a tap, so the
    /// same button must be seen for another half second before it is tapped again.
    /// </summary>
    private string _seen = "";
    private double _since;

    public DayRun(int island, DateTimeOffset? now = null)
    {
        _name = $"day-{island:00}";
        Game = new GameRun(neighbours: true, now: now) { Equip = player => SetUp(player, island) };
        // Makes the servers slow, except for names that contain a dot or begin with one of the two
        // prefixes.
        Game.Faults.Sometimes(1, static what => !what.Contains('.') && !what.StartsWith("accsrv", StringComparison.Ordinal) && !what.StartsWith("broadcast", StringComparison.Ordinal), new Fault(FaultKind.Late, .45));
        LogIn();
    }

    /// <summary>Goes on with a game that somebody else has begun.</summary>
    public DayRun(GameRun game, string name) => (Game, _name) = (game, name);

    public GameRun Game { get; }

    /// <summary>What was tapped, and when.</summary>
    public List<(double Time, string What)> Taps { get; } = [];

    /// <summary>What kept the player from spinning, and since when.</summary>
    public List<(double Time, string What)> Obstacles { get; } = [];

    /// <summary>
    /// The last obstacle recorded, so that an unchanged one is not added at every look.
    /// </summary>
    private string _obstacle = "";
    /// <summary>
    /// Since when everything has been at rest, with MaxValue for not at rest. It outlives a call,
    /// so a later UntilRested can end at its first look.
    /// </summary>
    private double _restedSince = double.MaxValue;

    /// <summary>
    /// Names the window on top, the states that are switched off, a running spin or reward, and
    /// what covers SPIN. A state that is null is left out like one that is on.
    /// </summary>
    private static string Obstacle() => $"{UIManager.Instance.GetTopWinID()} {string.Join(' ', s_states.Select(static state => state()).Where(static state => state is { Value: false }).Select(static state => state.Describe()))}"
        + $"{(WheelMgr.Instance.IsInSpin ? " spin" : "")}{(RewardMgr.Instance.IsDisplayingReward ? " reward" : "")} {Over()}";

    /// <summary>
    /// Functions instead of states, so that each look asks the current GameStateMgr and none has to
    /// exist when this class is initialised.
    /// </summary>
    private static readonly Func<GameState>[] s_states =
    [
        static () => GameStateMgr.Instance.InputEnabled, static () => GameStateMgr.Instance.ContentEnabled, static () => GameStateMgr.Instance.WheelButonEnabled,
        static () => GameStateMgr.Instance.UIMainEntranceVisible, static () => GameStateMgr.Instance.SystemMsgVisible,
    ];

    public void Dispose() => Game.Dispose();

    private static void SetUp(Player player, int island)
    {
        // Opens modules in turn until the next one needs more stars than the player has. Adding to
        // Open is what moves Next on; without it the loop would not end.
        player.Record<IslandRecord>().Id = island;
        while (Modules.Next(player) is { } next && (int)next["starLimit"]! <= player.Record<IslandRecord>().Stars)
            player.Record<ModulesRecord>().Open.Add((string)next["mod"]!);
        if (Modules.IsOpen(player, "pet"))
            Pets.Give(player, Pets.Dog);
        // Joins the first clan with room. If there is none, the player stays without one.
        if (Modules.IsOpen(player, "family") && Clan.All(player.World).FirstOrDefault(static clan => !clan.IsFull) is { } clan)
            clan.Admit(player);
        player.SetAmount(PropertyType.Energy, 120);
        player.SetAmount(PropertyType.Shield, 2);
        player.SetAmount(PropertyType.Diamond, 60);
        // The first three buildings get levels 1, 2 and 3, undamaged.
        for (int i = 0; i < 3; i++)
            (player.Record<IslandRecord>().Parts[i].Level, player.Record<IslandRecord>().Parts[i].Status) = (i + 1, BuildingStatus.Normal);
        var prices = player.World.Tables.Get<SnoutkinOrbelleBuildConfigAry>("SnoutkinOrbelleBuild").Ary.First(row => row.OrbelleID == island);
        // Twice the last price listed for the first building. An island without a price row makes
        // First throw above.
        player.SetAmount(PropertyType.Money, 2 * prices.Build[0].Price[^1]);
    }

    /// <summary>
    /// Works on the server's own record of the player, found by the client's user id, so a login
    /// must have come first.
    /// </summary>
    public T OnServer<T>(Func<Player, T> ask) => Game.Server.Change(Global.UserData.Uid, ask);

    public string Picture(string name) => Game.SavePicture($"{_name}-{name}");

    /// <summary>Points may still fly: they hold nobody.</summary>
    public static bool CanSpin => GameStateMgr.Instance is { } states && states.InputEnabled && states.WheelButonEnabled && states.UIMainEntranceVisible
        && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && !WheelMgr.Instance.IsInSpin && IsReachable(Stage.Root.FindDeep("PointerHandle"));

    /// <summary>
    /// True if what is hit at the node's place is the node itself or lies inside it. A window in
    /// front is hit instead and makes it false.
    /// </summary>
    private static bool IsReachable(Node? node)
    {
        if (node == null)
            return false;
        for (var hit = HitTest.At(EngineRun.PlaceOf(node)); hit != null; hit = hit.Parent)
            if (hit == node || hit.Parent == node)
                return true;
        return false;
    }

    /// <summary>Comes back after some hours, up to the main screen.</summary>
    /// <returns>When the player chose how to log in.</returns>
    public double ComeBack(double hours)
    {
        // Both records start afresh, so they cover the new visit only.
        Taps.Clear();
        Obstacles.Clear();
        Game.Restart();
        // The clock moves before the login, so the player already logs in at the later time.
        Game.Clock.Advance(TimeSpan.FromHours(hours));
        return LogIn();
    }

    private double LogIn()
    {
        Game.Until("the login window offers its buttons", () => Game.Sees("BtnGuest"), seconds: 60);
        Game.Seconds(1);
        Game.Tap("BtnGuest");
        // Taken before the wait, so the caller can measure how long the main scene took to come.
        double pressed = GameTime.Now;
        PlayUntil("the main scene comes", static () => Global.GameStatus == GameStatus.Playing, seconds: 60);
        return pressed;
    }

    /// <summary>Does what has to be done until something is reached.</summary>
    public double PlayUntil(string what, Func<bool> isDone, float seconds = 120, bool isActing = true)
    {
        double start = GameTime.Now;
        try
        {
            Game.Until(what, () =>
            {
                // The goal is tested before acting, so nothing more is tapped once it is reached.
                if (isDone())
                    return true;
                if (isActing)
                    Act();
                return false;
            }, seconds);
        }
        catch (RunException e)
        {
            // Taken while the screen still shows the trouble. The new message adds the last eight
            // taps, what covers SPIN and which guides are active.
            Picture("stuck");
            throw new RunException($"{e.Message}\nafter {string.Join(", ", Taps.TakeLast(8))}; over SPIN lies {Over()}, input {GameStateMgr.Instance?.InputEnabled.Describe()}, guide {string.Join(" ", Enum.GetValues<GuideID>().Where(static id => GuideMgr.Instance is { } g && (g.IsGuideingById(id) || g.IsOptionalGuideingById(id))))}");
        }
        return GameTime.Now - start;
    }

    private static string Over() => Stage.Root.FindDeep("PointerHandle") is { } spin ? HitTest.At(EngineRun.PlaceOf(spin))?.ToString() ?? "nothing" : "no button";

    /// <summary>Presses SPIN when nothing has come in between for a moment.</summary>
    /// <returns>The moment from which on it could be pressed.</returns>
    public double Spin(double look = LookSeconds)
    {
        double free = UntilFree(look);
        Game.Tap("PointerHandle");
        return free;
    }

    /// <summary>
    /// Waits until SPIN has been free without a break for the given time and returns when that
    /// stretch began. If it is free at 10.0, covered at 10.3 and free again from 10.6, a look of
    /// 0.5 ends at 11.1 and returns 10.6.
    /// </summary>
    public double UntilFree(double look = LookSeconds)
    {
        double free = double.MaxValue;
        PlayUntil("SPIN can be pressed", () =>
        {
            // Back at MaxValue, the difference below is hugely negative, so the wait cannot end.
            free = CanSpin ? Math.Min(free, GameTime.Now) : double.MaxValue;
            // The "is var" pattern matches whatever comes and only gives the value a name.
            if (!CanSpin && Obstacle() is var now && now != _obstacle)
                Obstacles.Add((GameTime.Now, _obstacle = now));
            return GameTime.Now - free >= look;
        });
        return free;
    }

    /// <summary>Until also the points have arrived, and everything can be tapped.</summary>
    public void UntilRested() => PlayUntil("nothing flies", () =>
    {
        // Works like UntilFree, but asks in addition that BattleRun sees the player at the wheel.
        bool isRested = BattleRun.IsAtTheWheel && CanSpin;
        _restedSince = isRested ? Math.Min(_restedSince, GameTime.Now) : double.MaxValue;
        return GameTime.Now - _restedSince >= LookSeconds;
    });

    /// <summary>Opens what lies behind a door of the main screen. Points that set off at the same moment take the tap away.</summary>
    public void Open(Node door)
    {
        // The earliest time for another tap. A door that has not opened after three seconds is
        // tapped again.
        double next = 0;
        PlayUntil($"{door.Parent?.Parent?.Name} opens", () =>
        {
            // The doors leave with the wheel's turn and come back a moment after it.
            if (BattleRun.IsAtTheWheel && GameTime.Now >= next && IsReachable(door))
            {
                next = GameTime.Now + 3;
                Game.Tap(door);
            }
            return GameStateMgr.Instance.InputEnabled && (PopupMgr.Instance.PopupActive || UIManager.Instance.GetTopWinID() != WinID.None);
        }, seconds: 20, isActing: false);
    }

    /// <summary>Closes whatever has been opened, as the back key does, until the wheel is there again.</summary>
    public void Leave()
    {
        double next = 0;
        PlayUntil("the wheel is back", () =>
        {
            // A reward is taken first, and if that worked nothing else is pressed at this look.
            // Otherwise the close button is used if it can be reached, and Escape if not, at most
            // once a second.
            if (!CanSpin && GameTime.Now >= next && GameStateMgr.Instance.InputEnabled && !(RewardMgr.Instance.IsDisplayingReward && Game.TakeReward()))
            {
                next = GameTime.Now + 1;
                if (Game.Find("CloseButton") is { } cross && IsReachable(cross))
                    Game.Tap(cross);
                else
                    Game.Key(Key.Escape);
            }
            return CanSpin;
        }, seconds: 60, isActing: false);
    }

    private void Act()
    {
        // Once SPIN can be pressed nothing is in the way, so there is nothing to clear.
        if (GameStateMgr.Instance is not { } states || !states.InputEnabled || CanSpin)
            return;
        (string what, Vec2 place) = Choose();
        // A new choice starts the wait again: a button first seen at 10.0 is tapped no sooner than
        // 10.5, and not at all if something else comes up before.
        if (what != _seen)
            (_seen, _since) = (what, GameTime.Now);
        if (what.Length == 0 || GameTime.Now - _since < LookSeconds)
            return;
        Taps.Add((GameTime.Now, what));
        _seen = "";
        Game.Tap(place);
    }

    /// <summary>
    /// Goes from the special to the general: the guide, the egg, rewards, stealing and attacking
    /// come before ordinary buttons. An empty name tells Act that there is nothing to tap.
    /// </summary>
    private (string What, Vec2 Place) Choose()
    {
        if (Game.Find("UIGuide/Finger/Hand") is { } hand)
            return ("the guide's hand", EngineRun.PlaceOf(hand));
        if (Game.Find("UIGuide/Dialog") != null)
            return ("the guide's words", (320, 700));
        if (Game.Find("UIPetHatchView/Touch") is { } egg)
            return ("the egg", EngineRun.PlaceOf(egg));
        if (RewardMgr.Instance.IsDisplayingReward && Array.Find(s_rewards, part => Game.Sees(part)) is { } reward)
            return (reward, EngineRun.PlaceOf(Game.Get(reward)));
        if (UIManager.Instance.GetWinInstance(WinID.StealView) is StealView && Game.Find("Slot1/Button") is { } slot && IsReachable(slot))
            return ("Slot1", EngineRun.PlaceOf(slot));
        // Picks no target while a shot is under way. Buttons that do not exist come back as null,
        // which IsReachable turns down.
        if (UIManager.Instance.GetWinInstance(WinID.UIAttackView) is UIAttackView { IsShooting: false }
            && Enum.GetNames<IslandPartType>().Select(part => Game.Find("Btn" + part)).FirstOrDefault(IsReachable) is { } target)
            return (target.Name, EngineRun.PlaceOf(target));
        var items = DrawOrder.Build();
        var buttons = new List<Node>();
        // Runs backwards through the draw order, so what was drawn last comes first and buttons[0]
        // belongs to the window on top.
        for (int i = items.Count - 1; i >= 0; i--)
            if (Array.IndexOf(s_ways, items[i].Node.Name) >= 0 && items[i].Node.GetInChildren<Button>() is { Interactable: true } && IsReachable(items[i].Node))
                buttons.Add(items[i].Node);
        // The window on top is answered first.
        var best = buttons.Where(button => WindowOf(button) == WindowOf(buttons[0])).MinBy(static button => Array.IndexOf(s_ways, button.Name));
        // Within that window the earlier name in s_ways wins, so Confirm goes before Close. With
        // no buttons MinBy gives null, and buttons[0] is not touched because the filter does not
        // run.
        return best == null ? ("", default) : ($"{WindowOf(best)?.Name}/{best.Name}", EngineRun.PlaceOf(best));
    }

    /// <summary>
    /// Climbs to the nearest window or popup. A node outside both ends at its branch directly below
    /// the root, so loose buttons are grouped by branch.
    /// </summary>
    private static Node? WindowOf(Node? node)
    {
        while (node != null && node.Get<UIWin>() == null && node.Get<Popup>() == null && node.Parent?.Parent != null)
            node = node.Parent;
        return node;
    }
}
