using Newtonsoft.Json.Linq;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>
/// The whole game, from its first frame on, against real servers in the same process. Both follow a clock that the test turns,
/// so seconds pass in a moment. The player begins in the login window, or in the main scene with chosen amounts.
/// </summary>
public sealed class GameRun : EngineRun
{
    private const string GameConfigText = "GameConfig/Game";
    private static readonly DateTimeOffset Noon = new(2026, 3, 14, 12, 0, 0, TimeSpan.Zero);

    /// <summary>Runs hand on the islands that they have downloaded: up to a hundred megabytes.</summary>
    private static readonly string s_islands = Path.Combine(ClientTest.Data, "Islands");

    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-game-").FullName;
    private readonly Window _window;
    private readonly Answers _answers;
    private bool _closesOffers;
    private Action<Player>? _equip = static _ => { };

    /// <summary>The content is built, and its bundles come and go as for players. Otherwise all stay open, which is quicker and takes their memory.</summary>
    public static bool IsAsInstalled { get; set; }

    /// <param name="neighbours">Let other players attack and raid by themselves.</param>
    /// <param name="tutorial">Lead the newcomer through the novice guide.</param>
    /// <param name="country">Where the player lives.</param>
    /// <param name="now">When it begins; without it on a day in March on which nothing is special.</param>
    public GameRun(bool neighbours = false, bool tutorial = false, string country = "US", DateTimeOffset? now = null) : base(now ?? Noon)
    {
        if (IsAsInstalled)
            ComponentTypes.Register(typeof(StartScene).Assembly, typeof(StartScene).Namespace!);
        else
            BuiltContent.UseFonts();
        _window = Window.Hidden(640, 1140);
        Server = GameServer.Start(new ServerOptions
        {
            DataFolder = Path.Combine(_folder, "server"),
            ContentFolder = Folders.Server,
            Port = 0,
            Delay = false,
            Neighbours = neighbours,
            Tutorial = tutorial,
            Country = country,
            Seed = 7,
            Time = Clock,
        }).GetAwaiter().GetResult();
        _answers = new Answers(Clock, () => Server);
        DataFolder.Use(Path.Combine(_folder, "client"));
        Directory.CreateDirectory(s_islands);
        Directory.Move(s_islands, Downloads);
        DevicePrefs.DeleteAll();
        DevicePrefs.SetInt(PrefsKeys.AgreedPolicy, 1);
        Utils.StreamingAssets = Folders.Shipped;
        WebCall.Send = static post => new WebCall(post);
        PointToServer();
        Begin();
    }

    private static void Begin()
    {
        FacebookUtils.Forget();
        EventCenter.RemoveAll();
        GameConfig.DomainUrl = "";
        Language.Forget();
        Global.UserData = new UserData();
        Global.GameStatus = GameStatus.Login;
        Global.autoLoginType = Global.loginType = Global.NoLoginType;
        new Node("Start", Stage.Root).Add<StartScene>();
    }

    private string Downloads => Path.Combine(_folder, "client", AssetBundleConst.AssetBundleFolder);

    /// <summary>The player closes the program and starts it again.</summary>
    /// <param name="meanwhile">What happens to the computer before that.</param>
    public void Restart(Action? meanwhile = null)
    {
        GameManager.Instance?.gameSocket.EndSession();
        Frames(2);
        Global.GameStatus = GameStatus.Login;
        Stage.Reset();
        // A server that has not noticed yet that nobody waits any more would seem to keep the new start's answers back.
        SpinWait.SpinUntil(() => WebRequest.Running == 0 && Server.WithheldForms == 0, 1000);
        Global.Assets.Forget();
        NoviceGuideMgr.Reset();
        GuideConfig.Reset();
        meanwhile?.Invoke();
        Begin();
    }

    /// <summary>Changes the account as soon as it exists, before the game reads it.</summary>
    public Action<Player> Equip { init => _equip = value; }

    /// <summary>Shows nobody anything, but takes pictures.</summary>
    public Window Window => _window;

    /// <summary>Its faults make any request go wrong.</summary>
    public GameServer Server { get; }
    public Faults Faults => Server.Faults;

