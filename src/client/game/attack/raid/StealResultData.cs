using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A raided player, and what lay under the island.</summary>
public sealed class StealTargetPlayerData : PlayerBaseData
{
    public StealTargetPlayerData(JToken? entry)
    {
        Uid = JsonUtils.GetInt(entry, "uid");
        Name = JsonUtils.GetString(entry, "name");
        HeadUrl = JsonUtils.GetString(entry, "fbpic");
        Sex = SexClassify.Sex.female;
        MoneyValue = JsonUtils.GetLong(entry, "money");
        FlagId = JsonUtils.GetInt(entry, "cur_flag");
        IsCashKing = JsonUtils.GetBool(entry, "king");
        HeadDefaultId = int.TryParse(JsonUtils.GetString(entry, "cur_pic"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int head) ? head : 0;
        PicFrameId = JsonUtils.GetInt(entry, "picFrameId");
        IsVip = JsonUtils.GetString(entry, "isvip1") == "1" || JsonUtils.GetString(entry, "isvvip") == "1";
    }

    public bool IsCashKing { get; set; }

    /// <summary>With the multiple of the spin.</summary>
    public long MoneyValue { get; set; }
}

/// <summary>How a raid ended, as the server says.</summary>
public sealed class StealResultData
{
    public StealResultData(JToken? data, int index, int? petEnergy)
    {
        StealIndex = index;
        PetCurrentEnergy = petEnergy;
        Multiple = JsonUtils.GetInt(data, "maxSteal");
        PetSkillMultiple = JsonUtils.GetInt(data, "multiple");
        PetSubMoney = JsonUtils.GetLong(data, "petSubMoney");
        IsShare = JsonUtils.GetInt(data, "isShare") == 1;
        IsFindCashKing = JsonUtils.GetBool(data, "king");
        IsWheelCkChanged = JsonUtils.GetInt(data, "isChanged") == 1 || JsonUtils.GetJson(data, "nextTarget") is JObject;
        TargetPlayerDataList = [.. JsonUtils.GetArray(data, "stealInfo").Select(static entry => new StealTargetPlayerData(entry))];
    }

    /// <summary>When the server said so, see <see cref="LastWord"/>.</summary>
    public long Word { get; } = UserPropertyData.NextWord();

    /// <summary>The place that was raided.</summary>
    public int StealIndex { get; } = -1;
    public int Multiple { get; } = 1;

    /// <summary>Above 1 when the player's pet has multiplied the loot.</summary>
    public int PetSkillMultiple { get; }

    /// <summary>What the victim's pet took back.</summary>
    public long PetSubMoney { get; }
    public int? PetCurrentEnergy { get; }
    public bool IsShare { get; }
    public bool IsFindCashKing { get; }
    public bool IsWheelCkChanged { get; }
    public List<StealTargetPlayerData> TargetPlayerDataList { get; }

    /// <summary>Somebody unknown with nothing, where the server has left a place out.</summary>
    public StealTargetPlayerData TargetOf(int index) => TargetPlayerDataList.ElementAtOrDefault(index) ?? new StealTargetPlayerData(null);
}
