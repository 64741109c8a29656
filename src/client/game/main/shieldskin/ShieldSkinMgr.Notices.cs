using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// Notices about skins, and the marks on those that the player has not looked at yet.
public sealed partial class ShieldSkinMgr
{
    private const string LastNoticeKey = "PrefsKeys.ShieldSkinPopRecord";

    private static string KeyOf(string name, int id) => string.Format(CultureInfo.InvariantCulture, "{0}_{1}", name, id);

    /// <summary>What is due now: nothing more on a day that has already had one.</summary>
    public List<ShieldSkinPopupConfig> GetNoticePopList()
    {
        if (IsPopupToday())
            return [];
        long now = Global.UserData.ServerTime;
        int version = Utils.GetVersionCode(GameConfig.Version);
        return Data.PopupCionfigDataList.FindAll(notice => notice.StartTime < now && now < notice.EndTime
            && GetPopupTimes(notice.UniqueID) < notice.MaxPopupCount && version >= Utils.GetVersionCode(notice.Version));
    }

    public bool IsPopupToday() => NewDays.IsTodayForTimestamp((long)UserPrefs.GetFloat(LastNoticeKey));
    public int GetPopupTimes(int uniqueID) => UserPrefs.GetInt(KeyOf(PrefsKeys.ShieldSkinPopRecord, uniqueID));

    public void OnShiledSkinNoticeShow(int uniqueID)
    {
        UserPrefs.SetInt(KeyOf(PrefsKeys.ShieldSkinPopRecord, uniqueID), GetPopupTimes(uniqueID) + 1);
        UserPrefs.SetFloat(LastNoticeKey, NewDays.LocalTimeStamp);
    }

    public IEnumerator ShowNoticeList(Action? callBack)
    {
        foreach (var notice in GetNoticePopList())
        {
            bool isClosed = false;
            yield return UIManager.Instance.OpenWin(WinID.UIShieldSkinNotice, _ => isClosed = true, notice);
            // A window that could not open will never say that it has closed.
            yield return Wait.Until(() => isClosed || !UIManager.Instance.IsWinOpened(WinID.UIShieldSkinNotice));
        }
        callBack?.Invoke();
    }

    private static void MarkSeen(int skinId) => UserPrefs.SetInt(KeyOf(PrefsKeys.ShieldSkinRed, skinId), 1);
    private static bool IsUnseen(ShieldSkinItem skin) => UserPrefs.GetInt(KeyOf(PrefsKeys.ShieldSkinRed, skin.ID)) == 0;

    public int GetNewShieldSkinNum() => Data.SkinItemDataList.Count(static skin => !skin.Has(ShieldSkinStatus.Locked) && IsUnseen(skin));
    public bool IsShowRedPointById(int shieldId) => Data.Find(shieldId) is { } skin && skin.IsOwned() && IsUnseen(skin);

    /// <summary>The player looks at a skin: it is no longer new.</summary>
    public void OnOpenInfoWin(int shieldId)
    {
        if (Data.Find(shieldId) is not { } skin || !skin.IsOwned())
            return;
        if (IsUnseen(skin))
            MarkSeen(shieldId);
        EventCenter.Invoke(EventNames.OnShieldSkinRefreshRedPoint);
    }
}
