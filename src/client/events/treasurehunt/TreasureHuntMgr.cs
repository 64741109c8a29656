using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks the server about the treasure hunt. All that it answers counts, whether the board is still open or not.</summary>
public sealed class TreasureHuntMgr : MonoSingleton<TreasureHuntMgr>
{
    private const int NoCell = -1;

    public TreasureHuntData Data { get; } = new();

    /// <summary>Where the guided spin has landed, counted from 1.</summary>
    public int GuideGirdItemIdx { get; set; } = NoCell;

    public IEnumerator GetTreasureHuntInfo(Action<bool> callback)
    {
        TreasureInfoRsp? rsp = null;
        yield return GameSocket.Ask<TreasureInfoRsp>(CMD.GameTreasureInfoReq, new TreasureInfoReq(), answer => rsp = answer);
        GuideGirdItemIdx = NoCell;
        callback(rsp != null && Data.Parse(rsp));
    }

    public IEnumerator GetSpinResult(long bet, Action<TreasureSpinRsp?> callback) =>
        GameSocket.Ask(CMD.GameTreasureSpinReq, new TreasureSpinReq { Bet = bet }, callback);

    /// <summary>Claims the prizes of a full stage. They are shown in any case; the callback gets none when there are none.</summary>
    public IEnumerator GetTreasureReward(Action<RewardDisplayInfo?> callback) =>
        GameSocket.Ask<TreasureAwardRsp>(CMD.GameTreasureRewardReq, new TreasureAwardReq(), rsp =>
        {
            if (rsp != null)
                (Data.Pos, Data.Score) = (rsp.Pos, rsp.Score);
            callback(rsp == null ? null : new RewardDisplayInfo(rsp.Rewards).Display());
        });

    public IEnumerator BuyMoneyPackage(long itemId, long buyNum, Action<TreasureBuyRsp> callback) =>
        GameSocket.Take<TreasureBuyRsp>(CMD.GameTreasureBuyReq, new TreasureBuyReq { ID = itemId, Num = buyNum }, rsp =>
        {
            Global.UserData.Diamond.Value = rsp.Consume?.Total ?? Global.UserData.Diamond.Value;
            Data.ParseBuyList(rsp.BuyList);
            callback(rsp);
        }, refused: static _ => TopTip.Show(Language.GetText("Purchasing.PurchaseFailed")));

    /// <summary>The bets of the running stage, smallest first.</summary>
    public List<long> GetCurBetList()
    {
        var stage = Data.CurAward;
        return [.. Data.BetList.Where(bet => stage.MinBet <= bet && bet <= stage.MaxBet).Order()];
    }
}
