using System.Collections;
using Newtonsoft.Json.Linq;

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
        if (argument is JObject json && Features.All.Pushes.TryGetValue(JsonUtils.GetString(json, "msgType"), out var handle))
            handle(json);
    }

    internal static void OnReceiveServerMsg(JObject json)
    {
        string message = JsonUtils.GetString(json, "message");
        if (JsonUtils.GetString(json, "type") is "quit" or "relogin")
            EndSession(message);
        else if (message.Length > 0)
            SystemMsg.Show(message, SystemMsgType.Common, 0);
    }

    /// <summary>The player reads why at the login window: a toast of the game would end with it.</summary>
    internal static void EndSession(string reason)
    {
        EventCenter.Invoke(EventNames.Logout);
        if (reason.Length > 0)
            CoroutineProxy.StartWithoutStop(TellAtLogin());

        IEnumerator TellAtLogin()
        {
            yield return Wait.Until(static () => UIManager.Instance.IsWinShowing(WinID.UILoginLayer));
            NetworkUtils.Tell(reason);
        }
    }

    /// <summary>The server wants to see the logs. It gets files by their names, never by a way through folders.</summary>
    internal static void OnReportLogHandle(JObject json)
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

    private static void ShowNotice(string text, bool isRaid = false)
    {
        if (!CanShowBottomTip())
            TopTip.Show(text);
        else if (isRaid)
            BottomTip.ShowRaid(text);
        else
            BottomTip.Show(text);
    }
}
