using System.Collections;

namespace Snoutkin.Client;

// The login window's skin, the web shop's address, task reports, the loading overlay, and islands fetched ahead.
public sealed partial class GameGeneralMiniLogicMgr
{
    private const string loginSkinKey = "loginView";
    private const int MaxDownloadCount = 6, FirstRemoteIsland = 6;

    private string _loginSkinId = "";
    private readonly Turn _taskReport = new();
    private bool _loadingActive;
    private Node? _loadingGO;
    private int downloadCount;

    /// <summary>The skin for the login window lies on this device in full.</summary>
    public bool isSkinDownloadSucc { get; private set; }

    /// <summary>What the server chose at the last login, for the next start. Names that could lead elsewhere count as none.</summary>
    public string LoginSkinId
    {
        get
        {
            if (_loginSkinId.Length == 0)
                LoginSkinId = DevicePrefs.GetString(PrefsKeys.LoginViewSkinId);
            return _loginSkinId;
        }
        set => _loginSkinId = FileNames.IsPlain(value) ? value : "";
    }

    public string GetLoginSkeletonName()
    {
        Debug.Log($"{logTag} GetLoginSpineName _loginSkinId: {LoginSkinId}");
        return "remote_loginview_" + LoginSkinId;
    }

    /// <summary>Its season may have ended since the last login.</summary>
    private static bool IsLoginSkinOver => long.TryParse(DevicePrefs.GetString(PrefsKeys.LoginViewSkinEnd), out long end) && end > 0 && end <= NewDays.LocalTimeStamp;

    /// <summary>At the start only what is already here is used: nobody waits for a picture.</summary>
    public IEnumerator GetLoginViewSkin()
    {
        if (LoginSkinId.Length == 0 || IsLoginSkinOver || !AssetBundleManager.Instance.IsFileExist(GetLoginSkeletonName()))
            yield break;
        yield return Download(GetLoginSkeletonName(), 0, isOk => isSkinDownloadSucc = isOk);
    }

    private static IEnumerator Download(string name, int priority, Action<bool> callback)
    {
        bool? result = null;
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name, isOk => result ??= isOk, null, priority, 3));
        yield return Wait.Until(() => result != null);
        callback(result!.Value);
    }

    public void CheckAndDownloadSkin() => StartRoutine(CheckLoginSkin());

    private IEnumerator CheckLoginSkin()
    {
        yield return Wait.Until(static () => SkinUIMgr.Instance.Data.IsLoad);
        _loginSkinId = "";
        DevicePrefs.SetString(PrefsKeys.LoginViewSkinId, SkinUIMgr.Instance.GetSkinName(loginSkinKey));
        DevicePrefs.SetString(PrefsKeys.LoginViewSkinEnd, SkinUIMgr.Instance.Data.GetSkinEnd(loginSkinKey).ToString(System.Globalization.CultureInfo.InvariantCulture));
        DevicePrefs.Save();
        Debug.Log($"{logTag} GetSkinName _loginSkinId:{LoginSkinId}");
        if (LoginSkinId.Length == 0)
            yield break;
        string name = GetLoginSkeletonName();
        Debug.Log($"{logTag} loginspineName: {name}");
        if (AssetBundleManager.Instance.IsFileExist(name))
            yield break;
        Debug.Log($"{logTag} DownloadRemoteFile:{name}");
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name, null, null, 0, 3));
    }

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

    public void PreDownloadIslandBundle() => StartRoutine(DownLoadIslandStep());

    /// <summary>The islands behind the player's, all the way round; the first five came with the game.</summary>
    internal static List<int> IslandsAhead(int current, int maxIsland)
    {
        var islands = new List<int>();
        for (int i = 0, id = current; i < maxIsland; i++)
            if ((id = id % maxIsland + 1) >= FirstRemoteIsland)
                islands.Add(id);
        return islands;
    }

    /// <summary>A desktop hangs on a line that nobody pays by the byte, as a phone does at home.</summary>
    private IEnumerator DownLoadIslandStep()
    {
        yield return Yielders.GetWaitForSeconds(20);
        foreach (int id in IslandsAhead(Player.IslandData.IslandId, Player.MaxIsland))
        {
            string name = "remote_island_" + id.ToString(System.Globalization.CultureInfo.InvariantCulture);
            if (AssetBundleManager.Instance.IsFileExist(name))
                continue;
            yield return Download(name, -100, isOk => downloadCount += isOk ? 1 : 0);
            if (downloadCount >= MaxDownloadCount * 2)
                yield break;
            yield return Yielders.GetWaitForSeconds(2);
        }
    }
}
