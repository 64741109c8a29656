/*
 * Fills the puzzle window from PuzzleMgr.puzzleData and sends the player's taps on to tasks,
 * ranks, trade, messages and films. OnAwake gathers the slots and pieces and wires the buttons;
 * OnOpen then adds the event listeners and calls InitView, which redraws the whole window or
 * closes it when the data is not complete. OnRenew requests the detail again and comes back to
 * InitView. _info is the list shared by the drawing steps, so InitView sets it before any of them
 * runs.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The picture, the player's pieces, and the box that waits for the last one.</summary>
public sealed partial class PuzzlePopup : UIWin
{
    [Child("Panel/Content/Tasks")] private Button _taskBtn = null!;
    [Child("Panel/Content/Rank")] private Button _rankBtn = null!;
    [Child("Panel/Content/Trade")] private Button _exchangeBtn = null!;
    [Child("Panel/Content/Messages")] private Button _msgBtn = null!;
    [Child("Panel/Content/Box")] private Button _rewardBoxBtn = null!;
    /// <summary>
    /// Same path as _rewardBoxBtn: both are components of the one Box node.
    /// </summary>
    [Child("Panel/Content/Box")] private HitArea _rewardBoxArea = null!;
    [Child("Panel/Content/UseAll")] private Button _useAllBtn = null!;
    [Child("Panel/Content/Film")] private Button _adBtn = null!;
    [Child("Panel/Content/Board/Mask")] private Button _maskBtn = null!;
    [Child("Panel/Content/Board/Slots")] private Node _slots = null!;
    [Child("Panel/Content/Pieces")] private Node _pieces = null!;
    [Child("Panel/Content/Pieces/MagicPiece")] private PuzzlePowerfulPieceItem _powerfulPiece = null!;
    [Child("Panel/Content/Messages/RedMark")] private Node _msgRedDot = null!;
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/Finished")] private Text _exchangeNumText = null!;
    [Child("Menu")] private PuzzleOperationMenu _menuView = null!;

    private List<PuzzleItem> _puzzles = [];
    private List<PuzzlePieceItem> _pieceItems = [];
    private List<PieceData> _info = [];
    private ActivityData? _actData;
    private Routine? _countdown;
    /// <summary>
    /// Goes up with each friend list that is asked for and is set back to 1 by OnOpen, so the first
    /// request after opening passes 2, the next 3.
    /// </summary>
    private int _friendsAsked;

    private static PuzzleMgr Manager => PuzzleMgr.Instance;
    private static PuzzleData? Puzzle => Manager.puzzleData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _puzzles = _slots.GetAllInChildren<PuzzleItem>();
        _pieceItems = _pieces.GetAllInChildren<PuzzlePieceItem>();
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.PuzzleExchangeRewardNum, OnSceneSubsidyChanged, _adBtn.Node);
        _taskBtn.OnClick += static () => UIManager.Open(WinID.PuzzleTaskPopup);
        _rankBtn.OnClick += static () => UIManager.Open(WinID.PuzzleLeaderboard);
        _exchangeBtn.OnClick += OnExchangeHandle;
        _msgBtn.OnClick += OnMessageHandle;
        _rewardBoxBtn.OnClick += OnRewardBoxClickHandle;
        _maskBtn.OnClick += OnMaskClickHandle;
        _useAllBtn.OnClick += OnUseAllClickHandle;
        _adBtn.OnClick += OnButtonClick;
        _boxRewardAnim.Node.SetActive(false);
        GuideMgr.Instance.SetTarget(GuideTargetID.PuzzleTaskBtn, _taskBtn.Node, GuideTargetType.UI);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _friendsAsked = 1;
        AddListener(EventNames.ShowPuzzlePieceMenuEvent, OnShowMenu);
        AddListener(EventNames.UsePuzzlePieceEvent, OnUsePiece);
        AddListener(EventNames.PowerfulUseSelectEvent, _ => SetSelecting(true));
        AddListener(EventNames.PowerfulUseEvent, OnUseMagic);
        AddListener(EventNames.GameTradeEvent, OnTradeEvent);
        // Acts like a tap on the trade button, so it raises _friendsAsked too.
        AddListener(EventNames.PuzzleDonateEvent, _ => OnExchangeHandle());
        // PuzzleTaskItem raises this before it jumps, so the window is gone when the player
        // arrives at the task.
        AddListener(EventNames.GoFinishTaskEvent, _ => CloseWithoutParam());
        InitView();
    }

    /// <summary>
    /// The routine runs on Manager and can outlast this window, so the answer is used only if the
    /// window still lives and is open.
    /// </summary>
    protected internal override void OnRenew() => Manager.StartRoutine(Manager.RequestPuzzleDetail(() =>
    {
        if (this.IsAlive() && IsOpened)
            InitView();
    }));

    private void InitView()
    {
        // Null data or any other number of pieces closes the window before a view is touched; the
        // index loops below rely on a full list.
        if (Puzzle is not { pieceInfo.Count: PuzzleData.PieceCount } puzzle)
        {
            CloseWithoutParam();
            return;
        }
        _actData = Manager.Record;
        // InitView runs again on renewal, and without the stop two countdowns would write to the
        // same text.
        StopRoutine(_countdown);
        _countdown = _actData is { } record ? this.CountDown(_timeText, () => record.LeftSecond) : null;
        _info = puzzle.pieceInfo;
        _menuView.Node.SetActive(false);
        SetSelecting(false);
        // Must follow the assignment of _info, which CheckEnoughPiece reads.
        Utils.SetButtonLocked(_useAllBtn, !CheckEnoughPiece());
        InitPuzzleView();
        InitPieceView();
        InitPreviewReward();
        _powerfulPiece.SetData();
        _titleText.Content = Language.GetText("Puzzle.Title." + puzzle.picId);
        ShowFinishCount(puzzle.advFinishNum, puzzle.finishLeftNum);
        ShowBox(puzzle.isComplete);
        _msgRedDot.SetActive(Manager.HadMessage);
        // Comes last, so that the guide finds the views filled; the early return above never
        // raises it.
        GuideMgr.Instance.InvokeEvent(GuideEvent.PuzzleOpen);
    }

    private void InitPuzzleView()
    {
        // Slot i shows piece i, so the order of the slots in the scene has to match that of
        // pieceInfo; InitPieceView pairs its items in the same way.
        for (int i = 0; i < _puzzles.Count; i++)
            _puzzles[i].SetData(PuzzleAssetsMgr.Instance.skinId, _info[i]);
    }

    private void InitPieceView()
    {
        for (int i = 0; i < _pieceItems.Count; i++)
            _pieceItems[i].SetData(_info[i]);
    }

    /// <summary>
    /// A single piece with Num 0 is enough to lock the use-all button.
    /// </summary>
    private bool CheckEnoughPiece() => _info.TrueForAll(static piece => piece.Num >= 1);

    /// <summary>Films add to what may be finished.</summary>
    private void ShowFinishCount(long added, long left)
    {
        // Shows finished out of allowed: a limit of 3, 1 added by film and 1 left give "3/4".
        long most = Manager.GetFinishPuzzleLimit() + added;
        _exchangeNumText.Content = StringUtils.FormatLanguage("Puzzle.ExchangeNum.Tips", $"{most - left}/{most}");
    }

    private void OnExchangeHandle() =>
        TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.Puzzle, null, 0, ++_friendsAsked, "Puzzle.Trade.Friends.NoData"));

    private void OnMessageHandle()
    {
        // The flag is cleared along with the dot, or the next InitView would light the dot again.
        Manager.HadMessage = false;
        _msgRedDot.SetActive(false);
        TradeSystemMgr.OpenMsgListPanel(TradeSource.Puzzle);
    }

    private void OnTradeEvent(object? message)
    {
        if (JsonUtils.GetString(message as JToken, "modName") == ActivityName.Puzzle)
            _msgRedDot.SetActive(true);
    }

    /// <summary>
    /// Null data counts as no film and hides the button.
    /// </summary>
    private void OnSceneSubsidyChanged(SceneSubsidyData? data) => _adBtn.Node.SetActive(data?.IsCanPopup() == true);

    private void OnButtonClick() => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.PuzzleExchangeRewardNum, (_, isOk, result) =>
    {
        // The film's answer may come after the window is gone, hence the check before the label is
        // written.
        if (isOk && result is AdvertisingRewardRsp rsp && this.IsAlive())
            ShowFinishCount(rsp.PieceAdvFinishNum, rsp.PieceFinishLeftTime);
    });
}
