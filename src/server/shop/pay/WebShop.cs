/*
 * Sells diamond packs on a web page that a player reaches from the game through a personal
 * address. The command stores a fresh token and returns it in the address, and CheckoutPages
 * passes it to Visitor on each visit and purchase. Once an order is paid, Checkouts.End calls
 * Send, which puts the diamonds into the message centre.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class WebShopRecord
{
    public string Token { get; set; } = "";

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
}

/// <summary>A page in the browser that sells diamonds, with a few more in every pack. The goods lie in the message centre.</summary>
public sealed class WebShop : IFeature
{
    public const string Id = "webshop";

    private const int FirstIsland = 3, Bonus = 15, BehindEvents = -1;
    private const long TokenSeconds = 3600;

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Activity, static player =>
            player.Record<AccountRecord>().GuideComplete && player.Record<IslandRecord>().Id >= FirstIsland ? new JObject { ["id"] = Id, ["weight"] = BehindEvents } : null);
        on.Command<CreateTokenReq, CreateTokenRsp>(CMD.GameWebshopUrlReq, static (player, _) =>
        {
            // One token is kept per player, so asking for a new address ends the previous one.
            WebShopRecord record = player.Record<WebShopRecord>();
            (record.Token, record.Until) = (Secrets.Text(24), player.World.Now + TokenSeconds);
            return new CreateTokenRsp { Url = $"{player.World.Features.Addresses.Web}webshop?token={player.Uid}-{record.Token}" };
        });
    }

    /// <summary>Whose page this is; none after an hour.</summary>
    internal static Player? Visitor(World world, string token)
    {
        // The form is number-secret with exactly one dash: "20001-abc" is read, "abc" and "1-2-3"
        // are not.
        if (token.Split('-') is not [var uid, var secret] || !long.TryParse(uid, out long number) || secret.Length == 0)
            return null;
        WebShopRecord record = world.Player(number).Record<WebShopRecord>();
        return record.Until > world.Now && Sessions.Same(record.Token, secret) ? world.Player(number) : null;
    }

    internal static IEnumerable<SnoutkinProductConfig> Products(Player player) =>
        player.World.Tables.Get<SnoutkinProductConfigAry>("SnoutkinProduct").Ary.Where(static product => product is { BuyType: BuyType.Diamond, TakeType: TakeType.Cash, ShowType: 1 });

    /// <summary>
    /// Shelf and Send both use this, so the amount shown is the amount delivered. Only the first
    /// reward counts.
    /// </summary>
    internal static long AmountOf(SnoutkinProductConfig product) => WithBonus(product.Rewards[0].Incr);

    /// <summary>
    /// Whole numbers, multiplied before dividing and rounded down: 100 becomes 115, and 50 becomes
    /// 57.
    /// </summary>
    private static long WithBonus(long amount) => amount * (100 + Bonus) / 100;

    internal static void Send(Player player, string pid) =>
        Messages.Offer(player, MessageCenterType.WebShopDelivery, (PropertyType.Diamond, AmountOf(Shop.Find(player, pid, isForMoney: true))));
}
