/*
 * Lists the bosses to which others have called the player, and shows in a bubble who has hit a
 * beaten one. Opening empties the list and asks DungeonMgr for the calls; the DungeonXieZhuPop
 * event then draws them. A row gets its call together with a callback, through which its look
 * button brings the call and its own node back to the popup. The ranking is fetched at the first
 * look and kept in the call for the next.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Others' bosses to which the player was called.</summary>
public sealed class DungeonXieZhuPopup : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _mVList = null!;
    [Child("Panel/Content/NoDataHint")] private Node _mEmptyNode = null!;
    [Child("Info")] private Node _infoNode = null!;
    [Child("Info/Back")] private Button _infoBack = null!;
    [Child("Info/Body")] private Node _infoNode_info = null!;
    [Child("Info/Body/List")] private VirtualList _mInfoVList = null!;

    private DungeonXieZhuListItemData? curSelectItem;

    private static List<DungeonXieZhuListItemData> Calls => DungeonMgr.Instance.dungeonData.xieZhuData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _mVList.Fill(static () => Calls, (DungeonXieZhuListItem row, DungeonXieZhuListItemData call) => row.SetXieZhuItemData(call, ChaKanXiangQing));
        // The list is empty while nothing is selected, so a row is drawn only with a selected
        // call, whose hp its share needs.
        _mInfoVList.Fill(() => curSelectItem?.paimingData ?? [], (DungeonXieZhuXQListItem row, Pb.DungeonRankEntry entry) => row.Show(entry, curSelectItem!.hp));
        _infoBack.OnClick += CloseXiangQing;
    }

    protected override void OnBind()
    {
        base.OnBind();
        AddListener(EventNames.DungeonXieZhuPop, _ => ShowCalls());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _mVList.ClearList();
        _mEmptyNode.SetActive(false);
        // The bubble could still be open from the last visit, with the ranking of a call that the
        // new list may not hold.
        CloseXiangQing();
        DungeonMgr.Instance.StartRoutine(DungeonMgr.Instance.DungeonXieZhuList());
    }

    private void ShowCalls()
    {
        CloseXiangQing();
        _mEmptyNode.SetActive(Calls.Count == 0);
        _mVList.Rebuild(Calls.Count);
    }

    private void CloseXiangQing() => _infoNode.SetActive(false);

    /// <summary>Who has hit the boss, in a bubble beside the button.</summary>
    private void ChaKanXiangQing(DungeonXieZhuListItemData call, Node button)
    {
        // Selected before the list is rebuilt, since the list reads its entries from the selected
        // call.
        curSelectItem = call;
        _infoNode.SetActive(true);
        // Only the height follows the button; the bubble keeps its place from left to right.
        _infoNode_info.AnchoredPosition = (_infoNode_info.AnchoredPosition.X, _infoNode.WorldToLocal(button.Position).Y);
        if (call.paimingData != null)
        {
            _mInfoVList.Rebuild(call.paimingData.Count);
            return;
        }
        // The ranking shown before must not stand under the new call while its own is on the way.
        _mInfoVList.ClearList();
        StartRoutine(DungeonMgr.Instance.GetRewardInfo(call.dungeonKey, reply =>
        {
            // Stored even if another call has been selected meanwhile, so the next look needs no
            // request. A null reply stores null, and the next look asks again.
            call.paimingData = reply?.damageRank;
            // A late reply for one call must not redraw the bubble that now shows another.
            if (call == curSelectItem)
                _mInfoVList.Rebuild(call.paimingData?.Count ?? 0);
        }));
    }
}

public sealed class DungeonXieZhuListItem : Component
{
    [Child("Avatar")] private PlayerAvatar x_avator = null!;
    [Child("Name")] private Text x_name = null!;
    [Child("Time")] private Node _timeNode = null!;
    [Child("Time/Text")] private Text x_time = null!;
    [Child("Beaten")] private Node x_desc1 = null!;
    [Child("Look")] private Button x_chakan = null!;
    [Child("Hp")] private Node x_proNode = null!;
    [Child("Hp/Fill")] private UIFillSlicedImage x_bar = null!;
    [Child("Hp/Text")] private Text x_proText = null!;
    [Child("Hp/Share")] private Text x_perText = null!;
    [Child("Go")] private Button x_button = null!;
    [Child("Go/Text")] private Text x_button_text = null!;
    [Child("Done")] private Node x_wancheng = null!;

    private DungeonXieZhuListItemData? xdata;
    private Action<DungeonXieZhuListItemData, Node>? _onLook;
    private Routine? _countDown;

    protected override void Awake()
    {
        x_button.OnClick += XieZhu_OnClick;
        // Callback and data are set together, so data is there whenever the callback is.
        x_chakan.OnClick += () => _onLook?.Invoke(xdata!, x_chakan.Node);
    }

    public void SetXieZhuItemData(DungeonXieZhuListItemData data, Action<DungeonXieZhuListItemData, Node> onLook)
    {
        (xdata, _onLook) = (data, onLook);
        var owner = new PlayerBaseData();
        owner.SetPlayerData(data.userinfo);
        x_avator.SetPlayerData(owner);
        x_name.Content = owner.Name;
        // Stopped before the return for beaten bosses: the timer of the call shown earlier would
        // otherwise go on writing into this row and lock its button at the end.
        _countDown?.Stop();
        bool isBeaten = data.remain_hp < 1;
        foreach (var running in (ReadOnlySpan<Node>)[x_proNode, x_button.Node, _timeNode])
            running.SetActive(!isBeaten);
        foreach (var beaten in (ReadOnlySpan<Node>)[x_wancheng, x_chakan.Node, x_desc1])
            beaten.SetActive(isBeaten);
        if (isBeaten)
            return;
        // Undoes the lock and the text that an expired call may have left on this row.
        ShowOpen(true);
        _countDown = this.CountDown(x_time, () => data.remainTime, () => ShowOpen(false), key: "", write: StringUtils.SecondToHMS);
        // The cast keeps the fraction: 250 of 1000 fills .25, where whole numbers would give 0. A
        // boss without points gets an empty bar instead of a division by zero.
        x_bar.sliceFillAmount = data.hp > 0 ? data.remain_hp / (float)data.hp : 0;
        x_proText.Content = $"{data.remain_hp}/{data.hp}";
        // Rounded down, so 5 points left of 1000 read "0%" although the boss still stands.
        x_perText.Content = DungeonRules.Percentage(data.remain_hp, data.hp).ToString(CultureInfo.InvariantCulture) + "%";
    }

    private void ShowOpen(bool isOpen)
    {
        x_button_text.Content = Language.GetText(isOpen ? "DUNGEON.ENTER.DUNGEON" : "DUNGEON.FAIL");
        // Written only when time is up; until then the countdown owns this text.
        if (!isOpen)
            x_time.Content = Language.GetText("DUNGEON.RUN.AWAY.SHORT");
        Utils.SetButtonLocked(x_button, !isOpen);
    }

    private void XieZhu_OnClick()
    {
        GameStateUtils.ActiveLoadingUntil(DungeonMgr.Instance.DungeonJoin(xdata!.uid, xdata.dungeonKey, Pb.DungeonShotScene.DungeonShotSceneFriend));
        DungeonMgr.ActionReport("20");
    }
}

public sealed class DungeonXieZhuXQListItem : Component
{
    [Child("Name")] private Text y_name = null!;
    [Child("Share")] private Text y_shanghaibi = null!;

    public void Show(Pb.DungeonRankEntry entry, long hp)
    {
        y_name.Content = entry.name;
        // The share is of the boss's full points and rounded down: 125 of 1000 reads "12%", so the
        // shares may add up to less than 100.
        y_shanghaibi.Content = $"{DungeonRules.Percentage(entry.damage, hp)}%";
    }
}
