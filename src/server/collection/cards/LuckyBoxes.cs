/*
 * Gives and previews boxes that hold a fixed list of rewards, with only the amounts left to
 * chance. Preview and Give read the same table row through Row and scale coins through Scaled, so
 * the range shown is the one that is drawn from.
 */
namespace Snoutkin.Server;

/// <summary>Boxes with something of everything, as their table says.</summary>
public sealed class LuckyBoxes : IFeature
{
    private const long DefaultBox = 202;

    public void Register(Registry on)
    {
        on.Command<GameGuardCardLuckShowReq, GameGuardCardLuckShowRsp>(CMD.GameLuckyBoxShowReq, (player, request) =>
            new GameGuardCardLuckShowRsp { Box = Preview(player, request.BoxId) });
        on.Gives(PropertyType.LuckyBox, Give);
    }

    /// <summary>
    /// Zero stands for box 202; any other number without a row is refused.
    /// </summary>
    private static SnoutkinGuardCardLuckyConfig Row(Player player, long box) =>
        player.World.Tables.Get<SnoutkinGuardCardLuckyConfigAry>("SnoutkinGuardCardLucky").Ary.FirstOrDefault(row => row.ID == (box == 0 ? DefaultBox : box))
        ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    private static Reward Preview(Player player, long box) => new()
    {
        PropID = PropertyType.LuckyBox, ID = box, Min = 1, Max = 1,
        InnerReward = { Row(player, box).RewardList.Select(item => new Reward { PropID = item.PropID, Min = Scaled(player, item, item.Min), Max = Scaled(player, item, item.Max), ID = item.BoxId }) },
    };

    private static long Scaled(Player player, LuckyReward item, long amount) => item.PropID == PropertyType.Money ? Coins.Scale(player, amount) : amount;

    private static Reward Give(Player player, Reward reward)
    {
        SnoutkinGuardCardLuckyConfig row = Row(player, reward.ID);
        reward.Total = reward.Incr;
        // Each box gives every item of the list, with a roll of its own. The upper bound of
        // NextInt64 is exclusive, hence the + 1: Min 2 and Max 4 give 2, 3 or 4. Coins are scaled
        // after the roll.
        for (long i = 0; i < reward.Incr; i++)
            reward.InnerReward.AddRange(row.RewardList.Select(item =>
                player.Give(item.PropID, Scaled(player, item, player.World.Dice.NextInt64(item.Min, item.Max + 1)), item.BoxId)));
        return reward;
    }
}
