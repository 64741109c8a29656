using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The card album: its tables, what the player has in it, and every request about it.</summary>
public sealed partial class GuardCardMgr : MonoSingleton<GuardCardMgr>
{
    private const string Tag = "[GuardCardMgr]";

    /// <summary>Sets in one section of the album's list.</summary>
    public const int CategoryCount = 30;

    private bool _isGetGuardCardInfo, _hasNewMsg, _gainCardNotice;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.LoadGuardCardConfig, OnLoadGuardCardConfig),
        (EventNames.ConfigChangeEvent, OnConfigChangeHandle),
        (EventNames.AnswerLost, OnAnswerLost),
        (EventNames.ClanDonateMsgUpdate, OnClanDonate),
    ];

    /// <summary>None before the first answer.</summary>
    public GuardCardData? Data { get; private set; }
    public bool HasInitGuardCardInfo { get; private set; }

    /// <summary>A friend sent something, or a wild card ran out.</summary>
    public bool hasNewMsg { get => _hasNewMsg; set => SetNotice(ref _hasNewMsg, value); }

    /// <summary>A card came that the player did not have.</summary>
    public bool gainCardNotice { get => _gainCardNotice; set => SetNotice(ref _gainCardNotice, value); }
    public bool IsNotice => hasNewMsg || gainCardNotice;

    /// <summary>Bought boxes or an exchanged card are still to be shown; full sets wait for them.</summary>
    public bool isGetCardRewardDelay { get; set; }

    /// <summary>None while no box is open.</summary>
    public CardsInBox? OpenBox { get; set; }

    /// <summary>The album's door carries the mark.</summary>
    private static void SetNotice(ref bool notice, bool value)
    {
        if (notice == value)
            return;
        notice = value;
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)?.RefreshNoticeStatus();
    }

    public bool IsGuardOpen() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard) is GuardEntranceData { IsActive: true };

    public void UpdateActivityTime(long expiredTime) => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Guard)?.SetEndTimestamp(expiredTime);

    private void OnLoginSuccess(object? _)
    {
        _hasDiamondMagicCards = false;
        StartRoutine(CheckMagicCardExpire());
    }

    /// <summary>Boxes can have been paid, and lie in the album; wild cards can be used up.</summary>
    private void OnAnswerLost(object? _)
    {
        _hasDiamondMagicCards = false;
        if (Data != null)
            StartRoutine(RequestGuardCardInfo(null));
    }

    /// <summary>Asks the server for the album; before the first time its tables come first.</summary>
    public void GetGuardCardInfo(Action<GuardCardData?>? callback, bool isShowLoading)
    {
        if (IsLoadConfigComplete)
        {
            StartRoutine(RequestGuardCardInfo(callback));
            return;
        }
        if (isShowLoading)
            UILoading.ShowLoading(this, LoadConfigAndGuardCardInfo(callback));
        else
            StartRoutine(LoadConfigAndGuardCardInfo(callback));
    }

    /// <summary>A failure leaves the album as it was. Who asks while a question is on its way gets what is known.</summary>
    public IEnumerator RequestGuardCardInfo(Action<GuardCardData?>? callback)
    {
        if (_isGetGuardCardInfo)
        {
            // Before the first answer there is nothing to show.
            yield return Wait.While(() => _isGetGuardCardInfo && Data == null);
            callback?.Invoke(Data);
            yield break;
        }
        _isGetGuardCardInfo = true;
        yield return GameSocket.Ask<GuardCardInfoRsp>(CMD.GameGuardCardInfoReq, new GuardCardInfoReq(), reply =>
        {
            _isGetGuardCardInfo = false;
            if (reply != null)
            {
                (Data ??= new GuardCardData()).Parse(reply, cardGroupDict);
                HasInitGuardCardInfo = true;
                if (!_hasDiamondMagicCards)
                    StartRoutine(RequestDiamondMagicCardInfo());
            }
            callback?.Invoke(Data);
        }, isTold: false);
    }

    /// <summary>Never nothing: an unknown card is a record with its number alone.</summary>
    public GuardCardCardData GetGuardCardCardDataById(long cardId)
    {
        if (!cardGroupDict.TryGetValue(cardId / 100, out var group))
            Debug.Log(Tag + " GetGuardCardCardDataById cardId: " + cardId);
        return group?.CardDatas.Find(card => card.Id == cardId) ?? new GuardCardCardData(cardId);
    }

    /// <summary>Puts one more copy into the album.</summary>
    /// <param name="isReceive">A friend sent it.</param>
    /// <param name="ignoreRedDot">Only a new card marks its set.</param>
    public void AddGuardCard(long cardId, bool isReceive, bool ignoreRedDot)
    {
        if (FindCard(cardId) is not ({ } group, { } card))
            return;
        if (card.Num == 0)
            WelcomeCard(card);
        card.RefreshNum(1, isReceive ? 1 : 0);
        MarkGroup(group, cardId, ignoreRedDot);
    }

    /// <summary>For a card that came out of a box: the album may have been asked for since, and then holds it already.</summary>
    public void AddCardOfBox(RewardItemData reward)
    {
        if (FindCard(reward.SubKey) is not ({ } group, { } card))
            return;
        OpenBox?.TakeOut(reward, card.StarWorth);
        if (reward.IsNew && !card.IsShowNewTag)
        {
            WelcomeCard(card);
            if (Data?.GetCardReward(card.Id) is { } extra)
                new RewardDisplayInfo(extra).Display();
        }
        if (card.Num == 0)
            card.RefreshNum(1, 0);
        MarkGroup(group, card.Id, ignoreRedDot: false);
    }

    private (GuardCardGroupData?, GuardCardCardData?) FindCard(long cardId)
    {
        var group = cardGroupDict.GetValueOrDefault(cardId / 100);
        var card = group?.CardDatas.Find(card => card.Id == cardId);
        if (card == null)
            Debug.LogWarning($"{Tag} there is no card {cardId}");
        return (group, card);
    }

    private void WelcomeCard(GuardCardCardData card)
    {
        card.IsShowNewTag = gainCardNotice = true;
        Recount.Amounts();
    }

    private static void MarkGroup(GuardCardGroupData group, long cardId, bool ignoreRedDot)
    {
        if (group.CardDatas.Exists(static card => card.IsShowNewTag) || !group.IsComplete && !ignoreRedDot)
            group.IsShowRedDot = true;
        EventCenter.Invoke(EventNames.ReceiveGuardCardEvent, cardId);
    }

    public void UpdateGroupRedDot()
    {
        foreach (var group in cardGroupDict.Values)
            group.IsShowRedDot = group.CardDatas.Exists(static card => card.IsShowNewTag);
        EventCenter.Invoke(EventNames.ReceiveGuardCardEvent);
    }

    /// <summary>The clan gave a card that was asked for.</summary>
    private void OnClanDonate(object? push)
    {
        if (push is JToken json && JsonUtils.GetInt(json, "module") == (int)ModuleType.GuardCard)
            AddGuardCard(JsonUtils.GetInt(JsonUtils.GetJson(json, "item"), "id"), isReceive: true, ignoreRedDot: false);
    }

    /// <summary>A friend sent a card.</summary>
    public void OnReceiveCardHandler(JToken push)
    {
        AddGuardCard(JsonUtils.GetInt(push, "cardId"), true, false);
        hasNewMsg = true;
        int uid = JsonUtils.GetInt(push, "fuid");
        string name = GameFriendMgr.Instance.GetFriendData(uid, out var friend) ? friend.Name : uid.ToString(System.Globalization.CultureInfo.InvariantCulture);
        BottomTip.Show(StringUtils.FormatLanguage("GuardCard.Receive.FriendCard", name));
    }
}
