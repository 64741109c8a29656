/*
 * Plays out what happens on the board when pieces are placed. Single and magic pieces go through
 * Fly, while using all of them redraws the board at once; both ways end in OnUseCompleteHandle.
 * That method notices the last piece and starts Celebrate, which empties the board and leaves the
 * box shining. From then on isComplete makes a tap on the box open the prize instead of the
 * preview.
 */
namespace Snoutkin.Client;

// Pieces go into the picture, by hand, by magic or all at once; the last one brings the box to life.
public sealed partial class PuzzlePopup
{
    /// <summary>
    /// The pause between the last piece and the celebration, in which the whole picture can be seen
    /// before the places are emptied.
    /// </summary>
    private const float LastLook = .5f;

    [Child("Panel/Content/Box/Figure")] private ClipPlayer _boxAnim = null!;
    [Child("Panel/Content/Box/Shine")] private ClipPlayer _boxRewardAnim = null!;
    [Child("Panel/Content/Board/Complete")] private Node _completeEffectGo = null!;
    [Child("Panel/Content/Board/Complete")] private ClipPlayer _completeAnim = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardTips = null!;
    [Child("Panel/Content/Rewards/RewardRow")] private RewardTipsView _previewRewards = null!;

    private void OnShowMenu(object? arg)
    {
        if (arg is PuzzleOperationMenuParams menuParams)
            _menuView.Show(menuParams);
    }

    private void OnUsePiece(object? arg)
    {
        if (arg is PuzzleOperationMenuParams menuParams)
            Fly(menuParams.pieceData, menuParams.position);
    }

    private void Fly(PieceData piece, Vec2 from)
    {
        // Pieces count from 1 and places from 0, so piece 1 flies to _puzzles[0]. _puzzles has to
        // be in piece order, and a number outside it throws.
        var slot = _puzzles[piece.pieceId - 1];
        CoroutineProxy.Start(PuzzleAnimationMgr.Instance.UseEffect(piece.pieceId - 1, from, slot.Node.Position, Node, () =>
        {
            // The popup can be closed while the piece still flies.
            if (!this.IsAlive())
                return;
            // The data already says the piece is used; the place shows it now, so that it does not
            // appear before the piece arrives.
            slot.ShowPiece();
            OnUseCompleteHandle();
        }));
    }

    /// <summary>While a magic piece looks for its place only the empty ones can be tapped.</summary>
    private void SetSelecting(bool isSelecting)
    {
        _maskBtn.Node.SetActive(isSelecting);
        // The box must not catch taps meant for the places, so it is switched opposite to the
        // mask.
        _rewardBoxArea.RaycastTarget = !isSelecting;
    }

    private void OnMaskClickHandle()
    {
        SetSelecting(false);
        // Tells the places to hide their selection frames, which the popup does not touch itself.
        EventCenter.Invoke(EventNames.PowerfulUseCancelEvent);
    }

    private void OnUseMagic(object? arg)
    {
        // Selecting ends even if the argument is no piece, so the mask cannot stay behind.
        SetSelecting(false);
        if (arg is PieceData piece)
            Fly(piece, Screens.WorldToScreen(_powerfulPiece.Node.Position));
    }

    private void OnUseAllClickHandle()
    {
        if (!CheckEnoughPiece())
            return;
        if (Puzzle?.isComplete == true)
        {
            TopTip.Show(Language.GetText("Puzzle.Complete.Tips"));
            return;
        }
        CoroutineProxy.Start(Manager.RequestPuzzleUseAll(OnAllUsed));
    }

    private void OnAllUsed(bool isOk)
    {
        if (!this.IsAlive() || !isOk)
            return;
        // The answer brings just success or failure, so the result is worked out here: a piece
        // with 3 copies is marked as used and left with 2, and a piece with none keeps its state.
        foreach (var piece in _info.Where(static piece => piece.Num > 0))
        {
            piece.IsUse = true;
            piece.Num--;
        }
        AudioPlayer.Play(AudioNames.PuzzlePlace);
        InitPuzzleView();
        InitPieceView();
        OnUseCompleteHandle();
    }

    private void OnUseCompleteHandle()
    {
        // Goes on only if there is a puzzle, it is not yet marked complete and all its pieces lie
        // in place.
        if (Puzzle is not { isComplete: false } puzzle || !Manager.CheckPuzzleComplete())
            return;
        // Set before the delay, so that several pieces landing close together start one
        // celebration.
        puzzle.isComplete = true;
        Utils.DelayCall(Celebrate, LastLook);
    }

    private void Celebrate()
    {
        if (!this.IsAlive())
            return;
        // This clears IsUse on the pieces, so CheckPuzzleComplete no longer tells that the picture
        // was finished; isComplete alone remembers it.
        foreach (var slot in _puzzles)
            slot.ResetPiece();
        AudioPlayer.Play(AudioNames.OpenNextComplete);
        // The effect's node and its clip player share one path, so the node is switched on before
        // the clip plays.
        _completeEffectGo.SetActive(true);
        // The clips run in a chain: "complete", then "box_jump", then the loop in ShowBox. Each
        // handler is set before its clip starts.
        _completeAnim.OnComplete = _ =>
        {
            _completeAnim.OnComplete = null;
            _completeEffectGo.SetActive(false);
            _boxAnim.OnComplete = _ => ShowBox(true);
            _boxAnim.Play("box_jump");
        };
        _completeAnim.Play("complete");
    }

    private void ShowBox(bool isFull)
    {
        // The clip below loops, and a handler left over from "box_jump" must not be called by it.
        _boxAnim.OnComplete = null;
        _boxAnim.Play(isFull ? "box_price" : "box", loop: true);
        _boxRewardAnim.Node.SetActive(isFull);
        if (isFull)
            _boxRewardAnim.Play("box_price2", loop: true);
    }

    private void OnRewardBoxClickHandle()
    {
        if (Puzzle?.isComplete == true)
        {
            UIManager.Open(WinID.PuzzleRewardUpgradePopup, onClose: message =>
            {
                // Null means that the popup was closed without taking a prize, so the board stays
                // and the box can be tapped again.
                if (message != null)
                    CloseWithoutParam();
            });
            return;
        }
        var mask = Node.GetOrAdd<TipMask>();
        // The mask waits for the next tap, which hides the preview and the mask together.
        mask.SetStatus(true);
        mask.SetOnClickCallback(() =>
        {
            mask.SetStatus(false);
            _rewardTips.SetActive(false);
        });
        _rewardTips.SetActive(true);
    }

    private void InitPreviewReward()
    {
        // The preview shows the plain prize, upgrade 0; the better one appears in
        // PuzzleRewardUpgradePopup.
        var rewards = Manager.GetFinishReward(Puzzle?.difficulty ?? 0, 0);
        rewards.ForEach(static reward => reward.ConversionCoefficient());
        _previewRewards.SetData(rewards);
    }
}