    /// <summary>A guest in the main scene, with nothing in the way.</summary>
    /// <param name="person">Who signs in with an account; without one it is a guest.</param>
    public static GameRun LoggedIn(long energy = 50, int bet = 1, long coins = 200_000, Action<Player>? equip = null, FacebookTestClient.Person? person = null, string country = "US",
        bool neighbours = false, DateTimeOffset? now = null)
    {
        var game = new GameRun(neighbours, country: country, now: now)
        {
            _closesOffers = neighbours,
            _equip = player =>
            {
                player.SetAmount(PropertyType.Energy, energy);
                player.SetAmount(PropertyType.Money, coins);
                if (bet > 1)
                    player.Record<ModulesRecord>().Open.Add("bet");
                equip?.Invoke(player);
                Settle(player, bet > 1 ? 1 : 0);
            },
        };
        try
        {
            game.LogIn(person);
            if (bet > 1)
                game.Until($"the bet is {bet}", () => game.HasNothingInTheWay() && game.BetIs(bet), seconds: 20);
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    /// <summary>What the stars open is open, and pets need no egg: otherwise a guide would come first. Tests that name open features want to see the next one.</summary>
    public static void Settle(Player player, int opened)
    {
        var open = player.Record<ModulesRecord>().Open;
        while (open.Count == opened && Modules.Next(player) is { } next && (int)next["starLimit"]! <= player.Record<IslandRecord>().Stars)
        {
            open.Add((string)next["mod"]!);
            opened++;
        }
        if (open.Contains("pet") && Pets.Of(player).Pets.Count == 0)
            Pets.Give(player, Pets.Dog);
    }

    /// <summary>One of a newcomer's friends has stopped playing, and would answer nothing.</summary>
    public static void BringFriendsBack(Player player) => Friends.Of(player).Friends.ForEach(uid => CallBacks.Stay(player.World.Player(uid)));

    public void LogIn(FacebookTestClient.Person? person = null)
    {
        Until("the login window offers its buttons", () => Sees("BtnGuest"), seconds: 60);
        Seconds(1);
        if (person != null)
            FacebookUtils.Client = new FacebookTestClient { Ask = choose => choose(person) };
        Tap(person == null ? "BtnGuest" : "BtnFacebook");
        UntilInGame();
    }

    public void LogOut()
    {
        EventCenter.Invoke(EventNames.Logout);
        Until("the game is left", static () => Global.GameStatus, GameStatus.Login);
    }

    public void UntilInGame() => Until("the main scene is there", () => Global.GameStatus == GameStatus.Playing && HasNothingInTheWay() && UIManager.Instance.GetWinInstance(WinID.UILoginLayer) == null, seconds: 90);

    /// <summary>Where others live something is always on, and tells of itself after the login.</summary>
    private bool HasNothingInTheWay()
    {
        if (_closesOffers)
            UIManager.Instance?.CloseAllWinNotBottom();
        return CanTap;
    }

    public static bool CanTap => GameStateMgr.Instance is { } states && states.InputEnabled && states.ContentEnabled;

    /// <summary>The door of an offer stands among the packs.</summary>
    public void OpenPack(string id)
    {
        Tap("packCollect/Panel/Button");
        Until("the packs are listed", () => Sees($"UIPackCollect/{id}/Panel/Button"));
        Seconds(1);
        Tap($"UIPackCollect/{id}/Panel/Button");
    }

    public static bool HasPack(string id) => ActivityCenterMgr.Instance.GetActivityData(id) is { IsActive: true };

    /// <summary>Through the events' window to an event's own page, and on into the event.</summary>
    public void OpenEvent(string id)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, id));
        Until("the event has its page", () => Sees("UIActivityCenterPanel/Panel/Go"));
        Seconds(1);
        Tap("UIActivityCenterPanel/Panel/Go");
    }

    /// <summary>Follows the finger to what the stars have just unlocked, and opens it.</summary>
    public void OpenWhatIsOffered(string picture)
    {
        Until("a finger points at the offer", () => GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock) && Sees("UIGuide/Finger"), seconds: 30);
        Seconds(1);
        SavePicture(picture + "-finger");
        Tap(GuideMgr.Instance.GetTarget(GuideTargetID.UnlockButton)!.transform);
        Until("it is offered", () => Sees("ModuleUnlockPanel"));
        Seconds(1);
        SavePicture(picture);
        Tap("Unlocked/Open");
    }

    /// <summary>Opens every reward box and takes everything, until no more is shown.</summary>
    public void TakeRewards()
    {
        Until("rewards are shown", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 30);
        Until("the rewards are taken", () => !TakeReward() && !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward, seconds: 60);
    }

    /// <summary>Takes the offer of the quick store once.</summary>
    public void BuyWhatIsMissing()
    {
        Tap("QuickStorePopup/Panel/Content/Product/Buy");
        Until("the game asks how many", () => Sees("BuyMultipleDialog/Panel/Content/Buy"));
        Seconds(1);
        Tap("BuyMultipleDialog/Panel/Content/Buy");
        TakeRewards();
        Seconds(2);
    }

    /// <summary>Takes one step towards what is being shown.</summary>
    /// <returns>False when there is none to take.</returns>
    public bool TakeReward()
    {
        if (!GameStateMgr.Instance.InputEnabled)
            return false;
        // What can lie over the others comes first.
        foreach (string part in (ReadOnlySpan<string>)["GuardMagicCardTipPanel/Panel/CloseButton", "GainGuardMagicCardPanel/Content/Later",
            "GotPicFramePopup/Panel/Content/Confirm", "GotPicFrameTransEnergyPopup/Panel/Content/Confirm", "UIGainShieldSkin/Panel/Confirm",
            "RewardDisplayBox/Panel/Confirm", "RewardDisplayBox/Panel/Box", "SingleRewardPopup/Panel/Confirm"])
            // A dialog may lie over it: that is answered first.
            if (Find(part) is { } node && IsInReach(node, out _))
            {
                Tap(node);
                return true;
            }
        if (Sees("UIGuardCardGainCard/ClickTips"))
        {
            Tap(PlaceOf(Get("UIGuardCardGainCard/ClickTips")));
            return true;
        }
        // Boxes show one thing after the other.
        foreach (string box in (ReadOnlySpan<string>)["LuckyBoxRewardPanel", "UIGuardCardBoxAnimation", "UISeasonCardBoxAnimation"])
            if (Sees(box))
            {
                // A window that was long on its way can have opened over it.
                if (Sees(box + "/ClickTips") && !IsInReach(Get(box + "/CloseArea"), out _))
                    Key(Engine.Key.Escape);
                else if (Sees(box + "/ClickTips"))
                    Tap(box + "/CloseArea");
                return true;
            }
        return false;
    }

    private bool BetIs(int bet)
    {
        if (Global.UserData.BetData.CurMultiple == bet)
            return true;
        if (CanTap && Sees("Bet"))
            Tap("Bet");
        return false;
    }

    private void PointToServer()
    {
        BuiltInText.Replace(nameof(GameSettings), """{"cgiType":3}""");
        var config = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "BuiltIn", GameConfigText + ".json")));
        config["app_config"]!["cgi"] = Server.Address;
        config["app_config"]!["report_cgi"] = Server.Address + "report_cgi";
        config["app_config"]!["log_report_cgi"] = Server.Address + "api/log_report";
        config["app_config"]!["log_server"] = Server.Address + "logsrv/api";
        BuiltInText.Replace(GameConfigText, config.ToString());
    }

    protected override void BeforeFrame()
    {
        _answers.Wait();
        // The account exists from the first answer on, the game reads it with the second.
        if (_equip == null || !long.TryParse(GameManager.Instance?.accPreLogin?.UID, out long uid))
            return;
        Server.Change(uid, _equip);
        // Who knows automatic spins is not taught them, with a mask over the wheel. And this is nobody's first day: offers open by themselves.
        DevicePrefs.SetString("AutoSpinGuideInfo" + uid, "True|1");
        DevicePrefs.SetString(PrefsKeys.OpeningOffers + uid, "2000-01-01");
        _equip = null;
    }

    /// <summary>The servers offer no texts of their own, which the game notes at every start.</summary>
    public void CheckLog() => CheckLog("[I18NManager]");

    /// <summary>Saved under artifacts/pictures/game.</summary>
    public string SavePicture(string name)
    {
        string file = Path.Combine(Folders.Repository, "artifacts", "pictures", "game", name + ".png");
        _window.SavePicture(file);
        return file;
    }

    public override void Dispose()
    {
        GameManager.Instance?.gameSocket.EndSession();
        Frames(2);
        base.Dispose();
        _window.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Global.UserData = new UserData();
        Global.GameStatus = GameStatus.Login;
        Directory.CreateDirectory(s_islands);
        foreach (string island in Directory.EnumerateFiles(Downloads, "remote_island_*"))
            File.Move(island, Path.Combine(s_islands, Path.GetFileName(island)), overwrite: true);
        Directory.Delete(_folder, recursive: true);
    }
}
