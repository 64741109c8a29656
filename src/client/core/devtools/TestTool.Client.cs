/*
 * Gives the panel a table of commands with their callbacks. CommitCMD picks a callback by the
 * dropdown's index and hands it the trimmed parameter. The helpers write device prefs or delete
 * files, and Tester calls them too.
 */
namespace Snoutkin.Client;

// What the client does by itself. Servers change at the next start.
public sealed partial class TestTool
{
    /// <summary>
    /// Awake copies the rows in this order into the dropdown's list, so a row's index is the only
    /// link to its callback.
    /// </summary>
    private static readonly List<ClientTool> clientToolSubData =
    [
        new("清除数据和缓存", "", _ => ClearBundles()),
        new("随机一个新游客", "", _ => GameConfig.NewGuest()),
        new("固定游客登录", "请输入一个固定的mac地址", SetGuestMac),
        new("切换到测试环境", "", _ => ChangeCgi(CgiType.Test)),
        new("切换到预发布环境", "", _ => ChangeCgi(CgiType.Pre)),
        new("切换到正式环境", "", _ => ChangeCgi(CgiType.Release)),
        new("模拟IOS审核", "", _ => GameDebuger.ExcuteCommand(GameDebuger.CMD_AppStoreVerify)),
        new("切换繁体IOS", "", _ => EventCenter.Invoke(EventNames.ChangeTWIosPlatformEvent)),
    ];

    /// <summary>The next start downloads them again.</summary>
    internal static void ClearBundles()
    {
        string folder = DataFolder.File("AssetBundles");
        // Takes just the files directly in the folder; a missing folder gives an empty list.
        foreach (string file in Directory.Exists(folder) ? Directory.GetFiles(folder) : [])
            Log.Guard(() => File.Delete(file), nameof(TestTool));
    }

    internal static void SetGuestMac(string mac)
    {
        if (mac.Length == 0)
            return;
        DevicePrefs.SetString(PrefsKeys.NewGuestUid, mac);
        DevicePrefs.SetString(PrefsKeys.GuestToken, "");
    }

    internal static void ChangeCgi(CgiType type) => DevicePrefs.SetInt(PrefsKeys.GameCgiType, (int)type);
}
