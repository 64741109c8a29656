/*
 * Keeps the list of energy gifts between friends and carries out taking and sending them.
 * LoadFreeEnergyList asks the server, matches the rows with GameFriendMgr's friends and refills
 * the one FreeEnergyData that GetFreeEnergyData hands out. GetFreeEnergy and SendFreeEnergy only
 * make the request and report; GetSendAllFreeEnergy builds on the first and also marks the items
 * afterwards. An answer to either raises _gifts, by which a load running at the same time knows
 * that its list is out of date. OnFreeEnergyCheck turns the state into the mark on the friends'
 * entrance.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Friends send each other energy, and the player takes what has come.</summary>
public sealed class FreeEnergyMgr : MonoSingleton<FreeEnergyMgr>
{
    private const string Texts = "Friend.FreeEnergy.";
    /// <summary>
    /// The ret that means the limit is reached; given to HTTP.Ask as ownCode, since GetFreeEnergy
    /// shows a tip of its own for it.
    /// </summary>
    private const int LimitReached = 1;

    private readonly FreeEnergyData _freeEnergyData = new();

    /// <summary>Grows whenever some are taken or sent.</summary>
    private int _gifts;

    /// <summary>The player has seen the gifts: the mark stays away for this session.</summary>
    public bool IsHadClick { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.NewFriendAdd, OnNewFriendAdd),
        (EventNames.DelFriendEvent, OnDelFriendEvent),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        AddFriendMgr.Instance.InitMgr();
    }

    public FreeEnergyData GetFreeEnergyData() => _freeEnergyData;

    public static IEnumerator LoadFriendList(Action<JToken?> callback) => HTTP.Ask(URLs.UserfriendList, [], (_, reply) => callback(reply), isTold: false);

    /// <summary>Until the new list is here the old one stands: the player may be taking gifts by it.</summary>
    public IEnumerator LoadFreeEnergyList(Action<bool>? callback)
    {
        JToken? reply = null;
        int gifts;
        do
        {
            // Noted before the request and compared after both loads: with 3 here and 4 at the
            // end, something was answered in between, and both are loaded again. A failed request
            // ends the loop, whatever the count.
            gifts = _gifts;
            yield return LoadFriendList(answer => reply = answer);
            // FillItems finds friends by uid, so GameFriendMgr has to be loaded before the rows
            // are read.
            yield return GameFriendMgr.Instance.LoadFriendData();
        }
        // What was taken or sent meanwhile is newer than the answer.
        while (reply != null && gifts != _gifts);
        if (reply == null)
        {
            callback?.Invoke(false);
            yield break;
        }
        _freeEnergyData.ResetData();
        _freeEnergyData.HasFree = JsonUtils.GetInt(reply, "free") == 1;
        (_freeEnergyData.CurClaimCount, _freeEnergyData.ClaimLimit) = (JsonUtils.GetInt(reply, "cur"), JsonUtils.GetInt(reply, "max"));
        FillItems(JsonUtils.GetArray(reply, "list"));
        callback?.Invoke(true);
    }

    private void FillItems(IEnumerable<JToken> rows)
    {
        bool isSomebodyMissing = false;
        foreach (var row in rows)
        {
            int uid = JsonUtils.GetInt(row, "uid");
            if (GameFriendMgr.Instance.GetFriendData(uid, out var friend))
                _freeEnergyData.AddItemData(friend, row);
            else
            {
                Debug.Log("GameFriend not exist ! uid : " + uid);
                isSomebodyMissing = true;
            }
        }
        // Told once after the loop, however many are missing; their rows stay out of this list.
        if (isSomebodyMissing)
            EventCenter.Invoke(EventNames.RefreshGameFriend);
    }

    /// <param name="uids">With commas between them; 0 is the game's own gift.</param>
    /// <param name="getAllTag">1 also sends to everybody; below 0 says nothing about it.</param>
    /// <param name="callback">Gets whether the server agreed.</param>
    public IEnumerator GetFreeEnergy(string uids, int getAllTag, Action<bool>? callback)
    {
        var form = new WebForm { { "puid", uids } };
        if (getAllTag >= 0)
            form.Add("all", getAllTag);
        return HTTP.Ask(URLs.FreeEnergyGet, form, (ret, reply) =>
        {
            _gifts++;
            if (ret == 0 && JsonUtils.GetJson(reply, "tili") != null)
                Gain(JsonUtils.GetLong(reply, "tili"));
            else if (ret == LimitReached)
                TopTip.Show(StringUtils.FormatLanguage(Texts + "FreeEnergyLimitTip", _freeEnergyData.ClaimLimit), 2);
            callback?.Invoke(ret == 0);
        }, ownCode: LimitReached);
    }

    private void Gain(long total)
    {
        var energy = Global.UserData.Energy;
        // The server sends the new total, not the gain: 120 before and 130 in the answer make 10,
        // which is added to the claim count as well. This has to come before the old value is
        // overwritten.
        long gained = total - energy.Value;
        _freeEnergyData.CurClaimCount += (int)gained;
        energy.Value = total;
        if (gained > 0)
            TopTip.Show(StringUtils.FormatLanguage(Texts + "GetFreeEnergySuccess", gained), 2);
    }

    public IEnumerator SendFreeEnergy(string uids, Action<bool>? callback) => HTTP.Ask(URLs.FreeEnergySend, new WebForm { { "puid", uids } }, reply =>
    {
        _gifts++;
        callback?.Invoke(reply != null);
        if (reply != null)
            TopTip.Show(StringUtils.FormatLanguage(Texts + "SendAllSuccess", "48"), 2);
    });

    /// <summary>Takes as much as the player has room for, and sends to everybody.</summary>
    public IEnumerator GetSendAllFreeEnergy(Action<bool>? callback)
    {
        var list = _freeEnergyData.GetFreeEnergyItemDataList();
        var toGet = list.FindAll(static item => item.IsCanGet);
        var toSend = list.FindAll(static item => item.IsCanSend);
        // Gifts count as one energy each: at 47 of 50 with five gifts waiting, three are taken.
        // Energy above the maximum gives 0, not a negative number.
        long room = Math.Max(0, Global.UserData.WheelInfoData.MaxEnergy - Global.UserData.Energy.Value);
        var claimed = toGet.Take((int)Math.Min(toGet.Count, room)).ToList();
        if (claimed.Count == 0 && toSend.Count == 0)
        {
            // With gifts waiting, nothing claimed can only mean no room; hence the choice of text.
            TopTip.Show(Language.GetText(Texts + (toGet.Count > 0 ? "EnergyFull" : "HadSendAll")), 2);
            callback?.Invoke(false);
            yield break;
        }
        // Worked out before the request, as Gain raises CurClaimCount before the callback runs.
        // With a limit of 30 and 28 claimed, the first two items are marked; afterwards the same
        // sum would give 0.
        int left = Math.Max(0, _freeEnergyData.ClaimLimit - _freeEnergyData.CurClaimCount);
        // With no room but friends to send to, the uids are empty and only the sending is asked
        // for; the tip about full energy follows after success.
        yield return GetFreeEnergy(string.Join(',', claimed.Select(static item => item.Uid)), toSend.Count > 0 ? 1 : 0, isDone =>
        {
            if (isDone)
                MarkDone(claimed.Take(left), toSend);
            if (isDone && toGet.Count > 0 && room < 1)
                TopTip.Show(Language.GetText(Texts + "EnergyFull"), 2);
            callback?.Invoke(isDone);
        });
    }

    /// <param name="claimed">Those that the day's limit has let through; the others wait on.</param>
    private void MarkDone(IEnumerable<FreeEnergyItemData> claimed, List<FreeEnergyItemData> sent)
    {
        foreach (var item in claimed)
        {
            item.OnGot();
            _freeEnergyData.HasFree &= !item.IsCustomData;
        }
        sent.ForEach(static item => item.OnSent());
    }

    public bool IsFreeEnergyNotice() => _freeEnergyData.HasFree || _freeEnergyData.GetFreeEnergyItemDataList().Exists(static item => item.IsCanGet);

    public void OnFreeEnergyCheck()
    {
        // Without an entrance in the activity centre there is no mark to set, so a call may come
        // before it exists.
        if (IsHadClick || ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance) is not { } entrance)
            return;
        if (IsFreeEnergyNotice())
            entrance.SetNoticeStatus(true);
        else
            entrance.SubNoticeNum();
    }

    private void OnNewFriendAdd(object? player)
    {
        if (player is PlayerBaseData friend)
            _freeEnergyData.AddItemData(new GameFriendData(friend));
        OnFreeEnergyCheck();
    }

    private void OnDelFriendEvent(object? uid)
    {
        if (uid != null)
            _freeEnergyData.OnFriendDelete(Convert.ToInt32(uid, CultureInfo.InvariantCulture));
        OnFreeEnergyCheck();
    }
}
