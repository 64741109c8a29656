/*
 * Announces the player's own properties to the feature tables: which event tells of a change, and
 * how some of them look as a reward. PropertyEvents later looks the event name up by property key
 * and gets an empty text for a key that is not in the table, so a property without an entry
 * changes silently.
 */
namespace Snoutkin.Client;

public sealed class PlayerFeature : IFeature
{
    public void Register(Features on)
    {
        on.Property(PropertyNames.Money, EventNames.MoneyChanged);
        on.Property(PropertyNames.Energy, EventNames.EnergyChanged);
        on.Property(PropertyNames.Diamond, EventNames.DiamondChanged);
        on.Property(PropertyNames.Star, EventNames.StarChanged);
        // The key must be the same constant that UserData.Shield reads, or changes of the shield
        // would be looked up in vain.
        on.Property(PropertyNames.Shiled, EventNames.ShieldChanged);
        on.Property(PropertyNames.MiniShield, EventNames.MiniShieldChanged);
        on.Reward(PropertyNames.Money, new RewardKind { Scale = 1.1f });
        on.Reward(PropertyNames.Diamond, new RewardKind { Scale = 1.12f });
        // Energy alone among these rewards also brings a tips callback.
        on.Reward(PropertyNames.Energy, new RewardKind { Scale = .82f, Tips = PreviewDetailTips_BetBlast.Show });
        on.Reward(PropertyNames.MiniShield, new RewardKind { Scale = .9f });
        on.Property(PropertyNames.GoldShield, EventNames.GoldShieldChanged);
        on.Property(PropertyNames.Vip, EventNames.VipChanged);
        on.Property(PropertyNames.Summon, EventNames.SummonChanged);
        on.Property(PropertyNames.Refresh, EventNames.RefreshChanged);
        on.Property(PropertyNames.PowerfulPic, EventNames.PowerfulPicChanged);
        on.Property(PropertyNames.Water, EventNames.WaterChanged);
        on.Property(PropertyNames.Dart, EventNames.DartChanged);
        on.Property(PropertyNames.WishBall, EventNames.WishBallChanged);
        on.Property(PropertyNames.Donuts, EventNames.DonutsChanged);
        on.Property(PropertyNames.Fuel, EventNames.FuelChanged);
        on.Property(PropertyNames.Saw, EventNames.SawChanged);
    }
}
