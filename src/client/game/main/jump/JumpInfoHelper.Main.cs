/*
 * Builds the routines for the lasting parts of the game, which need no running event. Most are a
 * single Open that passes its parameter on unchanged. The rest choose by the player's state, as
 * for guests and clan members, or wait for an answer before they go on. CloseActivityCenterPanel
 * is shared with the event ways, which call it before showing their own window.
 */
using System.Collections;

namespace Snoutkin.Client;

// What is always there: views, the menu's rows, shop, cards, clans.
public static partial class JumpInfoHelper
{
    /// <summary>
    /// One list serves all jumps to the card boxes, so whoever receives it must not change it: the
    /// change would show in later jumps.
    /// </summary>
    private static readonly List<string> StoreReport = ["4", "0", "0"];

    public static IEnumerator JumpToIsland() => GameSceneController.Instance.SwitchWheelToIsland();
    public static IEnumerator JumpToMap() => GameSceneController.Instance.EnterMapOrMiner();
    public static IEnumerator JumpToStore(object? param) => Open(WinID.StorePopup, param);
    public static IEnumerator JumpToFreeEnergy() => Open(WinID.UIFriendPanel);
    public static IEnumerator JumpToBadGuysLeaderboard() => Open(WinID.BadGuysPanel);
    public static IEnumerator JumpToRank() => Open(WinID.LeaderboardPanel);
    public static IEnumerator JumpToMessageCenter(object? param) => Open(WinID.MessageCenterPanel, param);
    public static IEnumerator JumpToSettings() => Open(WinID.SettingPanelPopup);
    public static IEnumerator JumpToGuard(object? param) => Open(WinID.UIGuardCardMainPanel, param);
    /// <summary>
    /// A FamilyId of 0 or less means no clan, and the list of clans opens instead.
    /// </summary>
    public static IEnumerator JumpToClan(object? param) => Open(Global.UserData.FamilyId > 0 ? WinID.UIClanMainPanel : WinID.UIClanListPanel, param);
    public static IEnumerator JumpToClanMemberPanel(long familyId) => Open(WinID.UIClanMemberPanel, familyId);
    public static IEnumerator JumpToUpgradePanel(GameUpdatePanelParams? param) => Open(WinID.GameUpdatePanel, param);
    public static IEnumerator JumpToSVIP() => Open(WinID.SVIPDetailPopup);
    public static IEnumerator JumpToADGiftBox(object? extraInfo) => Open(WinID.UIADGiftBoxPanel);
    public static IEnumerator JumpToQuickGiftBox(object? extraInfo) => Open(WinID.QuickGiftBoxPanel);
    public static IEnumerator JumpToNotice() => BulletinBoardPanel.Popup();

    /// <summary>A guest has nobody to invite yet: first comes the account.</summary>
    public static IEnumerator JumpToInvite()
    {
        if (!Global.IsGuest)
        {
            // This is a whole new jump inside the first: LastOrigin becomes None even if the
            // player came from the main menu, and the count behind IsUnderWay rises once more
            // until it ends.
            yield return Jump(JumpType.MissionCenter, JumpFormType.None, "InviteFriend");
            yield break;
        }
        // Started on its own and not yielded, so this routine ends while the login guide may still
        // be showing.
        CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(0, true, "16", "2", "1"), null));
    }

    public static IEnumerator JumpToPet()
    {
        PetMgr.Instance.OpenPet();
        yield return null;
    }

    public static IEnumerator JumpToWebShop()
    {
        // Has to finish first, because the lines below read GameConfig.WebShopUrl afterwards.
        yield return GameGeneralMiniLogicMgr.Instance.GetWebShopUrl();
        // Sent before the address is checked, so the tap is reported even when no page opens.
        ReportHelper.ReportUserAction(new ReportData_UserAction("2", "21", "0", "16"));
        // The address comes from the server: nothing but a web page may be opened with it.
        if (Host.IsWebAddress(GameConfig.WebShopUrl))
            Host.Current.OpenAddress(GameConfig.WebShopUrl);
    }

    public static IEnumerator JumpToCardsBoom()
    {
        CloseActivityCenterPanel();
        yield return Open(WinID.StorePopup, new StorePopupParams(StoreTabType.Box, false, StoreReport));
    }

    public static IEnumerator JumpToShare()
    {
        // Sharing happens on the second step; a caller that advances the routine only once shares
        // nothing.
        yield return null;
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.FindIsland, ShareOpenType.Default, ShareWay.Either));
    }

    public static void CloseActivityCenterPanel()
    {
        // The ways that call this may start elsewhere, so a centre that is not open is left alone.
        if (UIManager.Instance.IsWinOpened(WinID.UIActivityCenterPanel))
            UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
    }
}
