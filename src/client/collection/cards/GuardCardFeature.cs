/*
 * Registers everything the card feature offers with the client: its manager, windows, jumps,
 * server push, events and reward kinds. Register only fills tables; the lambdas and method groups
 * it passes run later, when a message arrives, a jump is taken or a reward is drawn. The set blast
 * event is registered in the same pass, with its own window, jump and entrance data. The two jump
 * routines at the end turn a jump into opening a window.
 */
using System.Collections;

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
        on.Jump(JumpType.Guard, JumpToGuard);
        // The lambda looks up the manager when a message arrives, so registering the handler does
        // not touch the instance.
        on.Push(SocketMessageType.GuardCard, static json => GuardCardMgr.Instance.OnReceiveCardHandler(json));
        on.Event(ActivityName.Guard, ActivityData.Create<GuardEntranceData>, entrance: "GuardCard");
        on.Event(ActivityName.GoldCardExchange, ActivityData.Create<GoldCardExchangeData>,
            center: new(JumpType.Guard, "Assets/ActivityCenter/ActivityCenter_GoldCardExchange", true));
        on.Reward(PropertyNames.GuardCardBox, new RewardKind { Show = CardRewards.ShowBox, Scale = .9f, IsBox = true });
        on.Reward(PropertyNames.GuardCard, new RewardKind { Show = CardRewards.ShowCards, Icon = static (icon, _) => icon.SetGuardCardIcon(), Scale = .5f });
        on.Reward(PropertyNames.GuardCardRandom, new RewardKind { Icon = static (icon, _) => icon.SetRandomGuardCardIcon() });
        // This kind sets neither Scale nor Rank. It draws itself from a prefab and brings its own
        // tips window.
        on.Reward(PropertyNames.RandomDiamondCard, new RewardKind
        {
            Show = CardRewards.ShowDiamondCard, Icon = DrawOwn, Tips = static param => RewardPreviewDetailTipsBase.Show(PreviewDetailTipsPath.RandomDiamondCard, param),
        });
        on.Reward(PropertyNames.GuardMagicCard, new RewardKind { Show = CardRewards.ShowMagicCard, Rank = 3, IsMagicCard = true });
        on.Reward(PropertyNames.PurpleMagicCard, new RewardKind { Show = CardRewards.ShowMagicCard, Rank = 3, IsMagicCard = true });
        // The three magic kinds share ShowMagicCard and the IsMagicCard mark; only this one has
        // its own icon and tips, and it sets no Rank.
        on.Reward(PropertyNames.MagicCardDiamond, new RewardKind
        {
            Show = CardRewards.ShowMagicCard, Icon = DrawOwn, Tips = static param => RewardPreviewDetailTipsBase.Show(PreviewDetailTipsPath.DiamondMagicCard, param),
            IsMagicCard = true,
        });

        // More for a complete set of cards.
        on.Windows("SetBlast", WinID.SetBlastPopup);
        on.Jump(JumpType.SetBlast, JumpToSetBlast);
        on.Event(ActivityName.SetBlast, ActivityData.Create<SetBlastEntranceData>, beginsByTable: true, windows: [WinID.SetBlastPopup]);
    }

    /// <summary>
    /// The prefab is found by name, so a kind that uses this needs one called "RewardPreview_" plus
    /// its property name.
    /// </summary>
    private static void DrawOwn(RewardPreviewItem icon, RewardItemData item) => icon.LoadNormalPrefab("RewardPreview_" + item.PropertyName);

    private static IEnumerator JumpToGuard(object? param) => JumpInfoHelper.Open(WinID.UIGuardCardMainPanel, param);
    private static IEnumerator JumpToSetBlast() => JumpInfoHelper.Open(WinID.SetBlastPopup);
}
