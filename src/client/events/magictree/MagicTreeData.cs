using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A present on the tree; it is not shown while the tree recovers.</summary>
public sealed class MagicTreeBoxItemData(int index, bool hasBox, MagicTreeData tree)
{
    /// <summary>From 1 on.</summary>
    public int Index { get; } = index;
    public bool HasBox { get; set; } = hasBox;
    public bool IsVisisble => HasBox && tree.GiftTimeLeft < 1;
}

/// <summary>One of the six kinds of picture pieces. A power baby can stand in for a piece.</summary>
public sealed class MagicTreePicItemData
{
    private long _num;
    private int _powerBabyNum;

    public string PicId { get; init; } = "";

    public long Num
    {
        get => _num;
        set
        {
            _num = value;
            EventCenter.Invoke(EventNames.MagicTreePieceNumChanged, ShowNum);
        }
    }

    public long LockedNum { get; set; }

    public int PowerBabyNum
    {
        get => _powerBabyNum;
        set
        {
            _powerBabyNum = value;
            EventCenter.Invoke(EventNames.MagicTreePieceNumChanged, ShowNum);
        }
    }

    public int ShowNum => (int)Num + PowerBabyNum;
    public long CanSendNum => Num - LockedNum;
}

/// <summary>A set of pieces and what it is exchanged for.</summary>
public sealed class MagicTreePicRewardConfig(string key, JToken rewards)
{
    public string rewardKey { get; } = key;
    public List<string> PicIdList { get; } = [.. key.Split('_')];
    public List<RewardItemData> RewardItemList { get; } = PropertyUtils.ParseRewardJson(rewards);
}

public enum MagicTeeHitResultType { Miss = 0, HitTree = 1, HitGiftBox = 2 }

public sealed record MagicTeeHitResult(MagicTeeHitResultType ResultType, MagicTreeBoxItemData? HitBoxItemData = null);

/// <summary>A tree with its presents: the player's own, or a friend's.</summary>
public sealed class MagicTreeData(bool isSelf, PlayerBaseData? owner)
{
    public const int PieceKinds = 6;

    private static readonly string[] rewardKey = ["1_2_3", "1_2_3_4", "1_2_3_5", "1_2_3_4_5", "1_2_3_4_5_6"];

    private bool _isProtected;
    private long _giftRecoverTimestamp, _actionEndTimestamp;

    public bool IsSelf { get; } = isSelf;
    public PlayerBaseData? PlayerData { get; } = owner;
    public bool HasNewMsg { get; set; }
    public List<MagicTreeBoxItemData> BoxItemList { get; } = [];
    public List<MagicTreePicItemData> PicItemList { get; } = [];
    public List<MagicTreePicRewardConfig> PicRewardConfigList { get; } = [];
    public string ActionStartTime { get; private set; } = "";
    public string ActionEndTime { get; private set; } = "";

    /// <summary>Seconds that new presents need once all are gone.</summary>
    public long GiftRecoverTime { get; private set; }

    /// <summary>Power babies that stand in for no piece yet.</summary>
    public int PowerBabyNum { get; set; }

    private static long Now => Clock.UtcSeconds;

    public long GiftTimeLeft { get => Math.Max(0, _giftRecoverTimestamp - Now); set => _giftRecoverTimestamp = Now + value; }
    public long ActionEndTimeLeft => Math.Max(0, _actionEndTimestamp - Now);
    public bool HasGifts => BoxItemList.Exists(static box => box.IsVisisble);
    public bool CanShot { get => !_isProtected && HasGifts; set => _isProtected = !value; }

    /// <summary>Takes what the server tells on entering.</summary>
    public void InitWithJson(JToken json)
    {
        HasNewMsg = JsonUtils.GetInt(json, "hasMsg") == 1;
        (ActionStartTime, ActionEndTime) = (JsonUtils.GetString(json, "activeStart"), JsonUtils.GetString(json, "activeEnd"));
        GiftRecoverTime = JsonUtils.GetInt(json, "recoverTime");
        _isProtected = !IsSelf && JsonUtils.GetInt(json, "canShot") == 0;
        GiftTimeLeft = JsonUtils.GetInt(json, "magicTime");
        _actionEndTimestamp = Now + JsonUtils.GetInt(json, "remain_time");
        BoxItemList.Clear();
        foreach (var box in JsonUtils.GetArray(json, "box"))
            BoxItemList.Add(new MagicTreeBoxItemData(BoxItemList.Count + 1, IsOne(box), this));
        SetMagicTreePicData(json);
        PicRewardConfigList.Clear();
        var sets = JsonUtils.GetJson(json, "rewardInfo");
        foreach (string key in rewardKey)
            if (JsonUtils.GetJson(sets, key) is { } rewards)
                PicRewardConfigList.Add(new MagicTreePicRewardConfig(key, rewards));
    }

    private void SetMagicTreePicData(JToken json)
    {
        if (JsonUtils.GetJson(json, "pic") == null)
            return;
        // Always the same pieces: an open window counts on with them.
        while (PicItemList.Count < PieceKinds)
            PicItemList.Add(new MagicTreePicItemData { PicId = (PicItemList.Count + 1).ToString(CultureInfo.InvariantCulture) });
        UpdateStock(json);
        UpdateLockPicData(JsonUtils.GetJson(json, "lock") ?? new JObject());
    }

    /// <summary>Takes over how many pieces there are, and where power babies stand in.</summary>
    public void UpdateStock(JToken json)
    {
        var helped = JsonUtils.GetArray(json, "powerBabyIndex").Select(static id => id.ToString()).ToHashSet();
        PicItemList.ForEach(piece => piece.PowerBabyNum = helped.Contains(piece.PicId) ? 1 : 0);
        PowerBabyNum = JsonUtils.GetInt(json, "powerBaby") - PicItemList.Sum(static piece => piece.PowerBabyNum);
        UpdatePicData(JsonUtils.GetJson(json, "pic"));
    }

    private static bool IsOne(JToken? value) => value?.ToString() == "1";

    public void UpdateBoxData(JToken? boxes)
    {
        if (boxes is JArray states)
            for (int i = 0; i < Math.Min(BoxItemList.Count, states.Count); i++)
                BoxItemList[i].HasBox = IsOne(states[i]);
    }

    public void UpdatePicData(JToken? pieces)
    {
        if (pieces != null)
            PicItemList.ForEach(piece => piece.Num = JsonUtils.GetInt(pieces, piece.PicId));
    }

    public void UpdateLockPicData(JToken? locked)
    {
        if (locked != null)
            PicItemList.ForEach(piece => piece.LockedNum = JsonUtils.GetInt(locked, piece.PicId));
    }

    public MagicTreePicItemData? PieceOf(string id) => PicItemList.Find(piece => piece.PicId == id);

    /// <summary>Every piece of the set is there, or a power baby in its place.</summary>
    public bool HasAll(MagicTreePicRewardConfig set) => set.PicIdList.TrueForAll(id => PieceOf(id) is not { ShowNum: 0 });
}
