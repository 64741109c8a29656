using System.Collections;

namespace Snoutkin.Client;

// The web shop's address, task reports and the loading overlay.
public sealed partial class GameGeneralMiniLogicMgr
{
    private readonly Turn _taskReport = new();
    private bool _loadingActive;
    private Node? _loadingGO;

    public IEnumerator GetWebShopUrl() => GameSocket.Ask<CreateTokenRsp>(CMD.GameWebshopUrlReq, new CreateTokenReq(), static reply =>
    {
        if (reply != null)
            GameConfig.WebShopUrl = StringUtils.Format("{0}&version={1}&platform={2}", reply.Url, GameConfig.Version, GameConfig.AppPlatform);
    });

    private void OnTaskProgressHandle(object? args)
    {
        if (args is TaskParams task)
            StartRoutine(RequestTaskTrigger(task.taskType, task.addNum, task.specParam, null));
    }

    /// <summary>One at a time: the server counts them in order.</summary>
    public IEnumerator RequestTaskTrigger(TaskType taskType, long addNum, long specParam, Action<bool>? callback) => _taskReport.Take(() =>
        // The server takes this message under the piece tasks' number; CMD.GameTaskTriggerReq is another command.
        GameSocket.Ask<GameTaskTriggerRsp>(CMD.GamePieceTaskTriggerReq, new GameTaskTriggerReq { TaskType = taskType, AddNum = addNum, Param = specParam },
            rsp => callback?.Invoke(rsp != null)));

    public void OnLoadingActiveChanged(bool value)
    {
        if (value == _loadingActive)
            return;
        _loadingActive = value;
        if (_loadingGO.IsAlive())
            _loadingGO.SetActive(value);
        else if (value && Global.GameStatus == GameStatus.Playing)
            _loadingGO = Global.Assets.CommonLoadingPrefab?.Create(Global.Canvas.Top.Node);
        if (value)
            _loadingGO?.SetAsLastSibling();
    }
}
