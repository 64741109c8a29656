namespace Snoutkin.Client;

/// <summary>Which event tells that a property has changed.</summary>
internal static class PropertyEvents
{
    private static readonly Dictionary<string, string> Names = new(Features.All.PropertyEvents)
    {
        [PropertyNames.Money] = EventNames.MoneyChanged,
        [PropertyNames.Energy] = EventNames.EnergyChanged,
        [PropertyNames.Diamond] = EventNames.DiamondChanged,
        [PropertyNames.Star] = EventNames.StarChanged,
        [PropertyNames.Shiled] = EventNames.ShieldChanged,
        [PropertyNames.WantedSmall] = EventNames.WantedSmallChanged,
        [PropertyNames.WantedLarge] = EventNames.WantedLargeChanged,
        [PropertyNames.Vip] = EventNames.VipChanged,
        [PropertyNames.PetFeedExp] = EventNames.PetFeedExpChanged,
        [PropertyNames.PetFeedEnergy] = EventNames.PetFeedEnergyChanged,
        [PropertyNames.MiniShield] = EventNames.MiniShieldChanged,
        [PropertyNames.Speaker] = EventNames.SpeakerChanged,
        [PropertyNames.Summon] = EventNames.SummonChanged,
        [PropertyNames.DungeonGun] = EventNames.DungeonGunChanged,
        [PropertyNames.MagicBottle] = EventNames.MagicBottleChanged,
        [PropertyNames.SnowBall] = EventNames.SnowBallChanged,
        [PropertyNames.Refresh] = EventNames.RefreshChanged,
        [PropertyNames.PowerfulPic] = EventNames.PowerfulPicChanged,
        [PropertyNames.Water] = EventNames.WaterChanged,
        [PropertyNames.Dart] = EventNames.DartChanged,
        [PropertyNames.GoldShield] = EventNames.GoldShieldChanged,
        [PropertyNames.WishBall] = EventNames.WishBallChanged,
        [PropertyNames.Activeness] = EventNames.ActivenessChanged,
        [PropertyNames.Donuts] = EventNames.DonutsChanged,
        [PropertyNames.Fuel] = EventNames.FuelChanged,
        [PropertyNames.Saw] = EventNames.SawChanged,
        [PropertyNames.PassMedal] = EventNames.PassMedalChanged,
        [PropertyNames.PowerBaby] = EventNames.PassMedalChanged,
        [PropertyNames.WishTreeBall] = EventNames.WishTreeBallNumChange,
        [PropertyNames.IndentProp1] = EventNames.IndentMissionNumChange,
        [PropertyNames.IndentProp2] = EventNames.IndentMissionNumChange,
        [PropertyNames.IndentProp3] = EventNames.IndentMissionNumChange,
        [PropertyNames.IndentProp4] = EventNames.IndentMissionNumChange,
        [PropertyNames.ScratchCard] = EventNames.ScratchCardCountChanged,
        [PropertyNames.SnoutkinPartyCoin] = EventNames.SnoutkinPartyCoinChanged,
    };

    /// <summary>Empty for a property that changes silently.</summary>
    public static string GetChangeEventName(string key) => Names.GetValueOrDefault(key, "");
}
