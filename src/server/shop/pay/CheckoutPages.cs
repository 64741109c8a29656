/*
 * Serves the browser side of payments: a player opens a page by its ticket, sees the order, and
 * posts a decision back. Begin, the signed wallet address and the text message page lead to
 * Checkout or Phone, whose answer goes to Decide, which hands the outcome to Checkouts.End. The
 * web shop is a second entrance: Shelf lists the packs, and Buy opens an order and redirects to
 * the same payment page. Players and orders are read and changed inside world.Change, while
 * request bodies are read before it.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Stands for the carriers, wallets and payment apps: pages in the player's browser on which nobody loses money.</summary>
internal sealed class CheckoutPages(World world, ServerOptions options)
{
    /// <summary>
    /// Names the ticket in the query, in the posted form and in Buy's redirect. Checkouts.Begin
    /// writes the same name out in its address, so the two must change together.
    /// </summary>
    private const string Ticket = "txn_id";
    private const string MessageNumber = "4242";

    public void Map(WebApplication app)
    {
        app.MapGet("/airtime/begin", Begin);
        app.MapGet("/pay/app", Begin);
        app.MapGet("/ewallet/pay", (HttpContext context) => Signed(context, "truewallet") is { } ticket ? Checkout(context, ticket) : Refuse(context));
        // The message text is the ticket itself, which /sms/phone reads back from its text
        // parameter. A refusal is still an HTTP 200; the 403 stands only in the JSON.
        app.MapGet("/sms/pay/s2s", (HttpContext context) => Json(Signed(context, "psms") is { } ticket
            ? new JObject { ["code"] = 200, ["short_code"] = MessageNumber, ["sms_text"] = ticket.ToString(CultureInfo.InvariantCulture) }
            : new JObject { ["code"] = 403, ["message"] = "" }));
        app.MapGet("/sms/phone", (HttpContext context) => Number(context.Request.Query["text"]) is { } ticket ? Phone(context, ticket) : Refuse(context));
        app.MapPost("/" + Prepay.Path, (Delegate)Open);
        app.MapPost("/checkout", (Delegate)Decide);
        app.MapGet("/webshop", (Delegate)Shelf);
        app.MapPost("/webshop/buy", (Delegate)Buy);
    }

    private static IResult Json(JObject answer) => Results.Text(answer.ToString(Formatting.None), "application/json");

    private static IResult Refuse(HttpContext context) => new CheckoutPage(GameWords.Of(context)).Say("Closed", "Hide", StatusCodes.Status404NotFound);

    private static CheckoutPage PageOf(Player player) => new(GameWords.Of(player));

    /// <summary>
    /// Takes plain digits only: "42" gives 42, while "-42", " 42" and an empty text give null and
    /// so end in Refuse.
    /// </summary>
    private static long? Number(string? text) => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out long number) ? number : null;

    private IResult Begin(HttpContext context) => Number(context.Request.Query[Ticket]) is { } ticket ? Checkout(context, ticket) : Refuse(context);

    /// <summary>The order that a signed address is about. None when somebody has changed it on the way.</summary>
    private long? Signed(HttpContext context, string channel)
    {
        IQueryCollection query = context.Request.Query;
        string order = query["orderid"].ToString();
        // The order of these fields is part of the signature, so the signing side must join them
        // in exactly this order. The channel comes from the route and not from the query, which
        // ties a signature to one channel.
        string signed = channel + query["for"] + order + query["price"] + query["sid"] + query["uid"] + DeploymentKeys.Current.MerchantKey;
        string signature = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signed)));
        // A valid signature can still give null, when TicketOf finds no such order.
        if (query["channel"] == channel && Sessions.Same(signature, query["sig"].ToString()))
            return world.Change(() => Checkouts.TicketOf(world, order));
        options.Log($"[CheckoutPages] a request of {channel} with a wrong signature refused");
        return null;
    }

    /// <summary>
    /// Find gives nothing for an unknown ticket or an order that is no longer open, so Open[id]
    /// below exists. A paid order is refused too, even while its goods still wait.
    /// </summary>
    private IResult Checkout(HttpContext context, long ticket) => world.Change(() => Checkouts.Find(world, ticket) is var (player, id, checkout) && !checkout.IsPaid
        ? PageOf(player).Ask(Shop.Find(player, player.Record<OrdersRecord>().Open[id], isForMoney: true), checkout.Way, ticket) : Refuse(context));

    private IResult Phone(HttpContext context, long ticket) => world.Change(() => Checkouts.Find(world, ticket) is var (player, id, checkout) && !checkout.IsPaid
        ? PageOf(player).Message(Shop.Find(player, player.Record<OrdersRecord>().Open[id], isForMoney: true), checkout.Way, ticket, MessageNumber) : Refuse(context));

    private async Task<IResult> Open(HttpContext context)
    {
        // The body is awaited first, because the callback of world.Change is synchronous.
        Form form = Form.Parse(await WebEndpoints.ReadBody(context));
        try
        {
            return Json(world.Change(() => Prepay.Open(world, form)));
        }
        catch (Refusal refusal)
        {
            // The app reads one field either way: ret is 0 from Prepay.Open, or the code of the
            // refusal.
            return Json(new JObject { ["ret"] = refusal.Code });
        }
    }

    private async Task<IResult> Decide(HttpContext context)
    {
        Form form = Form.Parse(await WebEndpoints.ReadBody(context));
        long ticket = form.Number(Ticket);
        return world.Change(() =>
        {
            // The language must be settled before End runs: End removes a cancelled order, after
            // which Find no longer leads to the player.
            GameWords words = Checkouts.Find(world, ticket) is var (player, _, _) ? GameWords.Of(player) : GameWords.Of(context);
            // Anything but "1" counts as a cancellation and closes the order.
            CheckoutEnd end = Checkouts.End(world, ticket, isPaid: form.Text("pay") == "1");
            return end == CheckoutEnd.Unknown ? Refuse(context) : new CheckoutPage(words).Say(end.ToString(), end switch
            {
                CheckoutEnd.Paid => "Cheer",
                CheckoutEnd.Cancelled => "Wave",
                _ => "Hide",
            });
        });
    }

    private IResult Shelf(HttpContext context)
    {
        string token = context.Request.Query["token"].ToString();
        return world.Change(() => WebShop.Visitor(world, token) is { } player
            ? PageOf(player).Shelf(player.Record<AccountRecord>().Name, WebShop.Products(player).Select(static product => (product, WebShop.AmountOf(product))), token) : Refuse(context));
    }

    private async Task<IResult> Buy(HttpContext context)
    {
        Form form = Form.Parse(await WebEndpoints.ReadBody(context));
        return world.Change(() =>
        {
            // Only a pack on this player's shelf can be ordered; an empty shelf refuses every pid,
            // as All is true for no products.
            if (WebShop.Visitor(world, form.Text("token")) is not { } player || WebShop.Products(player).All(product => product.Pid != form.Text("pid")))
                return Refuse(context);
            PayOrderRsp order = Shop.Open(player, form.Text("pid"), PayType.WebShop);
            // TxnId is the ticket, so the browser lands in Begin and the order waits there for
            // Decide.
            return Results.Redirect($"/pay/app?{Ticket}={order.TxnId}");
        });
    }
}
