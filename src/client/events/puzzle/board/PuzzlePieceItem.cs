/*
 * Shows one kind of piece in the tray with its number, count, rarity and magic mark. A tap sends
 * the piece and its screen position to the menu. When a piece goes in or out of the picture the
 * whole item is redrawn, while a change in the counts fetches the piece again from the manager and
 * redraws the count.
 */
namespace Snoutkin.Client;

/// <summary>How many of one piece the player has. A tap asks what to do with it.</summary>
public sealed class PuzzlePieceItem : Component
{
    [Child("Number")] private Text _numberText = null!;
    [Child("Count/Text")] private Text _numText = null!;
    [Child("Piece")] private Image _pieceImg = null!;
    [Child("Rare")] private Node _cornerGo = null!;
    [Child("Magic")] private Node _powerfulIcon = null!;
    [Child] private Button _btn = null!;
    private PieceData _data = new();

    private (string Name, Action<object?> Handler)[] _listeners = [];

    protected override void Awake()
    {
        // Position and data are read at the tap, so a scrolled or refilled item sends its present
        // state.
        _btn.OnClick += () => EventCenter.Invoke(EventNames.ShowPuzzlePieceMenuEvent, new PuzzleOperationMenuParams(Screens.WorldToScreen(Node.Position), _data));
        // The two move events carry different arguments, menu parameters for a piece put in and
        // the bare piece for one taken out; the lambdas bring both down to a PieceData.
        _listeners =
        [
            (EventNames.UsePuzzlePieceEvent, arg => OnPieceMoved((arg as PuzzleOperationMenuParams)?.pieceData)),
            (EventNames.UnUsePuzzlePieceEvent, arg => OnPieceMoved(arg as PieceData)),
            (EventNames.GameTradeEvent, OnNumChanged),
            (EventNames.UpdatePuzzlePieceNum, OnNumChanged),
        ];
        foreach (var (name, handler) in _listeners)
            this.Hear(name, handler);
    }

    private void OnPieceMoved(PieceData? piece)
    {
        // The event reaches the items of other pieces too. An argument of the wrong type becomes
        // null, matches no number and is ignored.
        if (piece?.pieceId == _data.pieceId)
            SetData(piece);
    }

    private void OnNumChanged(object? _)
    {
        // Looks the piece up by its number instead of trusting the object in hand, which may no
        // longer be the one in the manager's list. Without puzzle data the old count stays.
        if (PuzzleMgr.Instance.puzzleData?.pieceInfo.Find(piece => piece.pieceId == _data.pieceId) is not { } piece)
            return;
        _data = piece;
        ShowNum();
    }

    public void SetData(PieceData data)
    {
        _data = data;
        InitView();
    }

    private void InitView()
    {
        _numberText.Content = _data.pieceId.ToString();
        _cornerGo.SetActive(_data.IsRare);
        // Marks a magic piece that can still be placed: one is owned and it does not lie in the
        // picture yet.
        _powerfulIcon.SetActive(_data is { IsMagicCard: true, IsUse: false, Num: >= 1 });
        ShowNum();
        // Taken now for comparison later: the download and the sprite both answer with a delay,
        // and by then the item may show another piece or the player may have another picture.
        int piece = _data.pieceId, skin = PuzzleAssetsMgr.Instance.skinId;
        PuzzleAssetsMgr.Instance.CheckAndDownloadSkin(skin, isHere =>
        {
            if (isHere && this.IsAlive())
                CoroutineProxy.Start(PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skin, piece), sprite =>
                {
                    if (this.IsAlive() && sprite != null && _data.pieceId == piece && PuzzleAssetsMgr.Instance.skinId == skin)
                        _pieceImg.Sprite = sprite;
                }));
        });
    }

    private void ShowNum()
    {
        _numText.Content = "×" + _data.Num;
        // With none left there is nothing to use or send, so the item cannot be tapped and its
        // picture turns into a sketch.
        _btn.Enabled = _data.Num > 0;
        _pieceImg.Look = _data.Num > 0 ? Look.Normal : Look.Sketch;
    }
}
