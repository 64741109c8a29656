/*
 * Makes the coin miner known to the game: manager, windows, event entrance, jump, guide, trade
 * messages and the properties whose changes other code listens to.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class CoinMinerFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<CoinMinerMgr>(72);
        on.Windows("CoinMiner", WinID.CoinMinerPopup, WinID.CoinMinerFreeReward, WinID.CoinMinerExchangePanel,
            WinID.CoinMinerExchangeRewardPanel, WinID.CoinMinerRankPanel);
        on.Event(ActivityName.CoinMiner, ActivityData.Create<CoinMinerEntranceData>, center: new(JumpType.CoinMiner), windows: [WinID.CoinMinerPopup]);
        on.Jump(JumpType.CoinMiner, JumpToCoinMiner);
        on.Guide(GuideID.CoinMiner, static () => new CoinMinerGuide());
        // One handler receives all the trade messages, so a name added to the list needs no
        // further registration here.
        foreach (string message in CoinMinerTrades.Messages)
            on.Push(message, CoinMinerTrades.Receive);

        on.Property(PropertyNames.MineBomb, EventNames.MineBombNumChange);
        on.Property(PropertyNames.MineShovel, EventNames.MineShovelNumChange);
        on.Property(PropertyNames.MineFirework, EventNames.MineFireworkNumChange);
        // All six pieces share one event. Listeners cannot tell from its name which piece changed,
        // so they redraw every piece they show.
        for (int piece = 1; piece <= 6; piece++)
            on.Property(PropertyNames.MinePiece + piece, EventNames.MinePieceNumChange);
    }

    private static IEnumerator JumpToCoinMiner() => JumpInfoHelper.WhileRunning(ActivityName.CoinMiner, static () => JumpInfoHelper.Open(WinID.CoinMinerPopup));
}
