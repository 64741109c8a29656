using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

// What the server is asked about the puzzle. Steps that change one piece stay silent without an answer: the player taps again.
public sealed partial class PuzzleMgr
{
    /// <param name="apply">Takes an answer of success.</param>
    /// <param name="isSilent">Nothing is said when no answer comes.</param>
    private static IEnumerator Ask<T>(CMD command, IMessage request, Func<T, RspHead?> headOf, Action<T> apply, bool isSilent = false) where T : class
    {
        T? rsp = null;
        yield return GameSocket.SendProto((int)command, request, (_, message) => rsp = message as T);
        var head = rsp == null ? null : headOf(rsp);
        if (rsp != null && head is null or { Code: 0 })
            apply(rsp!);
        else if (rsp != null || !isSilent)
            NetworkUtils.ReportFailure(head);
    }

    /// <summary>One at a time.</summary>
    public IEnumerator RequestPuzzleDetail(Action? callback)
    {
        yield return Wait.While(() => isRequestDetail);
        isRequestDetail = true;
        // The step belongs to the manager: a window that closes meanwhile must not leave the mark behind.
        yield return StartRoutine(AskDetail(callback));
    }

    private IEnumerator AskDetail(Action? callback)
    {
        try
        {
            yield return Ask<GamePieceDetailRsp>(CMD.GamePieceDetailReq, new GamePieceDetailReq(), static rsp => rsp.Head, rsp =>
            {
                if (rsp.PieceInfo != null)
                    isGuide = rsp.PieceInfo.Guide;
                Take(rsp.PieceInfo);
                callback?.Invoke();
            });
        }
        finally
        {
            isRequestDetail = false;
        }
    }

    public IEnumerator RequestPuzzleSelect(long difficulty, Action? callback) =>
        Ask<GamePieceHardSelectRsp>(CMD.GamePieceHardSelectReq, new GamePieceHardSelectReq { HardType = difficulty }, static rsp => rsp.Head, rsp =>
        {
            Take(rsp.PieceInfo);
            callback?.Invoke();
        }, isSilent: true);

    /// <summary>Puts a piece into the picture or takes it out.</summary>
    public IEnumerator RequestPuzzleUse(PropertyType piece, bool light, Action? callback) =>
        Ask<GamePieceLightRsp>(CMD.GamePieceLightReq, new GamePieceLightReq { PiecePropId = piece, Light = light }, static rsp => rsp.Head, rsp =>
        {
            if (PieceOf(GetPieceId((int)piece)) is { } data && rsp.Piece != null)
                (data.Num, data.IsMagicCard) = (rsp.Piece.Num, rsp.Piece.MagicTrade);
            callback?.Invoke();
        }, isSilent: true);

    public IEnumerator RequestPuzzleUseAll(Action<bool>? callback)
    {
        bool isDone = false;
        yield return Ask<GamePieceLightAllRsp>(CMD.GamePieceLightAllReq, new GamePieceLightAllReq(), static rsp => rsp.Head, _ => isDone = true, isSilent: true);
        callback?.Invoke(isDone);
    }

    /// <summary>Makes a magic piece into the one that is missing.</summary>
    public IEnumerator RequestPowerfulUse(PropertyType piece, bool trade, Action? callback) =>
        Ask<GamePieceMagicTradeRsp>(CMD.GamePieceMagicReq, new GamePieceMagicTradeReq { PiecePropId = piece, Trade = trade }, static rsp => rsp.Head, rsp =>
        {
            if (PieceOf(GetPieceId((int)piece)) is { } data && rsp.Piece != null)
                (data.Num, data.IsMagicCard) = (rsp.Piece.Num, true);
            if (puzzleData != null)
                puzzleData.magicNum = rsp.MagicNum;
            callback?.Invoke();
        }, isSilent: true);

    public IEnumerator RequestPuzzleCompleteReward(bool upgrade, Action? callback) =>
        Ask<GamePieceFinishRsp>(CMD.GamePieceFinishReq, new GamePieceFinishReq { Upgrade = upgrade }, static rsp => rsp.Head, rsp =>
        {
            Take(rsp.PieceInfo);
            TakeTotal(rsp.Diamond);
            new RewardDisplayInfo(rsp.Rewards).Display();
            callback?.Invoke();
        });

    public IEnumerator RefreshPuzzleTask(Action? callback) =>
        Ask<GamePieceFlushTaskRsp>(CMD.GamePieceFlushTaskReq, new GamePieceFlushTaskReq(), static rsp => rsp.Head, rsp =>
        {
            puzzleData?.CreateTaskList(rsp.TaskList);
            TakeTotal(rsp.Diamond);
            callback?.Invoke();
        });

    private static void TakeTotal(Reward? paid)
    {
        if (paid != null)
            Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(paid.PropID)).Value = paid.Total;
    }

    /// <summary>The pieces are counted when the player has seen them.</summary>
    public IEnumerator RequestPuzzleTaskReward(long taskId, Action? callback) =>
        Ask<GamePieceTaskRewardRsp>(CMD.GamePieceTaskRewardReq, new GamePieceTaskRewardReq { TaskId = taskId }, static rsp => rsp.Head, rsp =>
        {
            var display = new RewardDisplayInfo(rsp.Rewards);
            display.SetCompleteCallback(() => CountPieces(rsp.Rewards)).Display();
            callback?.Invoke();
        });

    private void CountPieces(IEnumerable<Reward> rewards)
    {
        foreach (var reward in rewards)
            if (PieceOf(GetPieceId((int)reward.PropID)) is { } piece)
                piece.Num = reward.Total;
        EventCenter.Invoke(EventNames.UpdatePuzzlePieceNum);
    }
}
