/*
 * Opens a small menu at a tapped piece and carries out the choice. Show keeps the piece with its
 * screen position and locks what is not possible. Using the piece asks the server and then sends
 * UsePuzzlePieceEvent with the same parameters, so that the flight can start where the piece lay;
 * sending just announces the wish.
 */
namespace Snoutkin.Client;

/// <param name="position">Where on the screen the piece lies.</param>
/// <param name="pieceData">The piece.</param>
public sealed record PuzzleOperationMenuParams(Vec2 position, PieceData pieceData);

/// <summary>What can be done with a piece: put it into the picture, or give it to a friend.</summary>
public sealed class PuzzleOperationMenu : Component
{
    [Child("Mask")] private Button _maskBtn = null!;
    [Child("Menu/Use")] private Button _useBtn = null!;
    [Child("Menu/Send")] private Button _sendBtn = null!;
    [Child("Menu")] private Node _menuTrans = null!;
    /// <summary>
    /// Stays set after Hide; the next Show replaces it.
    /// </summary>
    private PuzzleOperationMenuParams? _menuParams;

    protected override void Awake()
    {
        _maskBtn.OnClick += Hide;
        _useBtn.OnClick += OnUseHandle;
        _sendBtn.OnClick += OnSendHandle;
    }

    private void Hide() => Node.SetActive(false);

    public void Show(PuzzleOperationMenuParams menuParams)
    {
        _menuParams = menuParams;
        Node.SetActive(true);
        Utils.SetButtonLocked(_useBtn, menuParams.pieceData.IsUse);
        // CanSendNum decides here and not the plain count, so a piece the player owns can still be
        // locked for sending.
        Utils.SetButtonLocked(_sendBtn, menuParams.pieceData.CanSendNum < 1);
        _menuTrans.LocalPosition = Screens.ScreenToLocal(Node, menuParams.position);
    }

    private void OnUseHandle()
    {
        // Kept in a local because another Show may replace _menuParams before the answer comes,
        // and the event must name the piece that was tapped.
        if (_menuParams is not { } chosen)
            return;
        // A complete picture still waits for its prize and takes no more pieces. The menu stays
        // open in this case, as Hide comes later.
        if (PuzzleMgr.Instance.puzzleData?.isComplete == true)
        {
            TopTip.Show(Language.GetText("Puzzle.Complete.Tips"));
            return;
        }
        Hide();
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPuzzleUse(chosen.pieceData.PropertyType, true, () =>
        {
            // Must come before the event: listeners redraw from IsUse, and the place in the
            // picture reads it again when the piece lands.
            chosen.pieceData.IsUse = true;
            EventCenter.Invoke(EventNames.UsePuzzlePieceEvent, chosen);
        }));
    }

    private void OnSendHandle()
    {
        Hide();
        // The event carries no piece, so a listener does not learn from it which one the menu was
        // opened for.
        EventCenter.Invoke(EventNames.PuzzleDonateEvent);
    }
}
