using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>One card as the tables tell it. Its number is that of its set times a hundred, plus its place there.</summary>
public sealed record CardRow(long Id, SnoutkinGuardCardConfig Group, SnoutkinGuardCardProperty Row)
{
    public long Stars(World world) => Row.CardType == GuardCardType.Diamond ? Row.Star * CardTables.DiamondFactor(world) : Row.Star;
}

/// <summary>What the card tables say.</summary>
public static class CardTables
{

    public static bool IsSeason(long group) => group > CardRules.LastAlbumGroup;

    public static IEnumerable<SnoutkinGuardCardConfig> Groups(World world) => world.Tables.Get<SnoutkinGuardCardConfigAry>("SnoutkinGuardCard").Ary;

    public static SnoutkinGuardCardConstantConfig Constants(World world) =>
        world.Tables.Get<SnoutkinGuardCardConstantConfigAry>("SnoutkinGuardCardConstant").Ary[0];

    public static IEnumerable<CardRow> CardsOf(SnoutkinGuardCardConfig group) =>
        group.Cards.Select((row, i) => new CardRow(group.GroupId * 100 + i, group, row));

    public static CardRow? Find(World world, long card) =>
        Groups(world).FirstOrDefault(group => group.GroupId == card / 100) is { } group ? CardsOf(group).FirstOrDefault(row => row.Id == card) : null;

    public static long DiamondFactor(World world) => world.Tables.Has("SnoutkinSeasonConstant")
        ? world.Tables.Get<SnoutkinSeasonConstantConfigAry>("SnoutkinSeasonConstant").Ary.FirstOrDefault()?.DiamondCardStarNum ?? 1 : 1;

    /// <summary>The cards that boxes may hold for this player: of open sets that the island has reached. The first ones wait in the album until it opens.</summary>
    public static List<CardRow> Reachable(Player player)
    {
        long island = Math.Max(player.Record<IslandRecord>().Id, Constants(player.World).ShowOrbelleId), last = Constants(player.World).OpenGroupId;
        return [.. Groups(player.World).Where(group => group.GroupId <= last).SelectMany(CardsOf).Where(card => card.Row.UnlockOrbelle <= island)];
    }
}
