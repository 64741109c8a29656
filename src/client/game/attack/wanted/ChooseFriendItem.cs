/*
 * Ties one row's check box to the selection flag of the friend it shows. A click goes through the
 * limit check into the flag, from which ChooseFriendMgr later gathers the receivers; a select-all
 * event only sets the box.
 */
namespace Snoutkin.Client;

/// <summary>A friend with a check box.</summary>
public sealed class ChooseFriendItem : Component
{
    [Child("CheckButton")] private UICheckButton _checkBtn = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    private ChooseFriendItemData? _data;

    protected override void Awake()
    {
        _checkBtn.SetValueChangeCallback(OnValueChangeCallback);
        this.Hear(EventNames.InviteFriendSelectedAllEvent, OnSelectedAll);
    }
    private void OnSelectedAll(object? isSelected) => _checkBtn.IsChecked = isSelected is true;

    public void SetData(ChooseFriendItemData data)
    {
        _data = data;
        _avatar.SetPlayerData(data.FriendData);
        _nameText.Content = data.FriendData.Name;
        _checkBtn.IsChecked = data.IsSelected;
    }

    private void OnValueChangeCallback(bool isSelected)
    {
        if (_data == null)
            return;
        var friends = ChooseFriendMgr.Instance;
        // A sixth choice is turned down before the flag is written. A friend whose flag is already
        // set passes, so a tick that merely mirrors the data is not refused.
        if (isSelected && !_data.IsSelected && friends.GetSendFriendsList().Count >= ChooseFriendPanel.MostFriends)
        {
            TopTip.Show(Language.GetText("Wanted.Invite.Limit"));
            _checkBtn.IsChecked = false;
            return;
        }
        // Read before the flag changes, because unticking concerns the panel's own box only when
        // it ends a full selection: with three friends ticked, the first unticked sends false, the
        // second sends nothing.
        bool wereAll = friends.IsSelectedAll();
        _data.IsSelected = isSelected;
        if (isSelected ? friends.IsSelectedAll() : wereAll)
            EventCenter.Invoke(EventNames.UpdateCheckBtnStatus, isSelected);
    }
}
