using System.Collections;

namespace Snoutkin.Client;

/// <summary>Tells a guest what linking an account is good for. It closes with the login type that was chosen.</summary>
public sealed class UIGuideFacebookLogin : UIWin
{
    /// <param name="cancelLoginType">What the window closes with when the player declines.</param>
    /// <param name="isToBindPlatform">Whether a choice links the account at once, or is only told.</param>
    /// <param name="source">The feature that asks.</param>
    public sealed class OpenParam(int cancelLoginType, bool isToBindPlatform, string source, string actionType, string bindingType)
    {
        public int CancelLoginType { get; } = cancelLoginType;
        public bool IsToBindPlatform { get; } = isToBindPlatform;
        public string Source { get; } = source;
        public string ActionType { get; } = actionType;
        public string BindingType { get; } = bindingType;
    }

    private const string ContentKey = "Login.GuideFbLogin.Content";
    private const int Items = 5;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/BtnFacebook")] private Button _facebookBtn = null!;
    [Child("Panel/Content/Items")] private Node _content = null!;
    private OpenParam _param = new(LoginType.Guest, true, "", "", "1");

    public static IEnumerator Show(OpenParam? param, Action<object?>? onClose) =>
        UIManager.Instance.OpenWin(WinID.UIGuideFbLogin, onClose, param ?? new OpenParam(LoginType.Guest, true, "", "", "1"));

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += HandlerForBackButton;
        _facebookBtn.OnClick += OnBtnFacebookClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not OpenParam param)
        {
            Debug.LogError("Wrong openParams to open UIGuideFacebookLogin");
            Close(LoginType.Guest);
            return;
        }
        _param = param;
        SetContent();
        LoginPlatformManager.ActionReport(param.Source, param.ActionType, param.BindingType);
    }

    private void SetContent()
    {
        for (int n = 1; n <= Items; n++)
            _content.Find($"Item{n}/Text")!.Get<Text>()!.Content = n == 1 ? GetRewardText() : Language.GetText(ContentKey + (n - 1));
        // Nothing is promised that the server has not named.
        _content.Find("Item1")!.SetActive(LoginMgr.Instance.BindRewardList != null);
    }

    private static string GetRewardText()
    {
        string text = Language.GetText(ContentKey + 0);
        var rewards = LoginMgr.Instance.BindRewardList ?? [];
        long energy = rewards.FindLast(static r => r.PropertyName == "tili")?.Num ?? 0;
        long money = rewards.FindLast(static r => r.PropertyName is "money" or "tmoney")?.Num ?? 0;
        return StringUtils.Format(text, StringUtils.FormatBigNumber(energy, 1), StringUtils.FormatBigNumber(money, 1));
    }

    /// <summary>The back key declines like the close button.</summary>
    public override void HandlerForBackButton() => Close(_param.CancelLoginType);

    private void OnBtnFacebookClick() => Choose(LoginType.Facebook);
    public void OnBtnBlibayClick() => Choose(LoginType.Union);

    private void Choose(int loginType)
    {
        Close(loginType);
        if (_param.IsToBindPlatform)
            EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(loginType, [_param.Source]));
    }
}
