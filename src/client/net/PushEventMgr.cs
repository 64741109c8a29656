using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Client;

/// <summary>Turns what the servers tell unasked into effects in the features.</summary>
public sealed partial class PushEventMgr : MonoSingleton<PushEventMgr>
{
    private const string logTag = "[PushEventMgr]";

    protected override void OnEnable()
    {
        EventCenter.AddListener(EventNames.OnServerPushMessage, RecivePushMessage);
        EventCenter.AddListener(EventNames.OnServerPushPB, RecivePushPB);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.OnServerPushMessage, RecivePushMessage);
        EventCenter.RemoveListener(EventNames.OnServerPushPB, RecivePushPB);
    }

    private static void RecivePushPB(object? argument)
    {
        if (argument is not Packet packet || PacketSocket.Parse(packet) is not { } message)
            return;
        if (Debug.enabled)
            Debug.Log($"gamesocket push:{packet.Head.Cmd} {MessageLog.Describe(message)}");
        if (message is GameUpdateWhiteListNotify list)
            HTTP.UpdateWhiteList(list.ModActList, list.CMDList);
    }

    private void RecivePushMessage(object? argument)
    {
        if (argument is not JObject json)
            return;
        string type = JsonUtils.GetString(json, "msgType");
        switch (type)
        {
            case SocketMessageType.ServerMsg: OnReceiveServerMsg(json); break;
            case SocketMessageType.ReLogin or SocketMessageType.MtkeyError: EndSession("Relogin.Tips"); break;
            case SocketMessageType.Blocked: EndSession("Account.Block.Tips"); break;

            case SocketMessageType.UserAttack: UnderAttackHandler(json); break;
            case SocketMessageType.UserSteal: UnderStoleHandler(json); break;

            case SocketMessageType.StarComp: TournamentMgr.Instance.OnStarCompScoreChange(json); break;
            case SocketMessageType.GuardCard: GuardCardMgr.Instance.OnReceiveCardHandler(json); break;
            case SocketMessageType.AddFriend: AddFriendMgr.Instance.OnReceiveAddFriendMsg(json); break;
            case SocketMessageType.MagicTree: MagicTreeMgr.Instance.OnReceiveServerMsg(json); break;
            case SocketMessageType.NewMessage: MessageCenterMgr.Instance.ReceiveNewMessageHandler(); break;
            case SocketMessageType.NewMail: EventCenter.Invoke(EventNames.NewMailEvent); break;
            case SocketMessageType.WebShopDelivery or SocketMessageType.WebShopPass:
                EventCenter.Invoke(EventNames.UpdateMessageCenterEvent, "1");
                break;

            case SocketMessageType.MsgTypeTribeAppoint or SocketMessageType.MsgTypeTribeResign: ClanMgr.Instance.UpdatePositon(json); break;
            case SocketMessageType.MsgTypeTribeAgree: ClanMgr.Instance.UpdateClan(json); break;
            case SocketMessageType.MsgTypeTribeKick: ClanMgr.Instance.OnKickOutClan(json); break;
            case SocketMessageType.MsgTypeTribeApply: ClanMgr.Instance.OnNewApplyHandler(json); break;
            case SocketMessageType.MsgTypeDungeonAssist or SocketMessageType.MsgTypeDungeonReward or SocketMessageType.MsgTypeDungeonShot:
                DungeonMgr.Instance.OnReceiveServerMsg(type, json);
                MessageCenterMgr.Instance.ReceiveNewMessageHandler();
                break;

            case SocketMessageType.GameTradeSend or SocketMessageType.GameTradeExchange or SocketMessageType.GameTradeAgree or SocketMessageType.GameTradeRefuse:
                EventCenter.Invoke(EventNames.GameTradeEvent, json);
                break;
            case SocketMessageType.ClanDonateMsgType:
                OnClanDonateSendHandle(json);
                EventCenter.Invoke(EventNames.ClanDonateMsgUpdate, json);
                break;

            case SocketMessageType.MsgTypeDelivery: OnBroadDelivery(json); break;
            case SocketMessageType.PublicRewards: OnPublicRewards(json); break;
            case SocketMessageType.BuildingScoreMsg: OnBuildScoreMsgHandle(json); break;
            case SocketMessageType.SnoutkinPartyRewardMsg: OnSnoutkinPartyFinalRewardMsgHandle(json); break;
            case SocketMessageType.ScratchCard: OnScratchCardMsgHandle(json); break;

            case SocketMessageType.ClientReport: OnReportLogHandle(json); break;
            case SocketMessageType.ReceiveFreeEnergy: ActivityCenterMgr.Instance.GetActivityData("friend")?.SetNoticeStatus(true); break;
            default: Features.All.Pushes.GetValueOrDefault(type)?.Invoke(json); break;
        }
    }

    private static void OnReceiveServerMsg(JObject json)
    {
        string message = JsonUtils.GetString(json, "message");
        if (message.Length > 0)
            SystemMsg.Show(message, SystemMsgType.Common, 0);
        if (JsonUtils.GetString(json, "type") is "quit" or "relogin")
            EventCenter.Invoke(EventNames.Logout);
    }

    private static void EndSession(string reason)
    {
        NetworkUtils.Tell(Language.GetText(reason));
        EventCenter.Invoke(EventNames.Logout);
    }

    /// <summary>The server wants to see the logs. It gets files by their names, never by a way through folders.</summary>
    private static void OnReportLogHandle(JObject json)
    {
        if (JsonUtils.GetBool(json, "Upload"))
        {
            LoggerManager.Instance.ReportFileNames();
            return;
        }
        string files = JsonUtils.GetString(json, "LogFiles");
        if (files.Length == 0 || files.Split(',').All(FileNames.IsPlain))
            LoggerManager.Instance.ReportLogFileByNames(files, null);
        else
            Debug.LogError(logTag, "log files with strange names are not sent");
    }

    /// <summary>While the main screen takes input there is room for a notice with a button.</summary>
    private static bool CanShowBottomTip() => GameStateMgr.Instance.UIMainEnabled;

    private static void ShowNotice(string text)
    {
        if (CanShowBottomTip())
            BottomTip.Show(text);
        else
            TopTip.Show(text);
    }
}
