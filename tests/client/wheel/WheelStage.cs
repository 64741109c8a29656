/*
 * Sets up the least the wheel needs: the GameManager, the global assets and a player made of fixed
 * data. The constructor does this in that order and sets the status to Playing last; a derived
 * class then loads the view with LoadView. Coroutines go through Run, which turns frames until
 * they end. The player lives in the static Global, so each new test replaces the one before.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>The wheel and its button with a player, without login and server.</summary>
public abstract class WheelStage : PictureTest
{
    /// <summary>
    /// The order is the order on the disc. WheelPictureTests names slots by index and expects these
    /// amounts as text, so a change here must be made there too.
    /// </summary>
    private static readonly (string Type, int Value)[] Slots =
    [
        ("money", 11000), ("steal", 1), ("money", 84000), ("tili", 10), ("money", 17000),
        ("money", 167000), ("shield", 1), ("money", 51000), ("fire", 1), ("money", 334000),
    ];

    /// <summary>
    /// The least energy for each multiple. The 38 of the constructor reaches all four rows.
    /// </summary>
    private static readonly (int Multiple, int Energy)[] Bets = [(1, 0), (2, 10), (3, 15), (10, 30)];

    protected WheelStage()
    {
        NewNode("GameManager").Add<GameManager>().InitMgr();
        Run(LoadGlobals());
        Global.UserData = new UserData { Guide = 1, Name = "Tester" };
        Global.UserData.IslandData = new IslandData(new JObject { ["cur_orbelle"] = 3 }, isSelf: true);
        Global.UserData.WheelInfoData = new WheelInfoData(Wheel(38));
        Global.UserData.BetData = new BetData(new JArray(Bets
            .Select(static row => new JObject { ["multiple"] = row.Multiple, ["minStamina"] = row.Energy, ["minOrbelle"] = 1 })));
        Global.GameStatus = GameStatus.Playing;
    }

    /// <summary>
    /// Builds a new object on each call, so a test may change its amounts without touching
    /// another's. The ids count from 1, the indexes from 0.
    /// </summary>
    public static JObject Wheel(int energy) => new()
    {
        ["maxTili"] = 50,
        ["tili"] = energy,
        ["recover"] = 6,
        ["time"] = 754,
        ["info"] = new JArray(Slots.Select(static (slot, i) => new JObject { ["id"] = i + 1, ["type"] = slot.Type, ["value"] = slot.Value })),
        ["stealTarget"] = new JObject { ["uid"] = 5, ["name"] = "Marina", ["cur_pic"] = "3", ["money"] = 1254300 },
    };

    private static IEnumerator LoadGlobals()
    {
        yield return GlobalAssets.LoadAsset<Template>("Assets/Common/Root", static root => root!.Create(Stage.Root).Name = "Root");
        yield return Global.Assets.PreloadOnStartup();
        yield return Global.Assets.LoadGameGlobalAsset();
    }

    /// <summary>
    /// The refresh comes last, when both the button and the wheel are there to hear it.
    /// </summary>
    protected static IEnumerator LoadView()
    {
        yield return WheelMgr.Instance.LoadPlayButton();
        yield return WheelMgr.Instance.LoadWheel();
        EventCenter.Invoke(EventNames.RefreshPlayButton);
    }

    /// <summary>
    /// A coroutine moves only while frames are turned, so this turns them until it is done or the
    /// time is up.
    /// </summary>
    protected void Run(IEnumerator steps, float seconds = 60)
    {
        var routine = CoroutineProxy.Start(steps);
        Until("the steps end", () => routine.IsDone, seconds);
    }
}
