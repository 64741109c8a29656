using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

// Letters.
public sealed partial class MessageCenterMgr
{
    public List<GameMailMsg> mailList { get; } = [];

    /// <summary>The callback gets nothing after a failure.</summary>
    public IEnumerator RequestMailList(Action<List<GameMailMsg>?>? callback)
    {
        yield return LoadLanguageConfig();
        GameMailListRsp? rsp = null;
        yield return Send<GameMailListRsp>(CMD.GameMailListReq, new GameMailListReq(), static reply => reply.Head, reply => rsp = reply);
        if (rsp != null)
        {
            _mailRewardCount = rsp.List.Count(static mail => !mail.AwardStatus);
            mailList.Clear();
            mailList.AddRange(rsp.List);
            EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
        }
        callback?.Invoke(rsp == null ? null : mailList);
    }

    public IEnumerator RequestMailRead(long mailId, Action<GameMailReadRsp?>? callback) =>
        Send(CMD.GameMailReadReq, new GameMailReadReq { ID = mailId }, static reply => reply.Head, callback);

    public IEnumerator RequestMailGetReward(long mailId, Action<GameMailReceiveAwardRsp?>? callback) =>
        Send<GameMailReceiveAwardRsp>(CMD.GameMailAwardReq, new GameMailReceiveAwardReq { ID = mailId }, static reply => reply.Head, reply =>
        {
            if (reply != null)
            {
                _mailRewardCount--;
                EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
                new RewardDisplayInfo(reply.Rewards).Display();
            }
            callback?.Invoke(reply);
        });

    /// <summary>Silence is the socket's matter; an error code is told to the player.</summary>
    private static IEnumerator Send<T>(CMD command, IMessage request, Func<T, RspHead?> headOf, Action<T?>? callback) where T : class, IMessage
    {
        T? reply = null;
        yield return GameSocket.SendProto((int)command, request, (_, message) => reply = message as T);
        int code = reply == null ? 0 : headOf(reply)?.Code ?? 0;
        callback?.Invoke(code == 0 ? reply : null);
        if (code != 0)
            NetworkUtils.ResultErrHandle(code);
    }
}
