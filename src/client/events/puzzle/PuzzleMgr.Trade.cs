using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Pieces that come from friends and go to them.
public sealed partial class PuzzleMgr
{
    private const string TradeModule = "puzzle";

    private void OnClanDonate(object? message)
    {
        if (JsonUtils.GetInt(message as JToken, "module") != (int)ModuleType.Piece)
            return;
        TellNews();
        StartRoutine(RequestPieceCounts());
    }

    private void TellNews()
    {
        HadMessage = true;
        Record?.SetNoticeStatus(true);
    }

    /// <summary>Who did it stands first, the friend second, then what goes out and what comes back.</summary>
    private void OnTradeEvent(object? arg)
    {
        if (arg is not JToken message || JsonUtils.GetString(message, "modName") != TradeModule)
            return;
        TellNews();
        long[] values = [.. JsonUtils.GetArray(message, "params").Select(static value => long.TryParse(value.ToString(), out long number) ? number : 0)];
        long At(int index) => values.ElementAtOrDefault(index);
        bool isMine = At(0) == Global.UserData.Uid;
        switch (JsonUtils.GetString(message, "msgType"))
        {
            case "common_trade_send" when At(1) == Global.UserData.Uid:
            case "common_trade_refuse" when isMine:
                ModifyPuzzleNum(GetPieceId((int)At(2)), 1);
                break;
            case "common_trade_agree" when isMine:
                ModifyPuzzleNum(GetPieceId((int)At(3)), 1);
                break;
        }
    }

    /// <summary>Answers about trades tell no total: the count on the board is a guess until the server has told its own.</summary>
    public void ModifyPuzzleNum(int piece, int change)
    {
        if (PieceOf(piece) is { } data)
            data.Num += change;
        EventCenter.Invoke(EventNames.UpdatePuzzlePieceNum);
        StartRoutine(RequestPieceCounts());
    }

    /// <summary>Whoever agrees gives and gets; an offer taken back returns what lay in it.</summary>
    public void OnTradeChangeHandle(TradeInfo info, bool accept)
    {
        if (accept)
            ModifyPuzzleNum(info.friendPropId, 1);
        if (accept || info.tradeType == TradeType.TradeSend)
            ModifyPuzzleNum(info.selfPropId, accept ? -1 : 1);
    }

    public int GetTradePropNumById(int piece) => (int)(PieceOf(piece)?.CanSendNum ?? 0);

    /// <summary>Friends who take part in the event too.</summary>
    public IEnumerator RequestTradeFriendList(Action<List<GameFriendData>>? callback) =>
        GameSocket.Take<GamePieceFriendRsp>(CMD.GamePieceFriendReq, new GamePieceFriendReq(), rsp =>
        {
            var friends = GameFriendMgr.Instance.GetFriendDataList();
            callback?.Invoke([.. rsp.Friends.Select(id => friends.Find(friend => friend.Uid.ToString(CultureInfo.InvariantCulture) == id)).OfType<GameFriendData>()]);
        });
}
