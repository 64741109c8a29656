/*
 * Shows the log of gifts between clan members. OnAwake ties the list to _dataList once; each
 * opening requests the log anew, swaps the list and rebuilds the rows. A row words its gift from
 * the reader's side and takes the gift's name from its property name and number.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Who gave what to whom.</summary>
public sealed class ClanDonateMsg : UIWin
{
    [Child("Panel/Content/NoDataHint")] private Node _NoDataView = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;

    private List<ClanDonateMsgData> _dataList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _NoDataView.SetActive(false);
        // The first lambda reads the field when it is called, so a list swapped in later is found
        // without filling again.
        _vList.Fill(() => _dataList, static (ClanDonateMsgItem row, ClanDonateMsgData data) => row.SetData(data));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Opening the log counts as reading it: the popup takes its red mark from this flag the
        // next time it opens.
        ClanDonateMgr.Instance.isHadMessage = false;
        UILoading.ShowLoading(this, ClanDonateMgr.Instance.RequestClanDonateMsgList(list =>
        {
            // Swapped before Rebuild, so that the count and the rows come from the same list.
            _dataList = list;
            _vList.Rebuild(list.Count);
            _NoDataView.SetActive(list.Count == 0);
        }));
    }
}

public sealed class ClanDonateMsgItem : Component
{
    private const string Texts = "UI.TradeSystem.MsgList.";

    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Prize")] private RewardPreviewItem _propPreviewItem = null!;
    [Child("Desc")] private Text _descText = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("Sent")] private Node _sendArrow = null!;
    [Child("Received")] private Node _recvArrow = null!;

    public void SetData(ClanDonateMsgData gift)
    {
        int self = Global.UserData.Uid;
        // A gift the reader did not receive is worded by its receiver, whoever sent it. Between
        // two other members neither arrow is shown.
        bool isReceived = gift.ReceiveBaseData.Uid == self;
        _descText.Content = isReceived
            ? gift.SenderBaseData.Name + " " + StringUtils.FormatLanguage(Texts + "SendMe", NameOf(gift.rewardItemData))
            : StringUtils.FormatLanguage(Texts + "SendFriend", gift.ReceiveBaseData.Name, NameOf(gift.rewardItemData));
        _propPreviewItem.SetItem(gift.rewardItemData);
        _playerInfo.SetPlayerData(gift.SenderBaseData, hideIconWhenNotVip: true, 8);
        _playerInfo.SetStarInfoVisible(false);
        _recvArrow.SetActive(isReceived);
        _sendArrow.SetActive(gift.SenderBaseData.Uid == self);
        _timeText.Content = Utils.FormatDateTime(gift.SendTime, "MM/dd HH:mm");
    }

    private static string NameOf(RewardItemData item)
    {
        // Energy has an amount and no piece number, so it leaves before the number is worked out.
        if (item.PropertyName == PropertyNames.Energy)
            return PropertyUtils.WithAmount(Language.GetText("TradeSystem.Energy", true), item.Num);
        int number = ClanPieces.NumberOf(item);
        if (ClanPieces.BaseOf(item.PropertyName) == PropertyNames.IndentProp)
            return PropertyUtils.GetShopProductName(PropertyNames.IndentProp, number);
        // Digits are dropped before comparing, because some pieces carry their number in the name:
        // PuzzlePiece followed by 7 matches PuzzlePiece, and number is 7. A name that is not
        // listed is called MineBaby.
        string key = ClanPieces.BaseOf(item.PropertyName) switch
        {
            PropertyNames.PuzzlePiece => "PuzzlePiece",
            PropertyNames.MagicTreePiece => "MagicTreePiece",
            PropertyNames.GuardCard => "GuardCard",
            _ => "MineBaby",
        };
        string name = Language.GetText("TradeSystem." + key, true);
        // A guard card's number is looked up as the card's name; for other pieces the number
        // itself is shown.
        return name + " " + (key == "GuardCard" ? GuardCardCardData.NameOf(number) : number.ToString(CultureInfo.InvariantCulture));
    }
}
