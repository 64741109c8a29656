/*
 * Registers the shop with the client: managers, windows, jumps, a push handler and event entries
 * all go through the Features object that Register is given. The jump routines below are what
 * those jump types run. An event entry names its jump by type, so the type in its center and the
 * one given to on.Jump have to agree.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class StoreFeature : IFeature
{
    private static readonly List<string> StoreReport = ["4", "0", "0"];

    public void Register(Features on)
    {
        on.Manager<PurchaseMgr>(5);
        on.Manager<QuickStoreMgr>(37);
        on.Windows("Common", WinID.BuyMultipleDialog);
        on.Windows("Store", WinID.StorePopup, WinID.PayExchConfirmDialog, WinID.PayResultPanel);
        on.Windows("QuickStore", WinID.QuickStorePopup);
        on.Jump(JumpType.Store, JumpToStore);
        on.Push(SocketMessageType.MsgTypeDelivery, PushEventMgr.OnBroadDelivery);
        on.Event(ActivityName.Recharge, center: new(JumpType.None, "Assets/ActivityCenter/ActivityCenter_Recharge"));

        on.Jump(JumpType.WebShop, JumpToWebShop);
        on.Event(ActivityName.WebShop, ActivityData.Create<WebShopData>, center: new(JumpType.WebShop, "Assets/ActivityCenter/ActivityCenter_WebShop", true));

        // More cards in the boxes that are sold.
        on.Jump(JumpType.CardsBoom, JumpToCardsBoom);
        on.Event(ActivityName.CardsBoom, ActivityData.Create<CardsBoomEntranceData>, center: new(JumpType.CardsBoom, "Assets/ActivityCenter/ActivityCenter_CardsBoom", true));
    }

    private static IEnumerator JumpToStore(object? param) => JumpInfoHelper.Open(WinID.StorePopup, param);

    private static IEnumerator JumpToWebShop()
    {
        // GameConfig.WebShopUrl is read only after this wait, so the check and the opening below
        // use the address as it stands once the request has ended.
        yield return GameGeneralMiniLogicMgr.Instance.GetWebShopUrl();
        ReportHelper.ReportUserAction(new ReportData_UserAction("2", "21", "0", "16"));
        // The address comes from the server: nothing but a web page may be opened with it.
        if (Host.IsWebAddress(GameConfig.WebShopUrl))
            Host.Current.OpenAddress(GameConfig.WebShopUrl);
    }

    private static IEnumerator JumpToCardsBoom()
    {
        JumpInfoHelper.CloseActivityCenterPanel();
        // StoreReport goes along so that taps and purchases in the shop are reported under these
        // three module numbers.
        yield return JumpInfoHelper.Open(WinID.StorePopup, new StorePopupParams(StoreTabType.Box, false, StoreReport));
    }
}
