using System.Collections;

namespace Snoutkin.Client;

/// <summary>Opens, finds and closes windows by their identifier. Lives for the whole run.</summary>
public sealed class UIManager : MonoSingleton<UIManager>
{
    /// <summary>Shadows are deep blue here, never black.</summary>
    private static readonly Color MaskColor = Color.Parse("#0D1640");

    private readonly List<UIWin> _openWinList = [];
    private readonly Dictionary<WinID, CommonWinInfo> _commonWinDict = [];
    private readonly Dictionary<WinID, Node> _winInstanceDict = [];
    private readonly Dictionary<WinID, GameAssetRequest> _winAssetRequestDict = [];
    private readonly HashSet<WinID> _isWinCreating = [];

    /// <summary>A window is about to stand over whatever comes to the screen now.</summary>
    internal bool IsMakingWindow => _isWinCreating.Count > 0;

    /// <summary>Opens a window that nobody waits for.</summary>
    public static Routine Open(WinID id, object? openParams = null, Action<object?>? onClose = null) =>
        CoroutineProxy.Start(Instance.OpenWin(id, onClose, openParams));

    public IEnumerator OpenWin(WinID id, Action<object?>? onWinClose = null, object? openParams = null)
    {
        // What a dialog asks or tells stands until the player has answered: the next one follows.
        while (_isWinCreating.Contains(id) || GetWinInstance(id) is UICommonDialogBase { IsOpened: true } dialog && !dialog.Says(openParams))
            yield return null;
        // A closed window stays for a while so that its pictures are at hand, but comes back as new: tips, choices, words and late answers go with the old one.
        if (GetWinInstance(id) is { IsClosed: true } old)
        {
            CleanWinCache(id, old);
            old.Node.Destroy();
        }
        if (GetWinInstance(id) == null)
            yield return CreateWin(id);
        if (GetWinInstance(id) is { } win)
            Show(win, id, onWinClose, openParams);
    }

    private void Show(UIWin win, WinID id, Action<object?>? onWinClose, object? openParams)
    {
        win.ID = id;
        Button.LetGo();
        bool isWhole = false;
        try
        {
            win.Open(onWinClose, openParams);
            isWhole = true;
        }
        finally
        {
            // A window that broke while it opened would hold the screen for good.
            if (!isWhole)
                win.CloseWithoutParam();
        }
        if (win.IsOpened)
            AddOpenWin(win);
    }

    public IEnumerator CreateWin(WinID id)
    {
        if (GetWinInstance(id) != null || !_isWinCreating.Add(id))
            yield break;
        try
        {
            yield return WaitWithoutInput(StartRoutine(LoadWinResource(id)));
            if (_winAssetRequestDict.TryGetValue(id, out var request) && request.GetAsset(0) is Template template)
                _winInstanceDict[id] = template.Create(Stage.Root);
        }
        finally
        {
            _isWinCreating.Remove(id);
        }
    }

    private static object WaitWithoutInput(Routine load) =>
        Global.GameStatus == GameStatus.Playing ? GameStateUtils.DisableInputUntil(Until(load)) : load;

    private static IEnumerator Until(Routine routine)
    {
        yield return routine;
    }

    public IEnumerator LoadWinResource(WinID id)
    {
        if (PathOf(id) is not { } path)
            yield break;
        var request = GameAssetsManager.LoadAsset<Template>(path);
        while (!request.IsLoadComplete())
            yield return null;
        if (request.GetAsset(0) is not Template template)
        {
            request.Unload();
            yield break;
        }
        if (_winAssetRequestDict.Remove(id, out var old))
            old.Unload();
        _winAssetRequestDict[id] = request;
        DownloadSkin(template);
    }

    private static string? PathOf(WinID id)
    {
        if (WinConfig.WinPrefabPathDict.TryGetValue(id, out var path))
            return path;
        Debug.LogErrorOnce($"[UIManager] window {id} is registered by no feature");
        return null;
    }

    /// <summary>Skins are fetched while the window is still being made.</summary>
    private void DownloadSkin(Template template)
    {
        if (template.Get<SkinUI>()?.skinKey is { Length: > 0 } skinKey)
            StartRoutine(SkinUIMgr.Instance.DownloadSkinUIBundle(skinKey));
        else if (template.Get<SkinUIImage>()?.skinKey is { Length: > 0 } imageKey)
            StartRoutine(SkinUIMgr.Instance.DownloadSkinUIImage(imageKey));
    }

    public void PreLoadWinResource()
    {
        foreach (var id in WinConfig.s_PreLoadPermanentWinSet)
            StartRoutine(LoadWinResource(id));
    }

    /// <summary>Opens one more instance of a window that may be shown several times at once.</summary>
    public IEnumerator OpenCommonWin(WinID id, Action<object?>? onWinClose = null, object? openParams = null)
    {
        yield return LoadCommonWinResource(id);
        var info = _commonWinDict[id];
        if (info.request?.GetAsset(0) is not Template template)
            yield break;
        var win = template.Create(Stage.Root).Get<UIWin>();
        if (win == null)
            yield break;
        info.AddInstance(win);
        Show(win, id, onWinClose, openParams);
    }

