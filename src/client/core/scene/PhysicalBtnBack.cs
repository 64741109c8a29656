namespace Snoutkin.Client;

/// <summary>The open windows that answer the back key, and what one press does.</summary>
public sealed class PhysicalBtnBack
{
    private static PhysicalBtnBack? s_instance;

    /// <summary>The top of the stack comes first.</summary>
    private readonly List<BackInfo> _list = [];

    /// <summary>The names on the stack, the top one first.</summary>
    public static IEnumerable<string> Names => s_instance?._list.Select(i => i.name) ?? [];

    /// <summary>Nothing lies over the view and nothing is on its way: only then Escape and arrows may leave it.</summary>
    public static bool IsViewFree => !IsDisableBackButton && !Names.Any();

    public static bool IsDisableBackButton => !GameStateMgr.Instance.InputEnabled || !GameStateMgr.Instance.PhysicalBtnBackEnabled;

    /// <summary>Starts an empty stack. Called for every session, after all listeners are gone.</summary>
    public static void Init()
    {
        if (s_instance is { } old)
        {
            EventCenter.RemoveListener(EventNames.OpenWindow, old.OnWindowOpen);
            EventCenter.RemoveListener(EventNames.CloseWindow, old.OnWindowClose);
        }
        s_instance = new PhysicalBtnBack();
        EventCenter.AddListener(EventNames.OpenWindow, s_instance.OnWindowOpen);
        EventCenter.AddListener(EventNames.CloseWindow, s_instance.OnWindowClose);
    }

    private void OnWindowOpen(object? args)
    {
        if (args is not BackInfo info)
            return;
        Remove(info.name);
        _list.Insert(0, info);
    }

    private void OnWindowClose(object? args)
    {
        if (args is not BackInfo info)
            return;
        if (info.isCleanList)
            _list.Clear();
        else
            Remove(info.name);
    }

    private void Remove(string name)
    {
        int at = _list.FindIndex(i => i.name == name);
        if (at >= 0)
            _list.RemoveAt(at);
    }

    /// <summary>One press of the back key.</summary>
    public static void OnClick()
    {
        if (s_instance == null || IsDisableBackButton || IsGuided)
            return;
        int count = s_instance._list.Count;
        if (Debug.enabled)
            Debug.Log("On AndroidBtnBack Click, list.count=", count, "ContentEnabled, =", GameStateMgr.Instance.ContentEnabled);
        if (count > 0)
            DisposeWindow();
        else if (!GameSceneController.Instance.CheckExitMapOrMiner() && CanQuit)
            GameGeneralMiniLogicMgr.Instance.ShowQuitPanel();
    }

    /// <summary>Before a login there is no player who could be in the guide.</summary>
    private static bool IsGuided => Global.GameStatus != GameStatus.Login
        && (Global.IsNoviceGuide() ? !IsPlayingFreely : GuideMgr.Instance.IsGuiding() && UIGuide.Instance is not { IsMakingWay: true });

    /// <summary>The guide lets a new player build alone: he may close what he has opened, but not leave.</summary>
    private static bool IsPlayingFreely => UIGuide.Instance is { IsCovering: false, IsAsking: false } && Names.Any();

    private static bool CanQuit => Global.GameStatus == GameStatus.Playing
        || Global.GameStatus == GameStatus.Login && LoginMgr.Instance.LoginStatus == LoginStatus.ReadyToLogin;

    /// <summary>Closes the top window the way its own back button would; it may decide to stay.</summary>
    public static void DisposeWindow()
    {
        if (s_instance is not { _list: [var top, ..] list })
            return;
        top.close?.Invoke();
        if (list.Count > 0)
            list[0].open?.Invoke();
    }
}
