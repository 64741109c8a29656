/*
 * Sends builds, repairs and mini shields to the server and brings the answers into the player's
 * data. Several builds can be under way at once, so each has a number, and an answer that a later
 * one has overtaken is not applied. buildRequestCount tells the rest of the class that builds are
 * open; a fresh copy of the island is taken over only when it is zero. The view is told of start
 * and end by the build routine, while TakeBuild changes coins and parts.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Builds, repairs and mini shields.
public sealed partial class IslandMgr
{
    private const string RepairPath = "userorbelle/repair", BuyPath = "userorbelle/buy", ProtectPath = "userorbelle/fix";
    private const int DayLimitReached = -11, IslandLimitReached = -2;
    private const float ShortestBuild = 2;
    private int _sentBuilds, _takenBuild;

    /// <summary>Whoever calls this has seen to it that the player can pay.</summary>
    /// <returns>Whether the server is asked.</returns>
    public bool RequestBuild(IslandPartData part)
    {
        // A part at the highest level is refused unless it is broken, since only mending is left
        // for it.
        if (part.Lv >= IslandPartData.MaxLevel && !part.IsBroken || !CanBuildCheck())
            return false;
        var form = new WebForm { { "id", (int)part.Type }, { "index", part.Lv + 1 }, { "price", PriceOf(part) } };
        StartRoutine(StartRequestBuild(part.IsBroken || part.IsDestroyed ? RepairPath : BuyPath, form, part));
        return true;
    }

    public IEnumerator StartRequestBuild(string url, WebForm form, IslandPartData part)
    {
        bool isRepair = url == RepairPath, isSuccess = false;
        // Kept now because the view is told 0.2 seconds later, when the answer may already have
        // mended the part.
        bool isBroken = part.IsBroken;
        Utils.DelayCall(() => GetCurrentIsland()?.StartBuild(part, isBroken), .2f);
        buildRequestCount++;
        int number = ++_sentBuilds;
        int islandId = Global.UserData.IslandData.IslandId;
        try
        {
            double start = GameTime.Now;
            // An overtaken answer counts as success though nothing is taken from it. If build 2 is
            // answered before build 1, the state after 2 stays and the view still finishes 1.
            yield return HTTP.Ask(url, form, reply => isSuccess = reply != null && (IsPast(number, islandId) || TakeBuild(reply, isRepair)), isTold: false);
            // Max keeps a late build 1 from setting the mark back from 2.
            if (isSuccess)
                _takenBuild = Math.Max(_takenBuild, number);
            float elapsed = (float)(GameTime.Now - start);
            // An answer after 0.5 seconds waits 1.5 more, so that the view has at least two
            // seconds between request and finish; one after 3 seconds goes on at once.
            if (elapsed < ShortestBuild)
                yield return Wait.Seconds(ShortestBuild - elapsed);
            GetCurrentIsland()?.FinishBuild(part, isSuccess, isRepair, part.IsComplete);
            if (!IsCollectingScore && buildScore > 0)
                StartRoutine(CollectBuildScore());
        }
        finally
        {
            // Standing in finally, the count falls even if the routine fails. Otherwise all that
            // waits for zero would wait for good.
            Utils.DelayCall(() => buildRequestCount--, 1.5f);
        }
    }

    /// <summary>A late answer knows less than the one that has overtaken it, and nothing of an island that was opened meanwhile.</summary>
    private bool IsPast(int number, int islandId) => number < _takenBuild || islandId != Global.UserData.IslandData.IslandId;

    /// <summary>Coins and island as the server has them now.</summary>
    private bool TakeBuild(JToken? reply, bool isRepair)
    {
        var player = Global.UserData;
        player.Money.Value = JsonUtils.GetLong(reply, "money");
        bool isKnown = player.IslandData.RefreshWithJsonData(JsonUtils.GetJson(reply, "orbelle"));
        if (JsonUtils.GetJson(reply, "snowBall") is { } snowBall)
            DropSnowBalls(JsonUtils.GetLong(snowBall, "add"));
        // True only when this build completed the island and a higher one exists: a complete
        // island 4 of 10 gives true, island 10 of 10 gives false.
        IsInOpendNextIslnad = player.IslandData.IsComplete && player.IslandData.IslandId < player.MaxIsland;
        CountBuildScore(isRepair);
        return isKnown;
    }

    /// <summary>What the servers have built without being heard stands on the island too.</summary>
    internal IEnumerator RequestOwnIsland()
    {
        yield return Wait.While(() => buildRequestCount > 0 || IsAcrossIsland || WheelMgr.Instance.IsInSpin);
        yield return HTTP.Ask("userorbelle/get", new WebForm { { "puid", Global.UserData.Uid } }, reply =>
        {
            var own = Global.UserData.IslandData;
            // A build may have begun or a new island opened during the request, so both are tested
            // again. The refresh comes last because it changes the data, and an incomplete record
            // raises no event.
            if (buildRequestCount == 0 && JsonUtils.GetJson(reply, "orbelle") is { } record && JsonUtils.GetInt(record, "cur_orbelle") == own.IslandId && own.RefreshWithJsonData(record))
                EventCenter.Invoke(EventNames.IslandDataUpdateEvent);
        }, isTold: false);
    }

    internal static void DropSnowBalls(long count)
    {
        Recount.Amounts();
        AutoDropRewardMgr.Instance.OnDropReward(new RewardItemData(PropertyNames.SnowBall, count, count));
    }

    public IEnumerator RequestMiniShieldUse(int type, Action<bool>? callback) => HTTP.Ask(ProtectPath, new WebForm { { "id", type } }, (code, reply) =>
    {
        if (code == 0)
        {
            Global.UserData.MiniShield.Value = JsonUtils.GetLong(reply, "mini_s");
            // The type counts from 1, so type 3 marks the part at index 2.
            Global.UserData.IslandData.GetIslandPartData(type).IsMiProtected = true;
        }
        else
        {
            TopTip.Show(MiniShieldRefusal(code), 2);
        }
        callback?.Invoke(code == 0);
    }, isTold: false);

    /// <summary>The client learns here which limits hold.</summary>
    private static string MiniShieldRefusal(int code)
    {
        var detail = Global.UserData.MiniShield.DetailObject as PropertyDetail_MiniShield;
        if (code == DayLimitReached)
        {
            // Without a known positive limit, 5 is assumed. Limit and used number are then set
            // equal, so the client's own figures show the limit as reached.
            int limit = detail?.dailyUseMax > 0 ? detail.dailyUseMax : 5;
            if (detail != null)
                detail.dailyUseMax = detail.hadUseNum = limit;
            return StringUtils.FormatLanguage("MiniShield.Install.DailyUseMaxTip", limit);
        }
        if (code == IslandLimitReached)
        {
            int limit = detail?.spawnUseMax > 0 ? detail.spawnUseMax : 3;
            if (detail != null)
                detail.spawnUseMax = detail.hadUseNum = limit;
            return StringUtils.FormatLanguage("MiniShield.Install.SpawnUseMaxTip", limit);
        }
        return ErrorCodeHelper.GetErrorMessage(code, true)!;
    }
}
