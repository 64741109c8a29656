using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One entry of the message list.</summary>
public class MessageData
{
    public MessageCenterType mType { get; private set; }

    /// <summary>The age in seconds.</summary>
    public int time { get; private set; }
    public int id { get; private set; }

    /// <summary>The other player, where there is one.</summary>
    public PlayerBaseData? userBaseData { get; protected set; }

    public virtual void ParseData(JToken json)
    {
        mType = (MessageCenterType)JsonUtils.GetInt(json, "type");
        time = JsonUtils.GetInt(json, "time");
        id = JsonUtils.GetInt(json, "id");
    }

    protected static PlayerBaseData createUserBaseData(int uid, string name, int cur_pic, string fbpic, int star, int picFrameId) =>
        new() { Uid = uid, Name = name, HeadDefaultId = cur_pic, HeadUrl = fbpic, StarNum = star, PicFrameId = picFrameId };
}

/// <summary>A message about another player.</summary>
public abstract class PlayerMessageData : MessageData
{
    public string name { get; private set; } = "";
    public int uid { get; private set; }
    public int star { get; private set; }
    public bool isFriend { get; private set; }

    /// <summary>Some kinds only say who it was, and lead nowhere.</summary>
    protected virtual bool HasUid => false;

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        name = JsonUtils.GetString(json, "name");
        star = JsonUtils.GetInt(json, "star");
        uid = HasUid ? JsonUtils.GetInt(json, "uid") : 0;
        isFriend = ReadFriend(json);
        _ = int.TryParse(JsonUtils.GetString(json, "cur_pic"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int picture);
        userBaseData = createUserBaseData(uid, name, picture, JsonUtils.GetString(json, "fbpic"), star, JsonUtils.GetInt(json, "picFrameId"));
    }

    protected virtual bool ReadFriend(JToken json) => JsonUtils.GetString(json, "isFriend") == "1";
}

/// <summary>A shell that hit the island, or something that kept it off.</summary>
public abstract class AttackMessageData : PlayerMessageData
{
    private const int Elephant = 1, Dragon = 5;

    /// <summary>The part that was hit, from 1.</summary>
    public int buildingId { get; private set; }

    /// <summary>Who was hunted when the shell was fired; empty without a warrant.</summary>
    public string tName { get; private set; } = "";

    /// <summary>The part that the attacker's bear hit as well; 0 for none.</summary>
    public int anotherBuilding { get; private set; }
    public int damageType { get; private set; }
    public int attackPetId { get; private set; }
    public int petId { get; private set; }

    public bool IsAnonymous => attackPetId == Elephant;
    public bool IsWithQuillon => petId == Dragon;

    protected override bool HasUid => true;

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        (buildingId, anotherBuilding) = (JsonUtils.GetInt(json, "buildingId"), JsonUtils.GetInt(json, "anotherBuilding"));
        (damageType, tName) = (JsonUtils.GetInt(json, "damageType"), JsonUtils.GetString(json, "tName"));
        (attackPetId, petId) = (JsonUtils.GetInt(json, "attackPetId"), JsonUtils.GetInt(json, "petId"));
    }
}

/// <summary>A message that brings something.</summary>
public class RewardMessageData : MessageData
{
    public List<RewardItemData> rewards { get; private set; } = [];

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        rewards = ReadRewards(json);
    }

    protected virtual List<RewardItemData> ReadRewards(JToken json) => PropertyUtils.ParseRewardJson(JsonUtils.GetJson(json, "props"));
}
