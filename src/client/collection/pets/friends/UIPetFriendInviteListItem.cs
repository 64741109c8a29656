/*
 * Shows one friend and writes the tick into the row's data object, not just into the check box.
 * SetData reads it back, so a tick survives when the list binds the friend to a row again. Taps on
 * the row and on the check box both go through Select.
 */
namespace Snoutkin.Client;

/// <summary>A friend with a check box; the whole row ticks it.</summary>
public sealed class UIPetFriendInviteListItem : Component
{
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _userName = null!;
    [Child("Stripe")] private Node _background = null!;
    [Child("CheckButton")] private UICheckButton _checkButton = null!;
    private UIPetFriendInviteListItemData? _data;

    protected override void Awake()
    {
        // The row turns the stored tick around, while the check box passes its own new value.
        Get<Button>()!.OnClick += () => Select(_data is { IsSelected: false });
        _checkButton.SetValueChangeCallback(Select);
    }

    private void Select(bool isSelected)
    {
        if (_data != null)
            _data.IsSelected = isSelected;
        _checkButton.SetCheckBtnStatus(isSelected);
    }

    public void SetData(UIPetFriendInviteListItemData data, int index)
    {
        _data = data;
        _userName.Content = data.PlayerData.Name;
        _avatar.SetPlayerData(data.PlayerData);
        _background.SetActive(index % 2 == 0);
        _checkButton.SetCheckBtnStatus(data.IsSelected);
    }
}
