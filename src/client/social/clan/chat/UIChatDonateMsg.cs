/*
 * Shows one request for help in the clan's talk and lets the player give to it. SetExtraInfo draws
 * what the message itself knows, then starts two waits that add the server's count and the number
 * the player owns. Donate sends a gift, and OnDonation adds what others have given. All of them
 * change the UnionDonationExtraInfo and then draw through ShowRequest, which ignores a request the
 * row no longer shows, since rows are filled again with other messages.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A member asks for something; others can give it right here.</summary>
public sealed class UIChatDonateMsg : UIChatMsgBase
{
    [Child("Bubble/Ask")] private Text _askText = null!;
    [Child("Bubble/Desc")] private Text _descText = null!;
    [Child("Bubble/Energy")] private Node _energyGo = null!;
    [Child("Bubble/Energy/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Bubble/Energy/Text")] private Text _progressText = null!;
    [Child("Bubble/Item")] private Node _itemGo = null!;
    [Child("Bubble/Item")] private RewardPreviewItem _item = null!;

    /// <summary>Own requests have none.</summary>
    [Child("Bubble/Donate", Optional = true)] private Button? _btn = null;

    private UnionDonationExtraInfo? _extraInfo;
    private ChatMsg _chatMsg = new();
    private Routine? _helpState, _ownCount;
    private bool _isSending;

    protected override int NameLength => int.MaxValue;

    private static ClanDonateMgr Donations => ClanDonateMgr.Instance;

    protected override void Awake()
    {
        base.Awake();
        this.Hear(EventNames.ClanDonateMsgUpdate, OnDonation);
        if (_btn != null)
            _btn.OnClick += Donate;
    }

    public void SetExtraInfo(ChatMsg message)
    {
        _chatMsg = message;
        _extraInfo = message.extralInfo as UnionDonationExtraInfo;
        if (_extraInfo == null)
            return;
        ShowRequest(_extraInfo);
        // The waits of the message shown before are stopped, so that just one pair runs for the
        // row.
        StopRoutine(_helpState);
        StopRoutine(_ownCount);
        _helpState = StartRoutine(WaitForState(_extraInfo));
        _ownCount = StartRoutine(WaitForOwnCount(_extraInfo));
    }

    private IEnumerator WaitForState(UnionDonationExtraInfo info)
    {
        yield return Wait.Until(static () => Donations.helpMsgInfoList != null);
        if (Donations.helpMsgInfoList!.Find(help => help.MsgID == info.MsgId) is { } state)
        {
            // state.Send is a total, so the larger number wins: with 5 here and 3 there it stays
            // 5, and an older list cannot turn the bar back. In the same way hadSend can only be
            // switched on.
            info.Recv = Math.Max(info.Recv, state.Send);
            info.hadSend |= state.SendList.Contains(Global.UserData.Uid.ToString(CultureInfo.InvariantCulture));
        }
        ShowRequest(info);
    }

    private IEnumerator WaitForOwnCount(UnionDonationExtraInfo info)
    {
        yield return Wait.Until(static () => Donations.clanDonateData != null);
        // Cards are counted by GuardCardMgr, with negative numbers shown as 0; everything else
        // comes from the donation data, where a missing entry counts as 0.
        info.Owned = info.PropData.PropertyName == PropertyNames.GuardCard
            ? Math.Max(0, GuardCardMgr.Instance.GetGuardCardCardDataById(info.PropData.SubKey).CanSendNum)
            : Donations.GetDonateInfo(info.ModuleType)?.GetPropertyNum(info.PropData.PropertyName, info.PropData.SubKey) ?? 0;
        ShowRequest(info);
    }

    /// <summary>How many are left after a gift is the server's to say.</summary>
    private IEnumerator AskOwnCount(UnionDonationExtraInfo info)
    {
        // The new numbers must be fetched first: WaitForOwnCount waits only until some data is
        // there, and would otherwise show the old count.
        yield return info.PropData.PropertyName == PropertyNames.GuardCard
            ? GuardCardMgr.Instance.RequestGuardCardInfo(null) : Donations.RequestClanDonateInfo(Global.UserData.FamilyId, null);
        yield return WaitForOwnCount(info);
    }

    private void ShowRequest(UnionDonationExtraInfo? info)
    {
        if (info == null || info != _extraInfo)
            return;
        bool isEnergy = info.PropData.PropertyName == PropertyNames.Energy, isCard = info.PropData.PropertyName == PropertyNames.GuardCard;
        _itemGo.SetActive(!isEnergy);
        _energyGo.SetActive(isEnergy);
        // The bar is capped at 1, but the text is not: 2 of 5 gives 0.4, while 6 of 5 fills the
        // bar and still reads 6/5.
        _progressBar.sliceFillAmount = Math.Min(1, info.Recv / (float)info.Need);
        _progressText.Content = StringUtils.Format("{0}/{1}", info.Recv, info.Need);
        _askText.Content = isEnergy ? Language.GetText("Clan.Donate.Request.Energy", true)
            : isCard ? Language.GetText("Clan.Donate.Request.Card", true)
            : StringUtils.FormatLanguage("Clan.Donate.Request.Piece", ClanPieces.NumberOf(info.PropData));
        _descText.Node.SetActive(!isEnergy);
        _descText.Content = isCard ? GuardCardMgr.Instance.GetGuardCardCardDataById(info.PropData.SubKey).GetCardName()
            : _chatMsg.IsOwn ? "" : StringUtils.FormatLanguage("BadGuys.Warrant.Owned", info.Owned);
        if (!isEnergy)
        {
            _item.SkinId = info.SkinId;
            _item.SetItem(info.PropData);
        }
        if (_btn != null)
            Utils.SetButtonLocked(_btn, _isSending || IsClosed(info));
    }

    /// <summary>
    /// A request closes in the very second it expires, by the same limit with which ClanRoomCleaner
    /// removes it.
    /// </summary>
    private static bool IsClosed(UnionDonationExtraInfo info) =>
        info.hadSend || !info.canSend || info.ExpireTimestamp <= GameManager.Instance.gameSocket.GetServerTimeSeconds();

    private void Donate()
    {
        if (_extraInfo is not { } info || _isSending || IsClosed(info))
            return;
        _isSending = true;
        // The message is kept with info because the row may be filled with another one before the
        // answer comes.
        var message = _chatMsg;
        CoroutineProxy.Start(Donations.RequestSendProps(info.ModuleType, message.senderID.ToString(CultureInfo.InvariantCulture), Global.UserData.FamilyId, info.MsgId, isSent =>
        {
            _isSending = false;
            // Counted before the check for a living row: the gift belongs to the message, whether
            // or not the row still exists.
            if (isSent)
                Count(info, message);
            if (!this.IsAlive())
                return;
            if (isSent && info.ModuleType != (int)ModuleType.UserData)
                StartRoutine(AskOwnCount(info));
            // The row may show another request by now.
            ShowRequest(_extraInfo);
            // Must follow ShowRequest, which would unlock the button now that _isSending is false.
            // After a failed gift the button so stays locked until the row is next drawn.
            if (!isSent && _btn != null && info == _extraInfo)
                Utils.SetButtonLocked(_btn, true);
        }));
    }

    private static void Count(UnionDonationExtraInfo info, ChatMsg message)
    {
        // Recv and hadSend are changed before the JSON is made, so that the message sent to the
        // room carries the new count.
        long given = Donations.GetSendNumber(info.ModuleType);
        info.Recv += given;
        info.hadSend = true;
        // The other members see the new count, too.
        MyChatMgr.Instance.UpdateRoomMessage(message, MyChatMgr.RoomType.Union, UnionDonationExtraInfo.CreateJson(ClanDonateParam.Of(info)), "");
    }

    private void OnDonation(object? push)
    {
        if (_extraInfo is not { } info || push is not Newtonsoft.Json.Linq.JToken json || JsonUtils.GetLong(JsonUtils.GetJson(json, "trade"), "helpMsgID") != info.MsgId)
            return;
        // The push tells the increase, not the total, so it is added. Every living row hears it,
        // and the message id picks the right one.
        info.Recv += JsonUtils.GetInt(JsonUtils.GetJson(json, "item"), "incr");
        ShowRequest(info);
    }
}
