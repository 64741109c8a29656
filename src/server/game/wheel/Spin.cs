/*
 * Runs a spin from request to reply, and reports energy and wheel state outside of spins. Turn
 * checks the bet, takes the price, uses up the card, draws a slot and lets first WheelScore and
 * then the card change it. PayOut books what the final slot gives; for Fire and Steal it only
 * begins the attack or raid and hands back the target. The reply reads the player's balances, so
 * it must be built after the payout.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>One turn of the wheel: the price, the draw and what the slot pays. Attacks and raids pay when they are played.</summary>
public sealed class Spin : IFeature
{
    public void Register(Registry on)
    {
        on.Command<GameSpinWheelReq, GameSpinWheelRsp>(CMD.GameSpinWheelReq, Turn);
        on.Form("zhuanpan/exchange", Refresh);
        on.LoginData((player, data) => data["zhuanpan"] = Wheel.ToJson(player));
    }

    private static GameSpinWheelRsp Turn(Player player, GameSpinWheelReq request)
    {
        long bet = request.Bet;
        // Checked first, so that a refused bet costs neither energy nor a card.
        if (bet < 1 || !Bets.MayUse(player, bet))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.Energy, bet, ERROR.ErrWheelEnergyInsufficient);
        Statistics.Count(player, "wheel_total");

        // The card is spent whatever comes up: a coin card is gone even when the slot gives
        // shields.
        PropertyType card = FunctionCards.Use(player, request.CardID);
        int id = Wheel.Draw(player);
        // Slots count from 1, the list from 0. The card acts on what WheelScore returned, and the
        // score slots are not among the types it can swap. ResultID below still names the drawn
        // position.
        SnoutkinWheelGridItem slot = FunctionCards.Change(WheelScore.Change(player, id, Wheel.Config(player).Grids[id - 1]), card);
        JObject? target = PayOut(player, slot, bet, card);
        SpinScores.CountSlot(player, slot.ResultType, bet);
        return new GameSpinWheelRsp
        {
            RemainEnergy = player.Amount(PropertyType.Energy),
            RemainMoney = player.Amount(PropertyType.Money),
            RemainShield = player.Amount(PropertyType.Shield),
            RecoverSec = Energy.RegainIn(player),
            ResultType = slot.ResultType,
            ResultID = id,
            PHPStealFireInfo = target == null ? "" : new JObject { ["_d"] = new JObject { ["ret"] = 0, ["data"] = target } }.ToString(Formatting.None),
        };
    }

    /// <summary>Pays the slot.</summary>
    /// <returns>Whom to attack or raid, if that is what the slot gives.</returns>
    private static JObject? PayOut(Player player, SnoutkinWheelGridItem slot, long bet, PropertyType card)
    {
        switch (slot.ResultType)
        {
            case WheelResultType.Money:
                // A slot of 100 with a bet of 3 and a FiveTimesGoldCard gives 100 * 3 * 5 = 1500.
                // The share from Pets is worked out from that product.
                long coins = slot.Count * bet * FunctionCards.CoinFactor(card);
                Statistics.Count(player, "get_money", player.Earn(PropertyType.Money, coins + Pets.Share(player, Pets.Bear, coins)).Incr);
                return null;
            case WheelResultType.StarMul:
                player.Earn(PropertyType.Money, slot.Count * player.Record<IslandRecord>().Stars * bet);
                SpinScores.Count(player, SpinOutcome.StarMultiple, bet);
                return null;
            case WheelResultType.Energy:
                player.Earn(PropertyType.Energy, slot.Count * bet);
                SpinScores.Count(player, SpinOutcome.Energy, bet);
                return null;
            case WheelResultType.Shield:
                // The client shows one energy for every shield that has no place.
                long shields = player.Amount(PropertyType.Shield) + bet;
                // One shield comes per bet, whatever the slot's Count. With 2 shields, a bet of 3
                // and room for 3, the sum is 5: 3 are kept and 2 become energy.
                long kept = Math.Min(Wheel.MaxShields(player), shields);
                player.SetAmount(PropertyType.Shield, kept);
                player.Earn(PropertyType.Energy, shields - kept);
                return null;
            case WheelResultType.Fire:
                return new JObject { ["fireTarget"] = Attack.Begin(player, bet) };
            case WheelResultType.Steal:
                return new JObject { ["stealTarget"] = Raid.Begin(player, bet) };
            case WheelResultType.WheelScore1 or WheelResultType.WheelScore2 or WheelResultType.WheelScore3:
                WheelScore.Count(player, slot.ResultType, bet);
                return null;
            default:
                return null;
        }
    }

    /// <summary>Tells a waiting client how much energy has come back.</summary>
    private static JObject Refresh(Player player, Form form)
    {
        var data = new JObject { ["tili"] = player.Amount(PropertyType.Energy) };
        long time = Energy.RegainIn(player);
        // The field is left out when RegainIn gives zero or less.
        if (time > 0)
            data["time"] = time;
        return new JObject { ["data"] = data };
    }
}
