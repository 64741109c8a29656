/*
 * Shows the damage ranking of a beaten boss and lets the player claim the prizes. OnOpen takes the
 * dungeonKey as its parameter and asks for the details, which Show puts on the window. A claim
 * runs through DungeonMgr.GetReward to OnTaken, which displays the prizes and afterwards shares
 * and closes. The row classes only paint the entry they are given.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A beaten boss: who did how much, and the player's prizes.</summary>
public sealed class DungeonResultPopup : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _mVList = null!;
    [Child("Panel/Content/Rewards")] private Node rewardLay = null!;
    [Child("Panel/Content/Rewards/Item")] private Template m_goodsItem = null!;
    [Child("Panel/Content/Share")] private UICheckButton t_checkbox = null!;
    [Child("Panel/Content/Claim")] private Button _claim = null!;

    private readonly List<DungeonGoodsItem> _cells = [];
    private List<Pb.DungeonRankEntry> resultRankListData = [];
    private string dungeonKey = "";
    private bool needShare = true, _isTaking;

    protected override void OnAwake()
    {
        base.OnAwake();
        _mVList.OnRequestItem = item => item.gameObject.Get<DungeonResultListItem>()!.Show(resultRankListData[item.Index]);
        t_checkbox.SetValueChangeCallback(isChecked => needShare = isChecked);
        _claim.OnClick += LingQu_OnClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        dungeonKey = openParams as string ?? "";
        _isTaking = false;
        // Where sharing is not possible the box is hidden and needShare stays false, so the claim
        // ends without it.
        needShare = Global.IsCanShare();
        t_checkbox.Node.SetActive(needShare);
        t_checkbox.SetCheckBtnStatus(needShare);
        // Empties the ranking and locks the button, so that nothing of the last boss can be seen
        // or claimed while the answer is on its way.
        Show(null);
        StartRoutine(DungeonMgr.Instance.GetRewardInfo(dungeonKey, Show));
    }

    private void Show(Pb.DungeonRewardInfoRsp? reply)
    {
        // Sorted into a new list, so damages of 300, 900 and 500 stand as 900, 500, 300. The rank
        // on each row is still the entry's own, not its place here.
        resultRankListData = [.. (reply?.damageRank ?? []).OrderByDescending(static row => row.damage)];
        _mVList.Rebuild(resultRankListData.Count);
        _cells.Fit(m_goodsItem, rewardLay, reply?.rewards ?? [], static (cell, reward) => cell.Show(reward));
        // TrueForAll is true for an empty list as well, so the button is also locked before any
        // cell has been made.
        Utils.SetButtonLocked(_claim, _cells.TrueForAll(static cell => !cell.Node.ActiveSelf));
    }

    /// <summary>The window may be closed before the answer comes: the prize is shown all the same.</summary>
    private void LingQu_OnClick()
    {
        // Keeps further clicks from claiming the same prize again until OnTaken has run.
        if (_isTaking)
            return;
        _isTaking = true;
        GameStateUtils.ActiveLoadingUntil(DungeonMgr.Instance.GetReward(dungeonKey, OnTaken));
    }

    private void OnTaken(Pb.CommonRewardData? rewards)
    {
        // Reset before the null check, so that a failed claim can be repeated.
        _isTaking = false;
        if (rewards == null)
            return;
        AudioPlayer.Play(AudioNames.Dungeon_GET_REWARD);
        // Copied now because the callback runs later, when the box may have changed or the window
        // may have been opened for another boss.
        bool shares = needShare;
        rewards.ToDisplay().SetCompleteCallback(() =>
        {
            if (shares)
                CoroutineProxy.Start(DungeonMgr.Share());
            // The player may have closed the window while the prizes were on display.
            if (this.IsAlive() && IsOpened)
                CloseWithoutParam();
        }).Display();
    }
}

/// <summary>A prize to be taken.</summary>
public sealed class DungeonGoodsItem : Component
{
    [Child("img")] private Image _img = null!;
    [Child("numText")] private Text _numText = null!;

    public void Show(Pb.CommonRewardItem reward)
    {
        _img.Sprite = PropertyUtils.GetPropertySprite(reward.type, reward.param);
        _numText.Content = Utils.ShortenMoney(reward.num);
    }
}

/// <summary>Somebody's share of the damage.</summary>
public sealed class DungeonResultListItem : Component
{
    [Child("Mine")] private Node yellow = null!;
    [Child("Rank")] private Text _rank = null!;
    [Child("Name")] private Text m_t1 = null!;
    [Child("Share")] private Text m_t2 = null!;

    public void Show(Pb.DungeonRankEntry entry)
    {
        yellow.SetActive(entry.uid == Global.UserData.Uid);
        _rank.Content = entry.rank.ToString(CultureInfo.InvariantCulture);
        m_t1.Content = entry.name;
        // Without a config the hp is passed as 0, so Percentage has to cope with that.
        m_t2.Content = $"{DungeonRules.Percentage(entry.damage, DungeonMgr.Instance.dungeonCfg?.hp ?? 0)}%";
    }
}

/// <summary>A row beside the fight.</summary>
public sealed class DungeonRankListItem : Component
{
    private const int NameLength = 4;

    [Child("Mine")] private Node selfbg = null!;
    [Child("Name")] private Text p_name = null!;
    [Child("Share")] private Text p_shanghaibi = null!;

    /// <summary>
    /// The caller hands in the hp here, while DungeonResultListItem takes it from the config.
    /// </summary>
    public void SetPaiMingItemData(Pb.DungeonRankEntry entry, long hp)
    {
        p_name.Content = $"{entry.rank} {Utils.ShortenNick(entry.name, NameLength)}";
        p_shanghaibi.Content = $"{DungeonRules.Percentage(entry.damage, hp)}%";
        // Set both ways, so that a row which showed the player loses the mark when it gets another
        // entry.
        selfbg.SetActive(entry.uid == Global.UserData.Uid);
    }
}
