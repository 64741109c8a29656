/*
 * Draws one place of the picture from its PieceData and sends the taps on it to the server. The
 * place has two buttons: the normal one takes a lying piece out, and the one on the selection
 * frame puts a magic piece in. The frame shows on empty places between PowerfulUseSelectEvent and
 * either the use or the cancel event. Changes are written into the PieceData object, so whoever
 * else holds it sees them too.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A place of the picture. A tap takes its piece out again, or puts a magic piece in.</summary>
public sealed class PuzzleItem : Component
{
    private const float EmptyAlpha = .4f;

    [Child("Piece")] private Image _pieceImg = null!;
    [Child("Selected")] private Image _selectedImg = null!;
    [Child("Selected")] private Button _selectedBtn = null!;
    [Child] private Button _btn = null!;
    private PieceData _data = new();

    protected override void Awake()
    {
        _btn.OnClick += TakeOut;
        _selectedBtn.OnClick += PutMagicIn;
        _selectedImg.Node.SetActive(false);
        this.Hear(EventNames.PowerfulUseSelectEvent, OnSelect);
        this.Hear(EventNames.PowerfulUseEvent, OnSelectEnd);
        this.Hear(EventNames.PowerfulUseCancelEvent, OnSelectEnd);
    }

    private void OnSelect(object? _) => _selectedImg.Node.SetActive(!_data.IsUse);
    private void OnSelectEnd(object? _) => _selectedImg.Node.SetActive(false);

    public void SetData(int skinId, PieceData data)
    {
        _data = data;
        _selectedImg.Node.SetActive(false);
        ShowPiece();
        CoroutineProxy.Start(LoadPiece(skinId, data));
    }

    private IEnumerator LoadPiece(int skinId, PieceData data) => PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skinId, data.pieceId), sprite =>
    {
        // The sprite may come after the place is gone or has been given another piece.
        if (this.IsAlive() && _data == data && sprite != null)
            _pieceImg.Sprite = sprite;
    });

    public void ShowPiece()
    {
        // An empty place has nothing to take out, so its button is locked while its picture shows
        // as a faint sketch.
        Utils.SetButtonLocked(_btn, !_data.IsUse);
        _pieceImg.Alpha = _data.IsUse ? 1 : EmptyAlpha;
        _pieceImg.Look = _data.IsUse ? Look.Normal : Look.Sketch;
    }

    public void UnLightPiece()
    {
        // Changes the local data alone and asks the server nothing.
        _data.IsUse = false;
        ShowPiece();
    }

    public void ResetPiece()
    {
        _data.IsMagicCard = false;
        UnLightPiece();
    }

    private void TakeOut()
    {
        // SetData can replace _data before the answer comes. The piece that was tapped is kept and
        // updated in any case, but the place redraws only if it still shows that piece.
        var data = _data;
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPuzzleUse(data.PropertyType, false, () =>
        {
            data.IsUse = false;
            if (this.IsAlive() && _data == data)
                ShowPiece();
            EventCenter.Invoke(EventNames.UnUsePuzzlePieceEvent, data);
        }));
    }

    private void PutMagicIn()
    {
        var data = _data;
        CoroutineProxy.Start(PuzzleMgr.Instance.RequestPowerfulUse(data.PropertyType, true, () =>
        {
            // Both flags are set before the event, since its listeners read them. The place does
            // not redraw here: PuzzlePopup.Fly calls ShowPiece when the flying piece has landed.
            data.IsMagicCard = data.IsUse = true;
            EventCenter.Invoke(EventNames.PowerfulUseEvent, data);
        }));
    }
}
