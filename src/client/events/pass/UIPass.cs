/*
 * Runs the season pass window: the header with level, medals and time left, the buttons, and the
 * start of the list. OnAwake connects events and buttons and ends with InitList. OnOpen measures
 * and clears the list, plays the entrance and fills the header, and leaves _initListDone false so
 * that refreshes wait. Fresh data arrives through OnRenew and OnClaimAllRewards, which redraw list
 * and header only while CanRefresh holds. Levels and medals are read anew from PassMgr's data at
 * each refresh.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The season pass: how far the player is, and what every level gives.</summary>
public sealed partial class UIPass : UIWin
{
    private const string ANI_ENTER = "JinChang", ANI_UNLOCK = "JieSuo", ANI_PROGRESS_LIGHT = "JinDuTiao_Guang", ANI_PROGRESS_LEVEL = "Level", ANI_PROGRESS_NUM = "Num";
    private const int Day = 86400, Hour = 3600, Minute = 60;

    [Child("Top")] private Node _topTrans = null!;
    [Child("Middle")] private Node _middleTrans = null!;
    [Child("Top/Time/Text")] private Text _endTime = null!;
    [Child("Top/Progress")] private Button _progressBtn = null!;
    [Child("Top/Medal")] private Button _passMedalIconBtn = null!;
    [Child("Top/Level")] private Button _levelIconBtn = null!;
    [Child("Top/Level/Text")] private Text _curLevelText = null!;
    [Child("Top/Progress/Fill")] private UIFillSlicedImage _expProgress = null!;
    [Child("Top/Progress/Cur")] private Text _expProgressTextCur = null!;
    [Child("Top/Progress/Need")] private Text _expProgressTextNeed = null!;
    [Child("Bottom/Action")] private Button _actionBtn = null!;
    [Child("Bottom/Action/Text")] private Text _actionBtnText = null!;
    [Child("Back")] private Button _backBtn = null!;
    [Child("Rule")] private Button _ruleBtn = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;

    private ClipPlayer _anim = null!;

    private static PassMgr Mgr => PassMgr.Instance;
    private static PassRuntimeData Data => Mgr.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PassActivePass, OnActivePass);
        this.Hear(EventNames.PassBuyPassBoost, OnBuyPassBoost);
        this.Hear(EventNames.PassClaimAllRewards, OnClaimAllRewards);
        _anim = Get<ClipPlayer>()!;
        _anim.OnEvent += (name, _) => OnAnimEvent(name);
        _backBtn.OnClick += CloseWithoutParam;
        _ruleBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
            new UICommonHelpPanelParam(Language.GetText("UIPass.Help.Title"), Language.GetText("UIPass.Help.Content"), false));
        foreach (var button in (ReadOnlySpan<Button>)[_progressBtn, _passMedalIconBtn, _levelIconBtn])
            button.OnClick += static () => UIManager.Open(WinID.UIPassEventIntroduce);
        _actionBtn.OnClick += OnActionBtnClicked;
        InitList();
    }

    protected override void OnWinDisable() => StopEffects();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        MeasureList();
        // Holds back OnListInited, the big prize tip and refreshes while the list is empty.
        _initListDone = false;
        _vList.ClearList();
        _anim.Play(ANI_ENTER);
        RefreshHeader();
        StartRoutine(TickTime());
    }

    /// <summary>What is just being unlocked ends with the present levels by itself.</summary>
    private bool CanRefresh => _initListDone && !Mgr.DontPlayListEnter && !Mgr.HideItemLight;

    private void OnClaimAllRewards(object? _)
    {
        if (!CanRefresh)
            return;
        // The player may have scrolled on.
        _vList.Refresh((int)Data.MaxLevel + 1);
        RefreshHeader();
    }

    /// <summary>
    /// The request runs at the manager and can outlast the window, so the answer is used only while
    /// the window is alive.
    /// </summary>
    protected internal override void OnRenew() => Mgr.StartRoutine(Mgr.RequestPassInfo(isKnown =>
    {
        if (isKnown && this.IsAlive())
            OnClaimAllRewards(null);
    }, false));

    private void RefreshHeader()
    {
        // Before the last level the bar goes by the next level's NeedExp. At the last one it goes
        // by the current level's, and a completed pass shows that amount as held in full. Missing
        // level data counts as a need of 0.
        bool isLast = Data.CurrentLevel >= Data.MaxLevel;
        long need = (isLast ? Data.CurrentLevelData : Data.NextLevelData)?.NeedExp ?? 0;
        long held = isLast && Data.IsCompleted ? need : Data.CurrentExp;
        ShowMedals(held, need);
        // 150 of 200 medals fill 0.75 of the bar. More than needed stops at 1, and a need of 0
        // gives a full bar instead of a division by zero.
        _expProgress.sliceFillAmount = need == 0 ? 1 : Math.Min(1, (float)held / need);
        _curLevelText.Content = ShownLevel.ToString(CultureInfo.InvariantCulture);
        RefreshActionText();
    }

    /// <summary>
    /// From MaxLevel on, one less is shown: with a MaxLevel of 50, levels 49 and 50 both read 49.
    /// The result does not go below 0.
    /// </summary>
    private static long ShownLevel => Math.Max(0, Data.CurrentLevel >= Data.MaxLevel ? Data.CurrentLevel - 1 : Data.CurrentLevel);

    private void ShowMedals(long held, long need)
    {
        _expProgressTextCur.Content = held.ToString(CultureInfo.InvariantCulture);
        _expProgressTextNeed.Content = need.ToString(CultureInfo.InvariantCulture);
    }

    private void RefreshActionText() => _actionBtnText.Content = Language.GetText(Data.PassUnlock ? "UIPass.ActBtn.BuyBoost" : "UIPass.ActBtn.BuyPass");

    /// <summary>
    /// Writes the time left about once a second. While ActData is null the loop goes on with the
    /// end text; it stops only when ActData is there and not active.
    /// </summary>
    private IEnumerator TickTime()
    {
        do
        {
            _endTime.Content = TimeText(Mgr.ActData?.LeftSecond ?? 0);
            yield return Yielders.GetWaitForSeconds(1);
        }
        while (Mgr.ActData is not { IsActive: false });
    }

    /// <summary>
    /// Gives the two largest units and cuts off the rest: 90061 seconds are 1 day and 1 hour, 3725
    /// are 1 hour and 2 minutes. The cases are tested from the top, so their order matters. Zero
    /// and negative values give the end text.
    /// </summary>
    public static string TimeText(int left) => left switch
    {
        >= Day => StringUtils.FormatLanguage("UIPass.SeasonEndsIn.Days", left / Day, left % Day / Hour),
        >= Hour => StringUtils.FormatLanguage("UIPass.SeasonEndsIn.Hours", left / Hour, left % Hour / Minute),
        >= Minute => StringUtils.FormatLanguage("UIPass.SeasonEndsIn.Minute", left / Minute, left % Minute),
        > 0 => StringUtils.FormatLanguage("UIPass.SeasonEndsIn.Second", left),
        _ => Language.GetText("UIPass.SeasonEndsIn.End"),
    };

    /// <summary>
    /// The order of the checks decides what a click does. An ended event comes first, then a locked
    /// pass leads to the popup that unlocks it, and a completed one gets only a tip. What remains,
    /// an unlocked pass with levels to go, leads to the sale of levels.
    /// </summary>
    private void OnActionBtnClicked()
    {
        Debug.Log("OnActionBtnClicked");
        if (!Mgr.IsEventOnline)
        {
            PassMgr.ShowEventEndTips(CloseWithoutParam);
            return;
        }
        if (!Data.PassUnlock)
        {
            UIManager.Open(WinID.UnlockPassMedalPopup);
            return;
        }
        if (Data.IsCompleted)
        {
            PassMgr.ShowTips(Language.GetText("UIPass.CompleteTips"));
            return;
        }
        ReportHelper.ReportUserAction(new ReportData_UserAction("4", "13", "0", "17"));
        UIManager.Open(WinID.UIPassBuyBoost);
    }
}
