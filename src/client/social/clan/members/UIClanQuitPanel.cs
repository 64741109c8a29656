/*
 * Names the clan from the open parameters in a question and, on confirmation, has ClanMgr quit it;
 * the window closes without waiting for the answer, and the callback then tells the rest of the
 * client through ClanInfoChangeEvent.
 */
namespace Snoutkin.Client;

/// <summary>Asks before the player leaves the clan.</summary>
public sealed class UIClanQuitPanel : UIWin
{
    [Child("Mascot")] private ClipPlayer _snoutAnimation = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Cancel")] private Button _cancelBtn = null!;
    [Child("Panel/Content/Message")] private Text _confirmText = null!;

    private ClanData? _data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _cancelBtn.OnClick += CloseWithoutParam;
        _confirmBtn.OnClick += Quit;
    }

    protected override void OnOpen(object? openParams)
    {
        // Anything but a ClanData leaves null here: the question then has an empty name, and
        // confirming only closes the window.
        _data = openParams as ClanData;
        _snoutAnimation.Play("angry");
        _confirmText.Content = StringUtils.FormatLanguage("Clan.MemberView.QuitPopup.ConfirmTips", _data?.name ?? "");
        base.OnOpen(openParams);
    }

    private void Quit()
    {
        if (_data != null)
            ClanMgr.Instance.DoQuitClan(_data.familyId, static () => EventCenter.Invoke(EventNames.ClanInfoChangeEvent));
        CloseWithoutParam();
    }
}
