/*
 * Fetches the mails, marks them read and collects their rewards over the game socket, keeping
 * mailList and the mail part of the reward count up to date. Each method returns a coroutine that
 * does nothing until it is started.
 */
using System.Collections;

namespace Snoutkin.Client;

// Letters.
public sealed partial class MessageCenterMgr
{
    public List<GameMailMsg> mailList { get; } = [];

    /// <summary>The callback gets nothing after a failure.</summary>
    public IEnumerator RequestMailList(Action<List<GameMailMsg>?>? callback)
    {
        // The texts are loaded before the mails, since the rows look up their words as soon as the
        // callback shows them.
        yield return LoadLanguageConfig();
        yield return GameSocket.Ask<GameMailListRsp>(CMD.GameMailListReq, new GameMailListReq(), rsp =>
        {
            if (rsp != null)
            {
                // Counted afresh, which replaces the single steps made by OnNewMail and
                // RequestMailGetReward.
                _mailRewardCount = rsp.List.Count(static mail => !mail.AwardStatus);
                // Refilled in place: the window keeps this same list object.
                mailList.Clear();
                mailList.AddRange(rsp.List);
                EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
            }
            callback?.Invoke(rsp == null ? null : mailList);
        });
    }

    /// <summary>
    /// Changes nothing here; the caller marks its mail as read when the reply comes.
    /// </summary>
    public IEnumerator RequestMailRead(long mailId, Action<GameMailReadRsp?>? callback) =>
        GameSocket.Ask<GameMailReadRsp>(CMD.GameMailReadReq, new GameMailReadReq { ID = mailId }, reply => callback?.Invoke(reply));

    public IEnumerator RequestMailGetReward(long mailId, Action<GameMailReceiveAwardRsp?>? callback) =>
        GameSocket.Ask<GameMailReceiveAwardRsp>(CMD.GameMailAwardReq, new GameMailReceiveAwardReq { ID = mailId }, reply =>
        {
            if (reply != null)
            {
                _mailRewardCount--;
                EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
                new RewardDisplayInfo(reply.Rewards).Display();
            }
            callback?.Invoke(reply);
        });
}
