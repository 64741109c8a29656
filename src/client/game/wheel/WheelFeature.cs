/*
 * Makes the wheel known to the rest of the client by handing its managers, windows, spin guide,
 * card rewards and bet blast event to the Features object. Register does all of it in one pass;
 * the guide, the icon setter and the jump are handed over as delegates to be run later.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class WheelFeature : IFeature
{
    private static readonly string[] s_cards =
    [
        PropertyNames.FireCard, PropertyNames.StealCard, PropertyNames.ShieldCard,
        PropertyNames.TwoTimesGoldCard, PropertyNames.FiveTimesGoldCard, PropertyNames.TenTimesGoldCard,
    ];

    public void Register(Features on)
    {
        on.Manager<WheelAssetsMgr>(11);
        on.Manager<WheelMgr>(12);
        on.Manager<WheelEventMgr>(13);
        on.Manager<BetMgr>(23);
        on.Manager<FunctionCardMgr>(24);
        on.Window(WinID.UIRotateEnergy, "Energy/UI_RotateEnergy");
        on.Window(WinID.UIRotateShield, "Shield/UI_RotateShield");
        on.Window(WinID.UIRotateStarMutiple, "StarMutiple/UI_RotateStarMutiple");
        on.Windows("Energy", WinID.EnergyChangeAnimat);
        on.Windows("PlayButton", WinID.BetMultipleTip);
        on.Windows("WheelCommon", WinID.RotateMutileMoney);
        on.Windows("FunctionCard", WinID.FunctionCardPanel);
        on.Guide(GuideID.Spin, static () => new SpinGuide());
        // A card name missing from s_cards gets no reward kind here, and with it neither this icon
        // setter nor this scale.
        foreach (string card in s_cards)
            on.Reward(card, new RewardKind { Icon = static (icon, item) => icon.SetFunctionCardIcon(item), Scale = .7f });

        // Higher bets for a while.
        on.Windows("BetBlast", WinID.BetBlastPopup);
        on.Jump(JumpType.BetBlast, JumpToBetBlast);
        // Ties in with the jump above: a click on the entrance made here asks for
        // JumpType.BetBlast, which runs JumpToBetBlast and opens the popup.
        on.Event(ActivityName.BetBlast, ActivityData.Create<BetBlastEntranceData>, beginsByTable: true, windows: [WinID.BetBlastPopup]);
    }

    private static IEnumerator JumpToBetBlast() => JumpInfoHelper.Open(WinID.BetBlastPopup);
}
