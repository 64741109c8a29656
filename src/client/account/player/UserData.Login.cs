/*
 * Carries the server's answers into the local player. ParsePB takes the socket login: keys,
 * profile, amounts, island and bets, in an order where later steps read what earlier ones stored.
 * ParseJson takes the web login from LoginRspJson, which has to be set before, and creates the
 * wheel data that UpdateNextOrbelleData later updates. The socket's island is first rewritten as a
 * JSON record, so that IslandData is built from the same form in both cases.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server's answers change.
public sealed partial class UserData
{
    /// <summary>The answer to the login on the game socket.</summary>
    public void ParsePB(GameLoginRsp reply)
    {
        LoginRspPb = reply;
        ReLoginPB(reply);
        // An id that is no number, or does not fit an int, becomes 0.
        Uid = ToNumber(reply.UID) ?? 0;
        SetProfile(reply.Profile ?? new UserProfile());
        // Only the first row of the table counts; without the table or a row the limit is 0.
        MaxIsland = (int)(GetTable<SnoutkinOrbelleConfigAry>(ConfigKeys.SnoutkinOrbelleConfig)?.Ary.FirstOrDefault()?.MaxOrbelle ?? 0);
        IsVip = reply.IsVip;
        HasVipReward = reply.HasVipReward;
        Guide = reply.IsGuideComplete ? 1 : 0;
        RegisterDay = reply.RegisterDay;
        RecommendCount = reply.RecommendInfo?.RecommendCount ?? 0;
        RefuseCount = reply.RecommendInfo?.RefuseCount ?? 0;
        // LoginTimeStamp must be set before this call. The getter of ServerTime then adds the
        // local time passed since: a login at 1000 reads as 1005 five seconds later.
        ServerTime = LoginTimeStamp;
        IsCodeExchangeEnable = reply.IsCode;
        HasBindReward = reply.HasBindReward;
        // Has to come before SetIsland, which copies the shield count into the island's record.
        SetAmounts(reply);
        SetIsland(reply.OrbelleInfo ?? new OrbelleInfo());
        BetData = new BetData(BetMgr.Instance.GetBetMultipleConfig());
        // An answer without lists leaves those that HTTP has.
        if (reply.WhiteList is { } list)
            HTTP.UpdateWhiteList(list.ModActList, list.CMDList);
    }

    /// <summary>A new connection of the same session brings new keys and nothing else.</summary>
    public void ReLoginPB(GameLoginRsp reply)
    {
        MtKey = reply.MtKey;
        Skey = reply.SKey;
    }

    private void SetProfile(UserProfile profile)
    {
        Name = profile.Name;
        // The avatar is one text with two meanings: an address if it starts with "http", which
        // includes https, or else the number of a picture. A text that is neither changes nothing.
        if (profile.Avatar.StartsWith("http", StringComparison.Ordinal))
            HeadUrl = profile.Avatar;
        else if (ToNumber(profile.Avatar) is { } id)
            HeadDefaultId = id;
        PicFrameId = unchecked((int)profile.AvatarFrame);
        FlagId = unchecked((int)profile.CurFlag);
        Platform = profile.Platform;
        FamilyId = profile.FamilyID;
        FamilyName = profile.FamilyName;
        // A value too large for an int wraps round; if that makes it negative, the setter stores
        // 1.
        FamilyIcon = unchecked((int)profile.FamilyIcon);
        IsSVIP = profile.IsSvip;
    }

    /// <summary>The other properties come from the web afterwards.</summary>
    private void SetAmounts(GameLoginRsp reply)
    {
        // Goes through the same property objects that the rest of the game reads. If a kind comes
        // twice, the last amount stands; kinds not named in the switch are skipped.
        foreach (var amount in reply.UserProps)
        {
            var property = amount.PropID switch
            {
                PropertyType.Money => Money,
                PropertyType.Diamond => Diamond,
                PropertyType.Shield => Shield,
                PropertyType.Energy => Energy,
                _ => null,
            };
            if (property != null)
                property.Value = amount.Num;
        }
    }

    private void SetIsland(OrbelleInfo island)
    {
        Star.Value = island.Star;
        StarNum = Star.ValueInt;
        // Uses the key names that the JSON overload and IslandData read, and turns the mini
        // shield's yes or no into 1 or 0.
        var record = new JObject
        {
            ["cur_orbelle"] = island.CurOrbelle,
            ["star"] = island.Star,
            ["shield"] = Shield.Value,
            ["building"] = new JArray(island.Buildings.Select(static part => new JObject
            {
                ["lv"] = part.Lv,
                ["st"] = (int)part.Status,
                ["mi"] = part.IsMiniShieldProtected ? 1 : 0,
            })),
        };
        SetIsland(record);
    }

    /// <summary>The player stands on this island, with the prices that hold there.</summary>
    internal void SetIsland(JObject record)
    {
        int id = JsonUtils.GetInt(record, "cur_orbelle");
        var prices = GetTable<SnoutkinOrbelleBuildConfigAry>(ConfigKeys.SnoutkinOrbelleBuildConfig)?.Ary.FirstOrDefault(row => row.OrbelleID == id);
        // Puts a new object in place of the old one, so whoever kept the former IslandData does
        // not see the change. An island without a row in the table gets an empty price record.
        IslandData = new IslandData(record, CreatePriceRecord(prices), isSelf: true);
    }

    /// <summary>What the parts of an island cost; empty without a row.</summary>
    internal static JObject CreatePriceRecord(SnoutkinOrbelleBuildConfig? row) => row == null
        ? []
        : new JObject
        {
            ["price"] = new JArray(row.Build.Select(static part => new JArray(part.Price))),
            ["repairRate"] = (double)IslandPrices.RepairRate(row.RepairRatio.FirstOrDefault()),
        };

    /// <summary>The answer to the login on the web, kept in <see cref="LoginRspJson"/>.</summary>
    public void ParseJson()
    {
        IsDiligent = JsonUtils.GetInt(LoginRspJson, "isDiligent") > 0;
        IsBackUser = JsonUtils.GetInt(LoginRspJson, "isBackUser") > 0;
        SocketUrlList.AddRange(JsonUtils.GetArray(LoginRspJson, "BRODACAST_URL").Select(JsonUtils.ToString));
        WheelInfoData = new WheelInfoData(JsonUtils.GetJson(LoginRspJson, "zhuanpan"));
        GameConfig.AppRootUrl = JsonUtils.GetString(LoginRspJson, "APP_ROOT");
        ChatJson = JsonUtils.GetJson(LoginRspJson, "chat");
        WXConfig = JsonUtils.GetJson(LoginRspJson, "wxConfig");
    }

    /// <summary>The player has moved to the next island.</summary>
    public void UpdateNextOrbelleData(JToken? reply)
    {
        // Changes the existing wheel data in place, so ParseJson must have run before. The event
        // comes last, when the new island is there too and listeners can read both.
        WheelInfoData.UpdateWheelData(JsonUtils.GetJson(reply, "zhuanpan"));
        IslandData = new IslandData(JsonUtils.GetJson(reply, "orbelle"), JsonUtils.GetJson(reply, "orbelleConfig"), isSelf: true);
        EventCenter.Invoke(EventNames.WheelInfoUpdateEvent, WheelInfoData);
    }

    /// <summary>
    /// Null tells "no number" apart from a real 0, and each caller decides what follows: the id
    /// falls back to 0, the avatar stays as it was. "3000000000" is null too, being beyond the
    /// range of an int.
    /// </summary>
    private static int? ToNumber(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;

    private static T? GetTable<T>(string name) where T : class => ConfigCenterMgr.Instance.GetConfig(name) as T;
}
