/*
 * Sends the puzzle's requests and writes the answers into puzzleData, its pieces and the player's
 * balance. Most methods follow one path: send, take over the state from the answer, then call
 * back, so the callback already sees the new values. Detail requests share _detail, and each piece
 * has its own Move, which keep requests for the same thing from overlapping. Piece numbers and
 * balances arrive as totals and replace the old value instead of being added to it.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the server is asked about the puzzle. Steps that change one piece stay silent without an answer: the player taps again.
public sealed partial class PuzzleMgr
{
    /// <summary>One at a time.</summary>
    public IEnumerator RequestPuzzleDetail(Action? callback) => _detail.Take(() => GameSocket.Take<GamePieceDetailRsp>(CMD.GamePieceDetailReq, new GamePieceDetailReq(), rsp =>
    {
        // An answer without PieceInfo leaves the guide flag as it was.
        if (rsp.PieceInfo != null)
            isGuide = rsp.PieceInfo.Guide;
        Take(rsp.PieceInfo);
        // A new day brings new tasks, also into an open window.
        EventCenter.Invoke(EventNames.RefreshPuzzleTask);
        callback?.Invoke();
    }));

    /// <summary>The picture and its tasks stay as they are.</summary>
    private IEnumerator RequestPieceCounts() => _detail.Take(() => GameSocket.Take<GamePieceDetailRsp>(CMD.GamePieceDetailReq, new GamePieceDetailReq(),
        rsp => CountPieces((rsp.PieceInfo?.ItemList ?? []).Select(static item => (item.PropID, item.Num))), isTold: false));

    public IEnumerator RequestPuzzleSelect(long difficulty, Action? callback) =>
        GameSocket.Take<GamePieceHardSelectRsp>(CMD.GamePieceHardSelectReq, new GamePieceHardSelectReq { HardType = difficulty }, rsp =>
        {
            Take(rsp.PieceInfo);
            callback?.Invoke();
        });

    /// <summary>Puts a piece into the picture or takes it out, once: a second wish meanwhile finds it done.</summary>
    public IEnumerator RequestPuzzleUse(PropertyType piece, bool light, Action? callback)
    {
        // A type that belongs to no piece of the picture ends here, without a request or a
        // callback.
        if (PieceOf(GetPieceId((int)piece)) is not { } data)
            yield break;
        // When the piece already is as wished, null stands in for the request: nothing is sent and
        // the callback is not called.
        yield return data.Move.Take(() => data.IsUse == light ? null
            : GameSocket.Take<GamePieceLightRsp>(CMD.GamePieceLightReq, new GamePieceLightReq { PiecePropId = piece, Light = light }, rsp =>
            {
                if (rsp.Piece != null)
                    (data.Num, data.IsMagicCard) = (rsp.Piece.Num, rsp.Piece.MagicTrade);
                callback?.Invoke();
            }));
    }

    /// <summary>
    /// Unlike the other steps, this one also calls back without an answer, with false, so the
    /// caller can tell failure from success.
    /// </summary>
    public IEnumerator RequestPuzzleUseAll(Action<bool>? callback) =>
        GameSocket.Ask<GamePieceLightAllRsp>(CMD.GamePieceLightAllReq, new GamePieceLightAllReq(), rsp => callback?.Invoke(rsp != null));

    /// <summary>Makes a magic piece into the one that is missing.</summary>
    public IEnumerator RequestPowerfulUse(PropertyType piece, bool trade, Action? callback) =>
        GameSocket.Take<GamePieceMagicTradeRsp>(CMD.GamePieceMagicReq, new GamePieceMagicTradeReq { PiecePropId = piece, Trade = trade }, rsp =>
        {
            if (PieceOf(GetPieceId((int)piece)) is { } data && rsp.Piece != null)
                (data.Num, data.IsMagicCard) = (rsp.Piece.Num, true);
            // The number of magic pieces is taken over even if the answer names no piece.
            if (puzzleData != null)
                puzzleData.magicNum = rsp.MagicNum;
            callback?.Invoke();
        });

    public IEnumerator RequestPuzzleCompleteReward(bool upgrade, Action? callback) =>
        GameSocket.Take<GamePieceFinishRsp>(CMD.GamePieceFinishReq, new GamePieceFinishReq { Upgrade = upgrade }, rsp =>
        {
            // The new state has to be in place before finishLeftNum is read below: at 0 the event
            // is marked as done, at 1 it stays open.
            Take(rsp.PieceInfo);
            TakeTotal(rsp.Diamond);
            new RewardDisplayInfo(rsp.Rewards).Display();
            if (puzzleData is { finishLeftNum: < 1 })
                Record?.SetDoneStatus(true);
            callback?.Invoke();
        });

    public IEnumerator RefreshPuzzleTask(Action? callback) =>
        GameSocket.Take<GamePieceFlushTaskRsp>(CMD.GamePieceFlushTaskReq, new GamePieceFlushTaskReq(), rsp =>
        {
            // Only the task list is rebuilt; the pieces and the picture stay as they are.
            puzzleData?.CreateTaskList(rsp.TaskList);
            TakeTotal(rsp.Diamond);
            callback?.Invoke();
        });

    private static void TakeTotal(Reward? paid)
    {
        // With a balance of 100 and a price of 20, Total is 80 and is set as it stands, so a
        // repeated answer does not charge twice. Null leaves the balance alone.
        if (paid != null)
            Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(paid.PropID)).Value = paid.Total;
    }

    /// <summary>The pieces are counted when the player has seen them.</summary>
    public IEnumerator RequestPuzzleTaskReward(long taskId, Action? callback) =>
        GameSocket.Take<GamePieceTaskRewardRsp>(CMD.GamePieceTaskRewardReq, new GamePieceTaskRewardReq { TaskId = taskId }, rsp =>
        {
            var display = new RewardDisplayInfo(rsp.Rewards);
            // The counting hangs on the end of the display, while the caller's callback below does
            // not wait for it.
            display.SetCompleteCallback(() => CountPieces(rsp.Rewards.Select(static reward => (reward.PropID, reward.Total)))).Display();
            callback?.Invoke();
        });

    private void CountPieces(IEnumerable<(PropertyType Piece, long Total)> counts)
    {
        // Rewards that are not pieces are skipped, so a mixed list can be passed in. The event
        // goes out once after the loop, even if no piece matched.
        foreach (var (type, total) in counts)
            if (PieceOf(GetPieceId((int)type)) is { } piece)
                piece.Num = total;
        EventCenter.Invoke(EventNames.UpdatePuzzlePieceNum);
    }
}
