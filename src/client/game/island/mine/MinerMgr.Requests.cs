/*
 * Loads the mine's configs and gold data, and sends the requests to collect gold and to hire a
 * miner. Answers are written to _minerData and to the player's counters; where an animation
 * follows, only realValue is set and the display catches up later. Hiring holds the price before
 * it asks, and the answer either settles the payment or gives the money back.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What is asked of the server.
public sealed partial class MinerMgr
{
    private const int Locked = -2, WholeHundred = 100;

    /// <summary>Levels that are being bought just now.</summary>
    private readonly Dictionary<string, bool> _minerDict = [];

    public IEnumerator LoadMinerData()
    {
        yield return LoadMinerConfig();
        yield return RequestMinerGoldData();
    }

    public IEnumerator LoadMinerConfig()
    {
        // Each table is asked for only while it is missing, so a later load repeats just the one
        // that failed.
        if (!_minerData.IsInitMinerGoldConfigSucc)
            yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.MinerUserGoldConfig,
                table => _minerData.InitMinerGoldConfig(table as Pb.UserGoldConfigAry));
        if (!_minerData.IsInitMinerGoldOptConfigSucc)
            yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.MinerUserGoldOptConfig,
                table => _minerData.InitMinerGoldOptConfig(table as Pb.UserGoldOptConfigAry));
    }

    public IEnumerator RequestMinerGoldData() => HTTP.Ask(URLs.UserGoldGet, [], (ret, reply) =>
    {
        // Any other code leaves the data as it was.
        switch (ret)
        {
            case 0:
                _minerData.InitWithRspData(reply);
                EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
                break;
            case Locked:
                _minerData.unlockStar = JsonUtils.GetInt(reply, "starLimit");
                break;
        }
    }, isTold: false);

    /// <summary>Empties the box but for the last few coins. The counter on the screen waits until they fly to it.</summary>
    public IEnumerator RequestGetGold(Action<bool>? callback)
    {
        // Of 1234 coins 1200 are asked for and 34 remain; below 100 the request asks for 0. Both
        // numbers are fixed at the call and not when the answer comes.
        long held = _minerData.CurGoldNum, rest = held % WholeHundred;
        return HTTP.Ask(URLs.UserGoldGetGold, new WebForm { { "gold", held - rest } }, reply =>
        {
            if (reply != null)
                _minerData.CurGoldNum = rest;
            if (JsonUtils.GetJson(reply, "money") is { } money)
                Global.UserData.Money.realValue = JsonUtils.ToLong(money);
            // Comes last, so the caller finds the new amounts when it releases the money counter.
            callback?.Invoke(reply != null);
        });
    }

    /// <summary>Belongs to the manager: the player may leave the mine before the answer comes.</summary>
    public IEnumerator RequestUpgradeMiner(MinerUpgradeItemData item, Action<bool>? callback)
    {
        // A second tap on the same miner is refused here, before any money is held for it twice.
        if (GetMinerLevelupStatus(item))
        {
            Debug.Log("RequestUpgradeMiner is levelup!");
            callback?.Invoke(false);
            yield break;
        }
        // Mark and hold are set before the first wait, so a call made during the request already
        // sees them.
        SetMinerLevelupStatus(item, true);
        SubstractMoney(item);
        yield return HTTP.Ask(URLs.UserGoldLevelUp, new WebForm { { "id", item.IslandId }, { "level", item.Level } }, reply =>
        {
            if (reply != null)
                TakeLevel(item, reply);
            else
                RecoverMoney(item);
            // Cleared before the callback, which may then ask for the same miner again.
            SetMinerLevelupStatus(item, false);
            callback?.Invoke(reply != null);
        });
    }

    private void TakeLevel(MinerUpgradeItemData item, JToken? reply)
    {
        var player = Global.UserData;
        // The held price is settled first; an amount sent by the server then overrides the result.
        player.Money.Paid(item.Price);
        if (JsonUtils.GetJson(reply, "money") != null)
            player.Money.Value = JsonUtils.GetLong(reply, "money");
        // The counter climbs when the star arrives there.
        if (JsonUtils.GetJson(reply, "star") != null)
            player.Star.realValue = JsonUtils.GetLong(reply, "star");
        _minerData.DailyGlodNum += JsonUtils.GetLong(reply, "addProduct");
        // Takes the level that was asked for and does not count up. An island without data is
        // passed over.
        if (_minerData.GetIslandMinerData(item.IslandId) is { } island)
            island.CurMinerLv = item.Level;
        if (JsonUtils.GetJson(reply, "snowBall") is { } snowBall)
            IslandMgr.DropSnowBalls(JsonUtils.GetLong(snowBall, "add"));
    }

    private static string KeyOf(MinerUpgradeItemData item) => $"{item.IslandId}_{item.Level}";
    public void SetMinerLevelupStatus(MinerUpgradeItemData item, bool isRunning) => _minerDict[KeyOf(item)] = isRunning;
    public bool GetMinerLevelupStatus(MinerUpgradeItemData item) => _minerDict.GetValueOrDefault(KeyOf(item));

    public void SubstractMoney(MinerUpgradeItemData item) => Global.UserData.Money.Hold(item.Price);
    public void RecoverMoney(MinerUpgradeItemData item) => Global.UserData.Money.GiveBack(item.Price);
}
