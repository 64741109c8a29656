/*
 * Keeps one login platform object and swaps it as the player logs in, links an account or logs
 * out. SwitchPlatform is the path for every change: it tears the old platform down, makes a new
 * one from the factory table and initializes it. AddEventListeners must have run before the bind
 * and logout events have any effect here. A bind event stores its parameters, switches and logs
 * in; the two login callbacks then either start the binding or fall back to guest.
 */
namespace Snoutkin.Client;

/// <summary>Owns the one platform with which the player is logged in. It lives through logouts.</summary>
public sealed class LoginPlatformManager
{
    public const int DefaultLoginType = LoginType.None;

    private const int ToastSeconds = 2;

    private static readonly Dictionary<int, Func<ILoginPlatform>> Platforms = new()
    {
        [LoginType.None] = static () => new LoginPlatformNone(),
        [LoginType.Guest] = static () => new LoginPlatformGuest(),
        [LoginType.Facebook] = static () => new LoginPlatformFacebook(),
        [LoginType.Union] = static () => new LoginPlatformAP(),
        [LoginType.WX] = static () => new LoginPlatformWx(),
    };

    private static LoginPlatformManager? s_instance;

    public static LoginPlatformManager Instance => s_instance ??= new LoginPlatformManager();

    private LoginPlatformManager() => CurrentLoginPlatform = CreatePlatform(DefaultLoginType);

    public ILoginPlatform CurrentLoginPlatform { get; private set; }

    public BindingAccountParams? bindingParam { get; private set; }

    /// <summary>
    /// A type without an entry in the table, such as LoginType.QQ (3) or LoginType.Apple (5), gives
    /// a LoginPlatformNone. The table's None entry is read on each call, so it has to stay.
    /// </summary>
    public ILoginPlatform CreatePlatform(int loginType) => Platforms.GetValueOrDefault(loginType, Platforms[LoginType.None])();

    public ILoginPlatform SwitchPlatform(int loginType, bool logoutExternalPlatform)
    {
        // Asking for the type that is already current changes nothing, and then
        // logoutExternalPlatform has no effect either.
        if (CurrentLoginPlatform.LoginPlatformType == loginType)
            return CurrentLoginPlatform;
        DestroyCurrentPlatform(logoutExternalPlatform);
        CurrentLoginPlatform = CreatePlatform(loginType);
        CurrentLoginPlatform.InitializePlatform();
        return CurrentLoginPlatform;
    }

    public void DestroyCurrentPlatform(bool logoutExternalPlatform)
    {
        // The logout comes first, while the platform has not been destroyed yet.
        if (logoutExternalPlatform)
            CurrentLoginPlatform.Logout();
        CurrentLoginPlatform.DestroyPlatform();
    }

    /// <summary>A logout removes all listeners, so every login adds them again.</summary>
    public void AddEventListeners()
    {
        EventCenter.AddListener(EventNames.BindAccount, OnBindAccount);
        EventCenter.AddListener(EventNames.Logout, OnLogout);
    }

    public void Destroy()
    {
        EventCenter.RemoveListener(EventNames.BindAccount, OnBindAccount);
        EventCenter.RemoveListener(EventNames.Logout, OnLogout);
        DestroyCurrentPlatform(false);
    }

    private void OnBindAccount(object? args)
    {
        if (args is not BindingAccountParams param)
            return;
        // Stored before the login starts, because OnLoginSuccess reads it to make its report.
        bindingParam = param;
        SwitchPlatform(param.LType, false).Login(OnLoginSuccess, OnLoginFail, true);
    }

    private void OnLoginSuccess(LoginUserDataBase userData)
    {
        CurrentLoginPlatform.StartBindAccount(userData);
        // Without report parameters nothing is reported. UIGuideFacebookLogin passes a list with
        // its source alone, so the binding type falls back to "0".
        if (bindingParam?.ReportParams is { Count: > 0 } report)
            ActionReport(report[0], "25", report.Count > 1 ? report[1] : "0");
    }

    /// <summary>
    /// A cancelled login and a failed one are handled alike: the same message, then back to guest
    /// with the outside account logged out.
    /// </summary>
    private void OnLoginFail(bool canceled, string error)
    {
        TopTip.Show(Language.GetText("Common.connectFBFailed"), ToastSeconds);
        SwitchPlatform(LoginType.Guest, true);
    }

    private void OnLogout(object? args)
    {
        SwitchPlatform(LoginType.None, true);
        HublineContext.Instance.OnGamePlayerLogout();
    }

    /// <summary>
    /// The binding type travels as the report's icon id, set after construction.
    /// </summary>
    public static void ActionReport(string mod3, string actionType, string bindingType)
    {
        var report = new ReportData_UserAction("2", "20", mod3, actionType);
        report.SetIconId(bindingType);
        ReportHelper.ReportUserAction(report);
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => s_instance = null;
}

/// <summary>Which outside account a guest wants to link, and what is reported about it.</summary>
public sealed class BindingAccountParams(int type, List<string> reportParams)
{
    public int LType { get; } = type;

    /// <summary>The feature that asked; then, if given, the kind of binding.</summary>
    public List<string> ReportParams { get; } = reportParams;
}
