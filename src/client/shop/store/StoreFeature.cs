using Snoutkin.Protocol;

namespace Snoutkin.Client;

public sealed class StoreFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PurchaseMgr>(5);
        on.Manager<QuickStoreMgr>(37);
        on.Windows("Common", WinID.BuyMultipleDialog);
        on.Windows("Store", WinID.StorePopup, WinID.PayExchConfirmDialog, WinID.PayResultPanel);
        on.Windows("QuickStore", WinID.QuickStorePopup);
        on.Jump(JumpType.Store, JumpInfoHelper.JumpToStore);
        on.Push(SocketMessageType.MsgTypeDelivery, PushEventMgr.OnBroadDelivery);
        on.Event(ActivityName.Recharge, center: new(JumpType.None, "Assets/ActivityCenter/ActivityCenter_Recharge"));

        on.Jump(JumpType.WebShop, JumpInfoHelper.JumpToWebShop);
        on.Event(ActivityName.WebShop, ActivityData.Create<WebShopData>, center: new(JumpType.WebShop, "Assets/ActivityCenter/ActivityCenter_WebShop", true));

        // More cards in the boxes that are sold.
        on.Jump(JumpType.CardsBoom, JumpInfoHelper.JumpToCardsBoom);
        on.Event(ActivityName.CardsBoom, ActivityData.Create<CardsBoomEntranceData>, center: new(JumpType.CardsBoom, "Assets/ActivityCenter/ActivityCenter_CardsBoom", true));
    }
}
