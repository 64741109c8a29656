/*
 * Shows a single card group with its title, state, cards and rewards. OnOpen takes the group as
 * its parameter and fills the parts through ShowCards and ShowRewards, using card slots gathered
 * once in OnAwake. While the panel exists it also listens for a finished card exchange and then
 * redraws the cards from the group sent with the event.
 */
namespace Snoutkin.Client;

/// <summary>One set: its cards, how far it is, and what it pays.</summary>
public class UIGuardCardGroupPanel : UIWin
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/State")] private Text _groupNameText = null!;
    [Child("Panel/Content/Cards")] private Node _cards = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardContainer = null!;
    [Child("Panel/Content/Reward")] private Template _groupCardRewardItemPrefab = null!;
    [Child("Panel/Content/Group")] private GuardCardGroupItem _groupItem = null!;
    private List<GuardCardItem> _cardItemList = [];
    protected GuardCardGroupData? _data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.GuardMagicCardExchangeSucc, OnExchanged);
        _cardItemList = _cards.GetAllInChildren<GuardCardItem>();
        _groupItem.SetButtonStatus(false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as GuardCardGroupData;
        if (_data == null)
        {
            CloseWithoutParam();
            return;
        }
        _titleText.Content = _data.Name;
        _groupNameText.Content = Language.GetText(_data.IsComplete ? "GuardCard.MainPanel.Collection.Complete" : "GuardCard.MainPanel.Collection.Tips");
        _groupItem.SetData(_data);
        ShowCards(_data);
        ShowRewards(_data);
    }

    private void OnExchanged(object? group)
    {
        // Takes over the group from the event as the current one and redraws the cards alone;
        // title, state text, group item and rewards keep what OnOpen gave them.
        if (group is GuardCardGroupData data)
            ShowCards(_data = data);
    }

    private void ShowCards(GuardCardGroupData group)
    {
        for (int i = 0; i < _cardItemList.Count; i++)
        {
            // The slots are fixed nodes. With 9 slots and 7 cards, indexes 7 and 8 give null and
            // are hidden; cards beyond the last slot would not be drawn.
            var card = group.CardDatas.ElementAtOrDefault(i);
            _cardItemList[i].Node.SetActive(card != null);
            if (card != null)
                _cardItemList[i].SetItem(card);
        }
    }

    private void ShowRewards(GuardCardGroupData group)
    {
        // Old icons are removed at once, so a second opening does not stack new icons beside them.
        _rewardContainer.DestroyChildren(now: true);
        var album = GuardCardMgr.Instance;
        foreach (var reward in group.rewardItems)
        {
            // The amount is changed below for display, so this works on a clone and leaves the
            // group's own reward entry alone.
            var item = reward.Clone();
            item.ConversionCoefficient();
            var icon = _groupCardRewardItemPrefab.Create<RewardPreviewItem>(_rewardContainer);
            // For items the SetBlast event applies to, raised is the event's amount. If it turns
            // 100 into 150, the icon shows 150 and the "before" part shows 100; if raised is not
            // above amount, that part is hidden.
            long amount = item.Num, raised = album.IsSetBlastSpecialItem(item.PropertyName) ? album.GetSetBlastEnergyNum(group.GroupId, amount) : amount;
            item.SetNum(raised);
            icon.SetItem(item);
            var before = icon.Get<SetBlastGroupReward>()!;
            if (raised <= amount)
            {
                before.SetDisappear();
                continue;
            }
            before.SetLast(amount);
            if (icon.GetNumText() is { } text)
                TextCss.UpdateFontColor(text);
        }
    }
}
