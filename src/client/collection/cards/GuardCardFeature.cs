using Snoutkin.Protocol;

namespace Snoutkin.Client;

public sealed class GuardCardFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<GuardCardMgr>(36);
        on.Windows("GuardCard", WinID.UIGuardCardMainPanel, WinID.UIGuardCardGroupPanel, WinID.UIGuardCardRulePanel, WinID.UIGuardCardCardView,
            WinID.UIGuardCardMessagePanel, WinID.UIGuardCardExchangePanel, WinID.CardTreasureBoxStore, WinID.CardTreasureBoxBuyPanel,
            WinID.UIGuardCardBoxAnimation, WinID.UIFinalCardDetail);
        on.Windows("GuardCard/CardItem", WinID.UIGuardCardGainCard, WinID.UIGuardCardGroupRewardAnimat);
        on.Windows("GuardCard/MagicCard", WinID.GainGuardMagicCardPanel, WinID.GuardMagicCardTipPanel, WinID.MagicCardExchangePanel,
            WinID.GuardMagicCardUseDialog, WinID.ExchangeMagicCardSuccPanel);
        on.Jump(JumpType.Guard, JumpInfoHelper.JumpToGuard);
        on.Push(SocketMessageType.GuardCard, static json => GuardCardMgr.Instance.OnReceiveCardHandler(json));
        on.Event(ActivityName.Guard, ActivityData.Create<GuardEntranceData>, entrance: "GuardCard");
        on.Event(ActivityName.GoldCardExchange, ActivityData.Create<GoldCardExchangeData>,
            center: new(JumpType.Guard, "Assets/ActivityCenter/ActivityCenter_GoldCardExchange", true));
        on.Reward(PropertyNames.GuardCardBox, CardRewards.ShowBox);
        on.Reward(PropertyNames.GuardCard, CardRewards.ShowCards);
        on.Reward(PropertyNames.RandomDiamondCard, CardRewards.ShowDiamondCard);
        on.Reward(PropertyNames.GuardMagicCard, CardRewards.ShowMagicCard);
        on.Reward(PropertyNames.PurpleMagicCard, CardRewards.ShowMagicCard);
        on.Reward(PropertyNames.MagicCardDiamond, CardRewards.ShowMagicCard);

        // More for a complete set of cards.
        on.Windows("SetBlast", WinID.SetBlastPopup);
        on.Jump(JumpType.SetBlast, JumpInfoHelper.JumpToSetBlast);
        on.Event(ActivityName.SetBlast, ActivityData.Create<SetBlastEntranceData>, beginsByTable: true);
    }
}
