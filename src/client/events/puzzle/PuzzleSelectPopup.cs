/*
 * Shows the pictures as cards and asks the server for the one the player confirms. The cards and
 * the popup talk through PuzzleSelectedEvent: a tapped card sends its data, the cards mark or
 * unmark themselves, and the popup remembers the choice. Confirming closes the popup first and
 * then runs the request, which leads on to the puzzle or back to a new choice.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A picture to choose.</summary>
public sealed class PuzzleSelectItem : Component
{
    [Child] public Button btn = null!;
    [Child] private Image _selectedImg = null!;
    [Child("Name")] private Text _levelTxt = null!;
    [Child("Chosen")] private Text _selectedText = null!;
    [Child("Picture")] private Node _picture = null!;
    [Child("RewardRow")] private RewardTipsView _rewards = null!;
    [FromTemplate] private Sprite? _restSprite = null;
    [FromTemplate] private Sprite? _chosenSprite = null;
    private PuzzleSelectData _data = new();

    protected override void Awake()
    {
        // The lambda reads _data at the moment of the tap, so it follows a later SetData although
        // it is attached just once.
        btn.OnClick += () => EventCenter.Invoke(EventNames.PuzzleSelectedEvent, _data);
        this.Hear(EventNames.PuzzleSelectedEvent, OnSelectedHandle);
    }
    public void SetData(PuzzleSelectData data)
    {
        _data = data;
        _levelTxt.Content = _selectedText.Content = Language.GetText("Puzzle.SelectPopup.Difficulty" + data.difficulty);
        // A reused card may still be marked from an earlier opening. InitView sends the remembered
        // choice again once the cards are filled.
        Mark(false);
        var rewards = PuzzleMgr.Instance.GetFinishReward(data.difficulty, 0);
        rewards.ForEach(static reward => reward.ConversionCoefficient());
        _rewards.SetData(rewards);
        InitPuzzle();
    }

    private void InitPuzzle()
    {
        // Pieces are numbered from 1 in the order in which the images come out of _picture, so the
        // order of these child nodes has to match the piece files.
        int skin = (int)_data.skinId, piece = 0;
        foreach (var image in _picture.GetAllInChildren<Image>())
            CoroutineProxy.Start(PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skin, ++piece), sprite =>
            {
                // Sprites arrive later. By then the card may be gone, the load may have failed, or
                // SetData may have given the card another picture, whose pieces must not be
                // overwritten by late ones.
                if (this.IsAlive() && sprite != null && _data.skinId == skin)
                    image.Sprite = sprite;
            }));
    }

    /// <summary>
    /// Cards compare by difficulty, so two pictures of the same difficulty would both be marked. An
    /// argument of another type unmarks the card.
    /// </summary>
    private void OnSelectedHandle(object? arg) => Mark((arg as PuzzleSelectData)?.difficulty == _data.difficulty);

    private void Mark(bool isChosen)
    {
        _selectedImg.Sprite = isChosen ? _chosenSprite : _restSprite;
        _selectedText.Node.SetActive(isChosen);
        _levelTxt.Node.SetActive(!isChosen);
    }
}

/// <summary>Which picture shall it be? The harder one pays more.</summary>
public sealed class PuzzleSelectPopup : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Cards")] private Node _selectBoard = null!;
    private List<PuzzleSelectItem> _selectItems = [];
    private PuzzleSelectData? _selectData;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The cards are part of the layout and are not created per picture; the guide target below
        // needs at least one of them.
        _selectItems = _selectBoard.GetAllInChildren<PuzzleSelectItem>();
        _confirmBtn.OnClick += OnConfirmHandle;
        var guide = GuideMgr.Instance;
        guide.SetTarget(GuideTargetID.PuzzleSelectBoard, _selectBoard, GuideTargetType.UI);
        guide.SetTarget(GuideTargetID.PuzzleSelectItem1, _selectItems[0].btn.Node, GuideTargetType.UI);
        guide.SetTarget(GuideTargetID.PuzzleSelectConfirm, _confirmBtn.Node, GuideTargetType.UI);
        // The guide starts after its three targets are set, since it points at them, and is
        // skipped for a player who knows the puzzle already.
        if (!PuzzleMgr.Instance.isGuide)
            guide.ActiveGuide(GuideID.Puzzle);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Has to be in place before InitView, which may send the event itself.
        AddListener(EventNames.PuzzleSelectedEvent, arg => _selectData = arg as PuzzleSelectData);
        InitView();
    }

    private void InitView()
    {
        var pictures = PuzzleMgr.Instance.selectList;
        for (int i = 0; i < _selectItems.Count; i++)
        {
            // Cards without a picture are hidden: with three cards and two pictures the third one
            // goes. Pictures beyond the number of cards are not shown.
            _selectItems[i].Node.SetActive(i < pictures.Count);
            if (i < pictures.Count)
                _selectItems[i].SetData(pictures[i]);
        }
        // SetData has just unmarked the cards, so a choice that is still remembered is announced
        // again to bring its mark back.
        if (_selectData != null)
            EventCenter.Invoke(EventNames.PuzzleSelectedEvent, _selectData);
    }

    private void OnConfirmHandle()
    {
        if (_selectData is not { } chosen)
        {
            TopTip.Show(Language.GetText("Puzzle.SelectPopup.Tips1"));
            return;
        }
        // The choice travels on as an argument, and SelectedHandle is static, so nothing after
        // this line depends on the closed popup.
        CloseWithoutParam();
        CoroutineProxy.Start(SelectedHandle(chosen));
    }

    private static IEnumerator SelectedHandle(PuzzleSelectData chosen)
    {
        yield return GameStateUtils.ActiveLoadingUntil(PuzzleMgr.Instance.RequestPuzzleSelect(chosen.difficulty, null));
        // The manager's data decides whether the choice went through: the picture must be chosen
        // and have pieces, otherwise the puzzle popup would open on an empty board.
        if (PuzzleMgr.Instance.puzzleData is { selectHard: true, pieceInfo.Count: > 0 })
            yield return UIManager.Instance.OpenWin(WinID.PuzzlePopup);
        else
            // The player, or the guide that waits for the board, chooses again. Why, the request has told.
            yield return UIManager.Instance.OpenWin(WinID.PuzzleSelectPopup);
    }
}