    public IEnumerator LoadCommonWinResource(WinID id)
    {
        if (!_commonWinDict.TryGetValue(id, out var info))
            _commonWinDict[id] = info = new CommonWinInfo();
        while (info.isLoadingAsset)
            yield return null;
        if (info.HasLoadedRequest || PathOf(id) is not { } path)
            yield break;
        info.isLoadingAsset = true;
        try
        {
            var request = GameAssetsManager.LoadAsset<Template>(path);
            yield return WaitWithoutInput(StartRoutine(UntilLoaded(request)));
            if (request.GetAsset(0) != null)
                info.request = request;
            else
                request.Unload();
        }
        finally
        {
            info.isLoadingAsset = false;
        }
    }

    private static IEnumerator UntilLoaded(GameAssetRequest request)
    {
        while (!request.IsLoadComplete())
            yield return null;
    }

    public void CloseWin(WinID id, object? msg = null)
    {
        foreach (var win in GetWinAllInstance(id))
            win.Close(msg);
    }

    /// <summary>Closes all popup windows but one, the oldest first.</summary>
    public void CloseAllWinNotBottom(WinID keep = WinID.None)
    {
        foreach (var win in _openWinList.FindAll(win => win.IsAlive() && win.winType == WinType.Popup && win.ID != keep))
            win.CloseWithoutParam();
    }

    /// <summary>The first open window of a kind, and all popup windows that were opened after it.</summary>
    internal List<UIWin> OpenedFrom(Predicate<UIWin> kind) =>
        [.. _openWinList.Where(static win => win.IsAlive() && win is { IsOpened: true, winType: WinType.Popup }).Distinct().SkipWhile(win => !kind(win))];

    /// <summary>What the windows of a kind were about is gone, and with it whatever was opened from there.</summary>
    internal void CloseFrom(Predicate<UIWin> kind) => OpenedFrom(kind).ForEach(static win => win.CloseWithoutParam());

    /// <summary>
    /// For an act that closes its windows when it is done. Without an answer it may be done too: they close all the same, or the next tap
    /// would pay for it again.
    /// </summary>
    internal static IEnumerator ActOnce(IEnumerator act, params WinID[] windows)
    {
        int lost = Recount.LostAnswers;
        yield return act;
        if (Recount.LostAnswers != lost)
            Instance.CloseFrom(window => windows.Contains(window.ID));
    }

    public void CloseOtherWinNotBottom(WinID keep) => CloseAllWinNotBottom(keep);

    public WinID GetTopWinID() =>
        _openWinList.FindLast(static win => win.IsAlive() && win.winType == WinType.Popup)?.ID ?? WinID.None;

    public WinID CurrentWinId =>
        _openWinList.FindLast(static win => win.IsAlive() && win.ID != WinID.None)?.ID ?? WinID.None;

    public UIWin? GetWinInstance(WinID id) =>
        _winInstanceDict.TryGetValue(id, out var node) && node.IsAlive() ? node.Get<UIWin>() : null;

    public List<UIWin> GetWinAllInstance(WinID id)
    {
        var all = new List<UIWin>();
        if (GetWinInstance(id) is { } win)
            all.Add(win);
        if (_commonWinDict.TryGetValue(id, out var info))
            all.AddRange(info.GetInstanceList());
        return all;
    }

    public bool IsWinOpened(WinID id) =>
        _isWinCreating.Contains(id) || _commonWinDict.TryGetValue(id, out var info) && info.isLoadingAsset || IsWinShowing(id);

    /// <summary>Asked in every frame by those who wait for a free screen.</summary>
    public bool IsWinShowing(WinID id) => GetWinInstance(id) is { IsActiveAndEnabled: true }
        || _commonWinDict.TryGetValue(id, out var info) && info.IsAnyShowing;

    public void OnCloseWin(UIWin win) => RemoveOpenWin(win);

    public void RemoveOpenWin(UIWin win) => _openWinList.RemoveAll(open => open == win || !open.IsAlive());

    public void AddOpenWin(UIWin win) => _openWinList.Add(win);

    /// <summary>A copy beside the cached one goes away without taking that one's place.</summary>
    public void CleanWinCache(WinID id, UIWin closing)
    {
        if (GetWinInstance(id) == closing)
            _winInstanceDict.Remove(id);
    }

    /// <summary>A window has been destroyed.</summary>
    public void UnloadAssetRequest(WinID id)
    {
        if (GetWinInstance(id) == null)
            _winInstanceDict.Remove(id);
        if (WinConfig.s_PreLoadPermanentWinSet.Contains(id))
            return;
        // A new instance may already stand on the template of the one that is going.
        if (GetWinInstance(id) == null && !_isWinCreating.Contains(id) && _winAssetRequestDict.Remove(id, out var request))
            request.Unload();
        if (_commonWinDict.TryGetValue(id, out var info))
            info.CheckUnloadAssetRequest();
    }

    public Image ShowBlackMask(Vec2 size)
    {
        var mask = CreateMaskObject();
        mask.SetParent(Node.Parent);
        (mask.SizeDelta, mask.Scale, mask.LocalPosition) = (size, 1, 0);
        var image = mask.Get<Image>()!;
        image.FadeTo(0.4f, 0.1f);
        return image;
    }

    public static Node CreateMaskObject()
    {
        var mask = new Node("BlackMask");
        mask.Add<Image>().Color = MaskColor.WithAlpha(0);
        return mask;
    }

    public static void ToggleCanvasGroupShow(Group? canvasGroup, bool show)
    {
        if (canvasGroup != null)
            canvasGroup.Alpha = show ? 1 : 0;
    }
}
