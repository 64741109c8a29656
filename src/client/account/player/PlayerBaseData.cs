/*
 * Holds the public record of a player and fills it from a web summary, a clan member message, a
 * few plain values or another record. Each source covers a different set of properties, and what a
 * source does not mention keeps its earlier value. Values go in through the property setters, so a
 * subclass that overrides one, as UserData does to raise events, sees each load. The constructors
 * only forward to the loading methods.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What everybody may see of a player.</summary>
public class PlayerBaseData
{
    private int _picFrameId;
    private int _flagId;
    private int _familyIcon = 1;

    public PlayerBaseData() { }

    public PlayerBaseData(PlayerBaseData other) => UpdateWithPlayerData(other);

    /// <summary>
    /// With null the record keeps its defaults. SetPlayerData is virtual, so an override would run
    /// here before the body of the subclass's own constructor.
    /// </summary>
    public PlayerBaseData(JToken? json) => SetPlayerData(json);

    public PlayerBaseData(int uid, string name, string headUrl, SexClassify.Sex sex) => SetPlayerData(uid, name, headUrl, sex);

    public int Uid { get; set; }
    public string Name { get; set; } = "";

    /// <summary>Number of a picture that the game brings along.</summary>
    public int HeadDefaultId { get; set; }

    /// <summary>Address of the player's own picture; it goes before the game's.</summary>
    public string HeadUrl { get; set; } = "";

    public bool IsVip { get; set; }
    public virtual int PicFrameId { get => _picFrameId; set => _picFrameId = value; }
    public virtual int FlagId { get => _flagId; set => _flagId = value; }
    public int StarNum { get; set; }
    public SexClassify.Sex Sex { get; set; }

    public long FamilyId { get; set; }
    /// <summary>
    /// Never below 1: a 0 or a negative number from any source is stored as 1, which is also the
    /// starting value.
    /// </summary>
    public int FamilyIcon { get => _familyIcon; set => _familyIcon = Math.Max(1, value); }
    public string? FamilyName { get; set; }
    public int FamilyPosition { get; set; }

    public ThirdPlatformType PlatformType { get; set; }
    public virtual bool IsSVIP { get; set; }

    /// <summary>The position in the clan stays: clans set it themselves.</summary>
    public void UpdateWithPlayerData(PlayerBaseData other)
    {
        Uid = other.Uid;
        Name = other.Name;
        HeadDefaultId = other.HeadDefaultId;
        HeadUrl = other.HeadUrl;
        IsVip = other.IsVip;
        PicFrameId = other.PicFrameId;
        // A record loaded from a clan member has no flag and still holds 0; its copy gets 1.
        FlagId = other.FlagId == 0 ? 1 : other.FlagId;
        StarNum = other.StarNum;
        Sex = other.Sex;
        FamilyId = other.FamilyId;
        FamilyIcon = other.FamilyIcon;
        FamilyName = other.FamilyName;
        PlatformType = other.PlatformType;
        IsSVIP = other.IsSVIP;
    }

    /// <summary>Reads the summary that web replies carry.</summary>
    public virtual void SetPlayerData(JToken? json)
    {
        // No summary leaves the whole record as it was instead of clearing it.
        if (json == null)
            return;
        Uid = JsonUtils.GetInt(json, "uid");
        Name = JsonUtils.GetString(json, "name");
        HeadDefaultId = GetNumber(json, "cur_pic");
        HeadUrl = JsonUtils.GetString(json, "fbpic");
        IsVip = ReadsAsYes(JsonUtils.GetJson(json, "isvip1"));
        IsSVIP = JsonUtils.GetBool(json, "isSvip");
        PicFrameId = JsonUtils.GetInt(json, "picFrameId");
        FlagId = JsonUtils.GetInt(json, "cur_flag");
        // Reads the flag back through the virtual getter. In a UserData that getter already
        // answers 1 for a stored 0, so this branch is not taken there and no second flag event is
        // raised.
        if (FlagId == 0)
            FlagId = 1;
        StarNum = JsonUtils.GetInt(json, "star");
        Sex = SexOf(JsonUtils.GetString(json, "sex"));
        PlatformType = (ThirdPlatformType)JsonUtils.GetInt(json, "platType");
        SetFamily(json);
    }

    /// <summary>
    /// Takes over only the clan values that the summary holds, so a reply without them does not
    /// wipe a known clan. An icon text that is no number reads as 0, and the setter makes that 1.
    /// </summary>
    private void SetFamily(JToken json)
    {
        if (JsonUtils.GetJson(json, "familyId") is { } id)
            FamilyId = JsonUtils.ToLong(id);
        if (JsonUtils.GetJson(json, "familyName") is { } name)
            FamilyName = JsonUtils.ToString(name);
        if (JsonUtils.GetString(json, "familyIcon") is { Length: > 0 })
            FamilyIcon = GetNumber(json, "familyIcon");
    }

    public virtual void SetPlayerData(int uid, string name, string headUrl, SexClassify.Sex sex)
    {
        Uid = uid;
        Name = name;
        HeadUrl = headUrl;
        Sex = sex;
    }

    /// <summary>Reads a clan member of the older contracts.</summary>
    public void SetPlayerData(Pb.userInfoBasic member)
    {
        // A number that does not fit an int wraps round instead of throwing. The clan's id, the
        // flag and the platform are not touched by this load.
        Uid = unchecked((int)member.uid);
        Name = member.name;
        HeadDefaultId = member.cur_pic;
        HeadUrl = member.fbpic;
        Sex = SexOf(member.sex);
        StarNum = member.star;
        FamilyName = member.familyName;
        FamilyIcon = member.icon;
        IsVip = member.vip > 0;
        PicFrameId = unchecked((int)member.avatarFrame);
        IsSVIP = member.isSvip;
    }

    /// <summary>
    /// Only a lower-case "m" gives male; an empty or different text gives female.
    /// </summary>
    private static SexClassify.Sex SexOf(string letter) => letter == "m" ? SexClassify.Sex.male : SexClassify.Sex.female;

    /// <summary>A whole number that may come as a text; 0 for anything else.</summary>
    protected static int GetNumber(JToken? json, string key) =>
        int.TryParse(JsonUtils.GetString(json, key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static bool ReadsAsYes(JToken? json) => JsonUtils.ToString(json) switch
    {
        "true" or "True" or "1" => true,
        _ => false,
    };
}
