/*
 * Offers new puzzle tasks for a film when one is available, otherwise for diamonds. Both ways put
 * the new list in place, raise RefreshPuzzleTask so that PuzzleTaskPopup redraws, and close the
 * dialog.
 */
namespace Snoutkin.Client;

/// <summary>New tasks, for diamonds or a film.</summary>
public sealed class PuzzleTaskRefreshDialog : UIWin
{
    private static readonly List<string> ReportPlace = ["3", "27", "0"];

    [Child("Panel/Content/Refresh")] private Button _refreshBtn = null!;
    [Child("Panel/Content/Film")] private Button _adBtn = null!;
    [Child("Panel/Content/Diamonds/Text")] private Text _ownText = null!;
    [Child("Panel/Content/Refresh/Price")] private Text _refreshText = null!;
    /// <summary>
    /// Read once per opening, so the price shown is the one that is checked.
    /// </summary>
    private long _cost;

    protected override void OnAwake()
    {
        base.OnAwake();
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.PuzzleTaskFlushNum, data => ShowButton(data?.IsCanPopup() == true), _adBtn.Node);
        _refreshBtn.OnClick += OnRefreshBtnClickHandler;
        _adBtn.OnClick += OnButtonClick;
    }

    protected override void OnOpen(object? openParams)
    {
        ShowOwn(null);
        AddListener(EventNames.DiamondChanged, ShowOwn);
        _cost = PuzzleMgr.Instance.GetRefreshCost();
        _refreshText.Content = _cost.ToString();
        ShowButton(SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.PuzzleTaskFlushNum));
        base.OnOpen(openParams);
    }

    /// <summary>
    /// The argument is ignored; it is there so that the method can serve as a listener.
    /// </summary>
    private void ShowOwn(object? _) => _ownText.Content = StringUtils.FormatNumberWithSplit(Global.UserData.Diamond.Value);

    /// <summary>
    /// Exactly one of the two buttons is visible.
    /// </summary>
    private void ShowButton(bool hasFilm)
    {
        _adBtn.Node.SetActive(hasFilm);
        _refreshBtn.Node.SetActive(!hasFilm);
    }

    private void OnRefreshBtnClickHandler()
    {
        // Owning just the price is enough: at a cost of 20, 20 diamonds pass, while 19 lead to the
        // store and leave the dialog open.
        if (Global.UserData.Diamond.Value < _cost)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, _cost, ReportPlace);
            return;
        }
        // The dialog closes without waiting for the answer; the static callback uses nothing of
        // it.
        GameStateUtils.ActiveLoadingUntil(PuzzleMgr.Instance.RefreshPuzzleTask(static () => EventCenter.Invoke(EventNames.RefreshPuzzleTask)));
        CloseWithoutParam();
    }

    private void OnButtonClick() => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.PuzzleTaskFlushNum, (_, isOk, result) =>
    {
        if (!isOk || result is not AdvertisingRewardRsp rsp)
            return;
        // Must come before the event, whose listener reads the list from puzzleData.
        PuzzleMgr.Instance.puzzleData?.CreateTaskList(rsp.PieceTaskList);
        EventCenter.Invoke(EventNames.RefreshPuzzleTask);
        CloseWithoutParam();
    });
}
