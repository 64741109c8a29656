namespace Snoutkin.Client;

/// <summary>A friend who may be asked for help.</summary>
public sealed class UIPetFriendInviteListItemData(PlayerBaseData player)
{
    public PlayerBaseData PlayerData { get; } = player;
    public bool IsSelected { get; set; }
}
