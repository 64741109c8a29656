/*
 * Drives the level list of the pass window: the scrolling to a level, the header that follows the
 * finger and the tip for the next big prize. InitList wires the callbacks, and MeasureList turns
 * pixel sizes into shares of the scroll range. ScrollToLevel and NextBigLevel calculate with
 * these, so it has to run before them. OnListInited and ShowNextBigReward change nothing until
 * _initListDone is true. Row 0 is the header, so the data of the level in a row lies at the row's
 * index minus one.
 */
namespace Snoutkin.Client;

// The list of levels: where it stands, how it is pulled, and what big prize lies ahead.
public sealed partial class UIPass
{
    private const float LIST_HEADER_HEIGHT = 137, LIST_ITEM_HEIGHT = 203, MAX_DRAG_DOWN_DELTA = 60, MAX_DRAG_UP_DELTA = 30;
    private const float HEADER_PRECENT = LIST_HEADER_HEIGHT / LIST_ITEM_HEIGHT;
    private const float TipHidden = 40, TipShown = 170.5f, TipSeconds = 0.25f, HeaderSeconds = 0.2f;
    private const int TipRewards = 2;

    [Child("Middle/List")] private VirtualList _vList = null!;
    [Child("Tip/Big")] private Button _bigRewardsTips = null!;
    [Child("Tip/Big/Rewards")] private Node _bigRewardsTipsRewardTrans = null!;
    [Child("Tip/Big/Text")] private Text _bigRewardsTipText = null!;

    /// <summary>Seconds for the length of one row, times the share of the list that it goes.</summary>
    [FromTemplate] private float _scrollSpeed = 0.4f;
    [FromTemplate] private float _scrollDuration = 1;
    [FromTemplate] private Ease _scrollCurve = Ease.InOutSine;
    [FromTemplate] private bool _needShowLvUp;

    private float _initTopTransPosY, _initMiddleTransTop;
    private float LIST_HEIGHT, VISUAL_LIST_PRECENT, LIST_ITEM_PRECENT, ALL_LIST_PRECENT, HALF_LIST_PRECENT;
    private bool _initListDone, _onDrag;
    /// <summary>
    /// Minus one means that nothing was chosen yet, so the first result counts as a change even if
    /// it is 0, no prize.
    /// </summary>
    private int _curDisplayBigRewardLevel = -1;

    private Node _bigRewardsTipsTrans => _bigRewardsTips.Node;

    /// <summary>How far the list's upper edge lies below the screen's.</summary>
    private float MiddleTop
    {
        get => -(_middleTrans.AnchoredPosition.Y + _middleTrans.SizeDelta.Y * (1 - _middleTrans.Pivot.Y));
        set
        {
            // Only the upper edge moves. With a pivot of 0.5 and 20 more, the height shrinks by 20
            // and the position drops by 10, which leaves the lower edge where it was.
            float more = value - MiddleTop;
            _middleTrans.SizeDelta -= (0, more);
            _middleTrans.AnchoredPosition -= (0, more * _middleTrans.Pivot.Y);
        }
    }

    private void InitList()
    {
        _vList.RequestInterval = 0.05f;
        _vList.GetItemPrefabIndex = static index => index == 0 ? 0 : 1;
        _vList.GetItemSize = static index => index == 0 ? LIST_HEADER_HEIGHT : LIST_ITEM_HEIGHT;
        _vList.OnRequestItem = OnRequestItem;
        _vList.OnInited = OnListInited;
        _vList.scrollRect.OnValueChanged = _ => ShowNextBigReward();
        (_initTopTransPosY, _initMiddleTransTop) = (_topTrans.AnchoredPosition.Y, MiddleTop);
        _bigRewardsTips.OnClick += OnBigRewardTipClick;
        if (_vList.Get<ScrollRectEventHandler>() is not { } drags)
            return;
        drags.OnBeginDragCallback = _ => _onDrag = true;
        drags.OnDragCallback = pointer => OnDragList(pointer.Delta.Y);
        drags.OnEndDragCallback = _ => OnEndDragList();
    }

