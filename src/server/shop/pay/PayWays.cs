using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>With what players can pay, and what it costs in that money. A way that cannot be offered here is not named to anybody.</summary>
internal static class PayWays
{
    /// <summary>The store of the device: here a question inside the game.</summary>
    private const string Store = "android";

    /// <summary>What a cent is in a channel's own units, and to what its prices are rounded.</summary>
    private sealed record Money(string Currency, decimal Rate, long Step);

    private static readonly string s_table = Path.GetFileNameWithoutExtension(ConfigKeys.LocalPaymentConfig);

    private static readonly Money s_dollars = new("USD", 1, 1), s_baht = new("THB", 35, 100), s_rupiah = new("IDR", 160, 1000), s_ringgit = new("MYR", .045m, 1), s_yuan = new("CNY", .07m, 1);

    private static Money MoneyOf(PayType way) => way switch
    {
        PayType.Mol or PayType.TrueWallet => s_baht,
        >= PayType.Telkomsel and <= PayType.ShopeePay => s_rupiah,
        >= PayType.Maxis and <= PayType.TouchNgo => s_ringgit,
        PayType.Ali or PayType.Weixin => s_yuan,
        _ => s_dollars,
    };

    private static IEnumerable<Pb.LocalPaymentConfig> Local(Player player)
    {
        long island = player.Record<IslandRecord>().Id;
        return player.World.Tables.Get<Pb.LocalPaymentConfigAry>(s_table).ary
            .Where(row => row.country == player.World.Country && row.isOpen == 1 && island >= row.openIsland)
            .OrderByDescending(static row => row.weight);
    }

    public static JArray List(Player player) => new(Local(player).Select(static row => row.channelID).Prepend(Store).Select(static type => new JObject { ["type"] = type }));

    public static bool IsOffered(Player player, PayType way) => IsStore(way) || Local(player).Any(row => row.payType == (int)way);

    /// <summary>Asks inside the game whether to pay.</summary>
    public static bool IsStore(PayType way) => way is PayType.Android or PayType.Ios;

    public static long PriceIn(PayType way, long cents)
    {
        Money money = MoneyOf(way);
        return cents == 0 ? 0 : Math.Max(money.Step, (long)Math.Round(cents * money.Rate / money.Step) * money.Step);
    }

    /// <summary>The price as pages show it.</summary>
    public static string Label(PayType way, long cents)
    {
        long price = PriceIn(way, cents);
        return way is PayType.Mol or PayType.TrueWallet ? $"THB {price / 100:N0}" : MoneyOf(way) == s_dollars ? $"${price / 100m:0.00}" : $"{MoneyOf(way).Currency} {price:N0}";
    }

    /// <summary>The catalogue with the prices of a way to pay.</summary>
    public static ShopRsp Priced(PayType way, ShopRsp catalogue)
    {
        catalogue.LocalPayCurrency = MoneyOf(way).Currency;
        foreach (SnoutkinPayItem item in catalogue.PayList)
            (item.Price, item.OriginPrice) = (PriceIn(way, item.Price), PriceIn(way, item.OriginPrice));
        return catalogue;
    }
}
