using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The gifts between the player and one friend.</summary>
public sealed class FreeEnergyItemData
{
    private int _status;

    public FreeEnergyItemData(GameFriendData friend, JToken? json = null) => SetData(friend, json);

    public GameFriendData FriendData { get; private set; } = null!;

    /// <summary>The gift comes from the game itself.</summary>
    public bool IsCustomData { get; set; }
    public bool IsCanGet { get; set; }
    public bool IsCanSend { get; set; }
    public bool IsAlreadySend { get; set; }
    public bool IsComplete { get; set; }

    /// <summary>Begins anew: nothing of an older list stays set.</summary>
    public void SetData(GameFriendData friend, JToken? json)
    {
        FriendData = friend;
        IsCanGet = IsCanSend = IsAlreadySend = IsComplete = false;
        SetStatus(JsonUtils.GetInt(json, "status"));
    }

    public void SetStatus(int status)
    {
        _status = status;
        ParseStatus();
    }

    /// <summary>The first three digits of the number in twos; what is set once stays set.</summary>
    public void ParseStatus()
    {
        string digits = Convert.ToString(_status, 2).PadLeft(3, '0');
        IsCanGet |= digits[1] == '1' && digits[0] == '0';
        IsCanSend |= digits[2] == '0';
        IsAlreadySend |= digits[1] == '0';
        IsComplete |= !IsCanGet && !IsCanSend && IsAlreadySend;
    }

    public string Uid => FriendData.Uid.ToString(CultureInfo.InvariantCulture);

    public void OnGot()
    {
        IsCanGet = false;
        IsComplete |= IsAlreadySend;
    }

    public void OnSent()
    {
        (IsCanSend, IsAlreadySend) = (false, true);
        IsComplete |= !IsCanGet;
    }
}

/// <summary>All gifts between friends, and how many may still be taken.</summary>
public sealed class FreeEnergyData
{
    /// <summary>The portrait of the game itself.</summary>
    private const int Mascot = 14;

    private readonly List<FreeEnergyItemData> _itemsList = [];

    /// <summary>A friend keeps the row: an open window shows what a newer list says.</summary>
    private readonly Dictionary<int, FreeEnergyItemData> _rows = [];

    /// <summary>Grows by the energy that was gained.</summary>
    public int CurClaimCount { get; set; }
    public int ClaimLimit { get; set; }

    /// <summary>The game itself has a gift.</summary>
    public bool HasFree { get; set; }

    public void ResetData()
    {
        (CurClaimCount, ClaimLimit) = (0, 0);
        _itemsList.Clear();
    }

    public FreeEnergyItemData AddItemData(GameFriendData friend, JToken? json = null)
    {
        if (_rows.TryGetValue(friend.Uid, out var row))
            row.SetData(friend, json);
        else
            _rows[friend.Uid] = row = new FreeEnergyItemData(friend, json);
        _itemsList.Add(row);
        return row;
    }

    public void OnFriendDelete(int uid)
    {
        int at = _itemsList.FindIndex(item => item.FriendData.Uid == uid);
        if (at >= 0)
            _itemsList.RemoveAt(at);
    }

    /// <summary>What can be done comes first.</summary>
    public List<FreeEnergyItemData> GetFreeEnergyItemDataList()
    {
        List<FreeEnergyItemData> list = HasFree ? [SystemGift()] : [];
        return [.. list.Concat(_itemsList).OrderByDescending(static item => item.IsCanGet).ThenByDescending(static item => item.IsCanSend)
            .ThenByDescending(static item => item.FriendData.FriendType == GameFriendType.Fb).ThenByDescending(static item => item.FriendData.IsVip)];
    }

    private static FreeEnergyItemData SystemGift() =>
        new(new GameFriendData(0, Language.GetText("Friend.FreeEnergy.SystemFriendName"), "", SexClassify.Sex.male) { HeadDefaultId = Mascot })
        {
            IsCanGet = true, IsCanSend = false, IsCustomData = true,
        };
}