    /// <summary>
    /// The scroll range is the list's height less the view's, so one row is 203 / (LIST_HEIGHT -
    /// view) of it. With 50 levels and a view of 1015 the list is 10287 high, a row is about 0.0219
    /// and 5 rows fit. The lower bound of 0.001 prevents a division by zero when the list is no
    /// higher than its view.
    /// </summary>
    private void MeasureList()
    {
        float view = _vList.Node.Height;
        LIST_HEIGHT = Data.MaxLevel * LIST_ITEM_HEIGHT + LIST_HEADER_HEIGHT;
        VISUAL_LIST_PRECENT = Math.Max(0.001f, (LIST_HEIGHT - view) / LIST_HEIGHT);
        LIST_ITEM_PRECENT = LIST_ITEM_HEIGHT / LIST_HEIGHT / VISUAL_LIST_PRECENT;
        ALL_LIST_PRECENT = view / LIST_ITEM_HEIGHT;
        HALF_LIST_PRECENT = ALL_LIST_PRECENT / 2;
    }

    private void RebuildList() => _vList.Rebuild((int)Data.MaxLevel + 1);

    private void OnRequestItem(VirtualListItem item)
    {
        item.gameObject.Get<UIPassListItemTop>()?.SetItem();
        // The header is looked up at -1, which gives null and ends the method here.
        if (item.gameObject.Get<UIPassListItem>() is not { } row || Data.LevelData.ElementAtOrDefault(item.Index - 1) is not { } level)
            return;
        row._rewardTemplate = _rewardItemTemplate;
        row.SetItem(level, item.Index);
    }

    /// <summary>
    /// Goes to the old level if a rise is to be shown, otherwise to the one from GetMinRewardLevel.
    /// The tip depends on the scroll position, so it is worked out only after the scroll.
    /// </summary>
    private void OnListInited()
    {
        if (!_initListDone)
            return;
        ScrollToLevel(_needShowLvUp ? Data.LastShowLv : Data.GetMinRewardLevel(), () =>
        {
            ShowNextBigReward();
            if (_needShowLvUp)
                ShowRiseSinceLastTime();
        }, true, 0);
    }

    private void ShowRiseSinceLastTime()
    {
        // Keeps the old level as the lower bound for the rows that light up, because LastShowLv is
        // overwritten below.
        Data.LastLevel = Data.LastShowLv;
        Mgr.DelayDo(() =>
        {
            // The delay runs at the manager, so the window can be closed by now; LastShowLv then
            // keeps its old value.
            if (!this.IsAlive() || !IsOpened)
                return;
            Mgr.HideItemLight = true;
            Data.LastShowLv = (int)Data.CurrentLevel;
            EventCenter.Invoke(EventNames.PassHideListItemLight);
            EventCenter.Invoke(EventNames.PassRefreshListItem);
            UnlockLevels();
        }, 0.3f);
    }

    /// <param name="duration">Without one it depends on the way.</param>
    private void ScrollToLevel(long level, Action? callback, bool isAnimated, float? duration = null)
    {
        var scroll = _vList.scrollRect;
        // Brings the middle of the row to the middle of the view; 1 is the top of the list, 0 its
        // end. With 50 levels and a view of 1015, level 20 gives 0.0219 * (0.675 + 20 - 0.5 -
        // 2.5), about 0.387, so the target is 0.613.
        float target = 1 - Math.Clamp(LIST_ITEM_PRECENT * (HEADER_PRECENT + level - 0.5f - HALF_LIST_PRECENT), 0, 1);
        if (!isAnimated)
        {
            scroll.VerticalNormalizedPosition = target;
            callback?.Invoke();
            return;
        }
        // With 50 levels and a speed of 0.4, a way of 0.1 takes 50.675 * 0.4 * 0.1, about 2
        // seconds.
        float seconds = duration ?? (Data.MaxLevel + HEADER_PRECENT) * _scrollSpeed * Math.Abs(target - scroll.VerticalNormalizedPosition);
        scroll.ScrollTo(target, seconds, ease: _scrollCurve).OnEnd(() => callback?.Invoke());
    }

