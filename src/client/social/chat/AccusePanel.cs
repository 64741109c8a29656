/*
 * Lets the player report another one, with a fixed reason or in own words. AccusePanel sends its
 * three fixed reasons at once, while its last button hands the same parameter on to
 * AccuseReasonPanel, which sends the typed text. Both go through the static Report, which starts
 * the request, and then close without waiting for an answer.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What is wrong with a player: three reasons, or one in own words.</summary>
public sealed class AccusePanel : UIWin
{
    [Child("Panel/Content/Words")] private Button _indelicacyBtn = null!;
    [Child("Panel/Content/Cheat")] private Button _cheatBtn = null!;
    [Child("Panel/Content/Program")] private Button _cheatingProgramBtn = null!;
    [Child("Panel/Content/Other")] private Button _otherBtn = null!;

    private FriendOperationMenuParam? _menuParam;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The handlers are added once and read _menuParam only at the tap, so a later opening
        // works with its own player.
        _indelicacyBtn.OnClick += () => OnAccuseHandle(TipOffType.Words);
        _cheatBtn.OnClick += () => OnAccuseHandle(TipOffType.Cheat);
        _cheatingProgramBtn.OnClick += () => OnAccuseHandle(TipOffType.Hanging);
        _otherBtn.OnClick += () =>
        {
            UIManager.Open(WinID.AccuseReasonPanel, _menuParam);
            CloseWithoutParam();
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Anything but a FriendOperationMenuParam becomes null here, and Report then sends
        // nothing.
        _menuParam = openParams as FriendOperationMenuParam;
    }

    private void OnAccuseHandle(TipOffType type)
    {
        Report(_menuParam, type, "");
        CloseWithoutParam();
    }

    internal static void Report(FriendOperationMenuParam? about, TipOffType type, string reason)
    {
        // The request runs on CoroutineProxy and not on the window, because both callers close
        // their window right after this call.
        if (about != null)
            CoroutineProxy.Start(MyChatMgr.RequestAccuse(about.baseData.Uid.ToString(CultureInfo.InvariantCulture), type, about.content, reason, about.fromType));
    }
}

/// <summary>The reason in the player's own words.</summary>
public sealed class AccuseReasonPanel : UIWin
{
    [Child("Panel/Content/Input")] private InputField _inputField = null!;
    [Child("Panel/Content/Submit")] private Button _submitBtn = null!;

    private FriendOperationMenuParam? _menuParam;

    protected override void OnAwake()
    {
        base.OnAwake();
        _submitBtn.OnClick += OnSubmitHandle;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _menuParam = openParams as FriendOperationMenuParam;
        // Clears what was typed at an earlier opening, so that it cannot be sent about another
        // player.
        _inputField.Content = "";
    }

    private void OnSubmitHandle()
    {
        string text = _inputField.Content;
        if (text.Length == 0)
        {
            TopTip.Show(Language.GetText("Input.Empty.Tips"));
            return;
        }
        // A text that GameDebuger takes as a command is not sent as a reason: the field is emptied
        // and the window stays open for another try.
        if (GameDebuger.ExcuteCommand(text))
        {
            _inputField.Content = "";
            return;
        }
        AccusePanel.Report(_menuParam, TipOffType.Other, text);
        CloseWithoutParam();
    }
}
