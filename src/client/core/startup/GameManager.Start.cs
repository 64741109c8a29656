/*
 * Turns a loaded scene into a running game. GameStart announces the start, sets the status to
 * Playing, makes the web socket client with its heartbeat, and then starts the features that
 * follow. On the way CheckRemainWheelEvent looks into the login reply and puts off an unfinished
 * raid or attack until the screen is free.
 */
namespace Snoutkin.Client;

// The step from the loaded scene into play.
public sealed partial class GameManager
{
    public void GameStart()
    {
        OwnQuestions.During(static () => EventCenter.Invoke(EventNames.GameStart));
        // PlaceMusic and PlayAudioOnAwake stay silent when enabled in any other status, so this
        // comes before EnterMainScene is announced.
        Global.GameStatus = GameStatus.Playing;
        _webSocketClient = new WebSocketClient();
        CoroutineProxy.Start(_webSocketClient.Heartbeat());
        MyChatMgr.Instance.Init(Global.UserData.ChatJson);
        CheckRemainWheelEvent();
        GameGeneralMiniLogicMgr.Instance.GameStartCheckAutoPopup();
        FacebookConfig.Instance.InitQueryConfig();
        FacebookConfig.Instance.LoadMessengerConfig();
        OwnQuestions.During(static () => EventCenter.Invoke(EventNames.EnterMainScene));
        AutoDownloadIslandMgr.Instance.PreDownloadIslandBundle();
        GameGeneralMiniLogicMgr.Instance.OnEnterMainSceneHandler();
    }

    /// <summary>Resumes the raid or the attack that the player left; with both, the raid.</summary>
    public void CheckRemainWheelEvent()
    {
        var login = Global.UserData.LoginRspJson;
        var steal = JsonUtils.GetJson(login, "stealTarget");
        var fire = JsonUtils.GetJson(login, "fireTarget");
        if (steal == null && fire == null)
            return;
        // The action may run later, so it holds on to the values read above. It waits until both
        // content and wheel button are enabled.
        FreeScreen.WhenFree(TaskPriority.GameStart, static () => GameStateMgr.Instance.ContentEnabled && GameStateMgr.Instance.WheelButonEnabled, () =>
        {
            if (steal != null)
                StealMgr.Instance.StartSteal(steal, -1, JsonUtils.GetInt(login, "maxSteal"));
            else
                AttackMgr.Instance.StartAttack(fire, 1);
            return null;
        });
    }
}
