namespace Snoutkin.Client;

/// <summary>The rows of the menu. Their names are parts of text keys and pictures.</summary>
public enum MenuType { Build, Map, Store, ShieldSkin, Energy, Invite, BadGuys, Rank, News, Setting }

internal sealed record MenuItemInfo(MenuType Type, JumpType Jump, Func<object>? Param = null);

internal static class MenuItems
{
    /// <summary>In the order in which they stand.</summary>
    public static readonly MenuItemInfo[] All =
    [
        new(MenuType.Build, JumpType.Island),
        new(MenuType.Map, JumpType.Map),
        new(MenuType.Store, JumpType.Store, static () => new StorePopupParams(StoreTabType.Diamond, false, ["4", "0", "0"])),
        new(MenuType.ShieldSkin, JumpType.ShieldSkin),
        new(MenuType.Energy, JumpType.SendEnergy),
        new(MenuType.Invite, JumpType.Invite),
        new(MenuType.BadGuys, JumpType.BadGuys),
        new(MenuType.Rank, JumpType.Rank),
        new(MenuType.News, JumpType.News),
        new(MenuType.Setting, JumpType.Setting),
    ];

    /// <summary>How much waits behind a row; nothing for rows that never say.</summary>
    public static int? NoticeOf(string itemType) => itemType switch
    {
        nameof(MenuType.News) => MessageCenterMgr.Instance.rewardCount,
        nameof(MenuType.Map) => MinerMgr.Instance.IsCanUpgradeMiner ? 1 : 0,
        nameof(MenuType.Energy) => ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance) is { IsNotice: true } ? 1 : 0,
        nameof(MenuType.ShieldSkin) => ShieldSkinMgr.Instance.GetNewShieldSkinNum(),
        _ => null,
    };
}