    /// <summary>The header gives way to the finger: a little up, and down only at the list's beginning.</summary>
    private void OnDragList(float delta)
    {
        if (!_onDrag || (delta < 0 && _vList.scrollRect.VerticalNormalizedPosition < 1))
            return;
        SetHeader(Math.Clamp(_topTrans.AnchoredPosition.Y - _initTopTransPosY + delta, -MAX_DRAG_DOWN_DELTA, MAX_DRAG_UP_DELTA));
    }

    /// <summary>
    /// A header pulled below its resting place eases back; one pushed up stays there.
    /// </summary>
    private void OnEndDragList()
    {
        _onDrag = false;
        if (HeaderShift < 0)
            MoveHeader(0);
    }

    private float HeaderShift => _topTrans.AnchoredPosition.Y - _initTopTransPosY;

    private void SetHeader(float shift)
    {
        _topTrans.AnchoredPosition = (_topTrans.AnchoredPosition.X, _initTopTransPosY + shift);
        // A header 30 higher lets the list begin 30 higher too, so the list grows by that much.
        MiddleTop = _initMiddleTransTop - shift;
    }

    private void MoveHeader(float shift)
    {
        Tween.KillOf(_topTrans);
        Tween.Of(_topTrans, shift, HeaderSeconds, () => HeaderShift, SetHeader);
    }

    /// <summary>The next big prize of the gold track that lies below what can be seen; 0 without one.</summary>
    private int NextBigLevel()
    {
        float position = _vList.scrollRect.VerticalNormalizedPosition;
        // The threshold is the position at which the row's lower edge meets the view's. With 50
        // levels and a view of 1015, level 30 gives 0.0219 * (0.675 + 30 - 5), about 0.562, so it
        // counts while the position is at least 0.438. Find takes the first match in list order.
        return Data.LevelData.Find(level => level.IsBigReward && !level.GotPassReward
            && position >= 1 - Math.Clamp(LIST_ITEM_PRECENT * (HEADER_PRECENT + level.ID - ALL_LIST_PRECENT), 0, 1))?.ID ?? 0;
    }

    /// <summary>
    /// Runs on every scroll change, so an unchanged level returns early and leaves the tip's move
    /// alone. Otherwise the tip slides away first and is filled only at the end of that move, so
    /// its content does not change in view.
    /// </summary>
    private void ShowNextBigReward()
    {
        int level = NextBigLevel();
        if (!_initListDone || level == _curDisplayBigRewardLevel)
            return;
        _curDisplayBigRewardLevel = level;
        Tween.KillOf(_bigRewardsTipsTrans);
        var hide = _bigRewardsTipsTrans.MoveYTo(TipHidden, TipSeconds);
        if (level > 0)
            hide.OnEnd(() => ShowBigReward(Data.LevelData[level - 1]));
    }

    private void ShowBigReward(PassLevelData level)
    {
        UIPassRewardItem.Fill(_bigRewardsTipsRewardTrans, _rewardItemTemplate, [.. level.PassRewardData.RewardData!.GetRewardItemList().Take(TipRewards)]);
        _bigRewardsTipText.Content = StringUtils.FormatLanguage("UIPass.BigRewardTips", level.ID - 1);
        _bigRewardsTipsTrans.MoveYTo(TipShown, TipSeconds);
    }

    private void OnBigRewardTipClick()
    {
        // The light over new levels runs to its end.
        if (_curDisplayBigRewardLevel < 1 || Mgr.IsPlayingBoostAction)
            return;
        MoveHeader(MAX_DRAG_UP_DELTA);
        ScrollToLevel(_curDisplayBigRewardLevel, null, true, _scrollDuration);
    }
}
