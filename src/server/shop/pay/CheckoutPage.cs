/*
 * Builds the HTML pages on which a player confirms a payment, picks goods in the web shop or reads
 * a short notice. The public methods each put together a body from small HTML pieces and hand it
 * to Page, which adds the head, the style, the host picture and the title. Pieces are joined as
 * finished HTML, so words, names and labels have to go through Text exactly once, where they enter
 * the markup. The forms lead back to the server: Answers posts to /checkout with the ticket, Shelf
 * to /webshop/buy with a token and a product. Nothing is stored here; the only state is the word
 * list of the player's language.
 */
using System.Globalization;
using System.Net;
using System.Text;

namespace Snoutkin.Server;

/// <summary>How the pages look, in the player's language. Each says that it is a test.</summary>
internal sealed class CheckoutPage(GameWords words)
{
    /// <summary>
    /// Picture names get this in front and .png behind, so each name used in this class needs a
    /// file of that name there.
    /// </summary>
    private const string Pictures = "/cdn/pay/";

    /// <summary>
    /// A plain raw string without interpolation, so the braces of the CSS stand as they are. Page
    /// inserts it as a value, where they aren't read as placeholders either.
    /// </summary>
    private const string Style = """
        *{box-sizing:border-box}
        body{margin:0;min-height:100vh;display:flex;align-items:center;justify-content:center;padding:24px 12px;font:600 18px/1.35 "Baloo 2","Nunito","Trebuchet MS",sans-serif;color:#2A3670;
          background:linear-gradient(#39A8F8 0 34%,#8FE0FF 58%,#23B7CF 58%,#0F5E9C)}
        main{width:100%;max-width:460px;text-align:center}
        .host{width:150px;margin-bottom:-22px}
        .panel{position:relative;background:linear-gradient(#FFFBEF,#FFEDC8);border:5px solid #1C2A5E;border-radius:30px;box-shadow:0 0 0 7px #2C98F6,0 0 0 12px #1C2A5E,0 24px 30px 6px #1c2a5e66;padding:26px 22px 28px}
        h1{margin:0 0 8px;font-size:32px;line-height:1.1;color:#C4233D}
        .test{display:inline-block;margin:2px 0 14px;padding:6px 18px;border-radius:99px;background:#FFE14F;border:3px solid #1C2A5E;font-size:17px}
        .goods{display:flex;flex-wrap:wrap;justify-content:center;gap:12px;margin:8px 0 14px;padding:16px 10px;border-radius:20px;background:linear-gradient(#B9A2FF,#8C63F0);border:4px solid #37167E}
        .thing{min-width:92px;color:#fff;font-size:23px;text-shadow:0 2px 0 #1C2A5E,0 0 6px #1C2A5E}
        .thing img{display:block;width:74px;height:74px;margin:0 auto}
        .price{font-size:34px;margin:4px 0 12px;color:#A3560C}
        button{font:inherit;font-size:24px;color:#fff;cursor:pointer;padding:12px 34px;margin:6px;border:4px solid #1C2A5E;border-radius:20px;text-shadow:0 2px 0 #0006;background:linear-gradient(#8BE52F,#2C9A18);box-shadow:inset 0 4px 0 #ffffff77,0 5px 0 #1C2A5E}
        button:active{transform:translateY(4px);box-shadow:inset 0 4px 0 #ffffff77,0 1px 0 #1C2A5E}
        button.no{background:linear-gradient(#FF8670,#C4233D)}
        .row{display:flex;align-items:center;gap:10px;margin:10px 0;padding:8px 12px;background:#fff9;border:3px solid #DFA54A;border-radius:18px;text-align:left}
        .row img{width:54px}.row b{flex:1;font-size:25px}.row small{display:block;font-size:16px;color:#2C9A18}.row button{font-size:21px;padding:8px 18px;margin:0}
        .phone{margin:6px auto 14px;padding:16px;max-width:330px;font-size:16px;border-radius:26px;border:5px solid #1C2A5E;background:#35459B;color:#fff}
        .phone p{margin:8px 0 0;padding:12px;border-radius:16px 16px 4px 16px;background:#5BCB1E;overflow-wrap:anywhere}
        """;

    /// <summary>
    /// Finished HTML, already encoded: put it into a body as it is, as a second pass through Text
    /// would show the tags.
    /// </summary>
    private string TestMark => $"<div class=\"test\">{Text(words["Test"])}</div>";

    /// <summary>
    /// Quotes are encoded too, so the result also fits inside a double-quoted attribute, as Shelf
    /// needs for the token and the pid. "Touch 'n Go" becomes "Touch &amp;#39;n Go".
    /// </summary>
    private static string Text(string text) => WebUtility.HtmlEncode(text);

    /// <summary>
    /// Only the title is encoded here, in both places where it appears, so callers pass it as plain
    /// text. The body and the host go in unchanged: the body must be finished HTML, and the host
    /// the bare name of a picture.
    /// </summary>
    private IResult Page(string title, string host, string body, int status = StatusCodes.Status200OK) => Results.Text($"""
        <!doctype html><html lang="{words.Code}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><meta name="referrer" content="no-referrer">
        <title>{Text(title)} - Snoutkin</title><style>{Style}</style></head>
        <body><main><img class="host" src="{Pictures}{host}.png" alt=""><div class="panel"><h1>{Text(title)}</h1>{body}</div></main></body></html>
        """, "text/html; charset=utf-8", Encoding.UTF8, status);

    /// <param name="what">Has a title and a text.</param>
    public IResult Say(string what, string host, int status = StatusCodes.Status200OK) => Page(words[what + ".Title"], host, $"{TestMark}<p>{Text(words[what + ".Text"])}</p>", status);

    /// <summary>
    /// What has no picture of its own is drawn as a gift, so a new type of reward still gives a
    /// page that works.
    /// </summary>
    private static string PictureOf(PropertyType type) => type switch
    {
        PropertyType.Diamond => "Diamond",
        PropertyType.Money => "Coin",
        PropertyType.Energy => "Energy",
        PropertyType.MiniShield => "Shield",
        PropertyType.GuardCardBox => "CardBox",
        _ => "Gift",
    };

    /// <summary>A membership or a bank to break is no thing that can be counted.</summary>
    private static string Goods(SnoutkinProductConfig product, PayType way) => $"<div class=\"goods\">{(product.Rewards.Count == 0 ? Thing("Gift", "") : string.Concat(product.Rewards.Select(reward =>
        Thing(PictureOf(reward.PropID), $"{(way == PayType.WebShop ? WebShop.AmountOf(product) : reward.Incr):N0}"))))}</div>";

    /// <summary>
    /// The amount isn't encoded. Goods passes either a formatted number or an empty string, which
    /// leaves the picture alone; any other text would have to go through Text first.
    /// </summary>
    private static string Thing(string picture, string amount) => $"<div class=\"thing\"><img src=\"{Pictures}{picture}.png\" alt=\"\">{amount}</div>";

    /// <summary>
    /// Both buttons are named pay, and a browser sends only the one that was pressed: 1 to go on, 0
    /// to cancel. The parameter pay is not that value but the key of the word on the first button,
    /// "Pay" from Ask and "Send" from Message.
    /// </summary>
    private string Answers(long ticket, string pay) => $"""
        <form method="post" action="/checkout"><input type="hidden" name="txn_id" value="{ticket}"><button name="pay" value="1">{Text(words[pay])}</button><button class="no" name="pay" value="0">{Text(words["Cancel"])}</button></form>
        """;

    /// <summary>
    /// For the web shop Goods shows the amount from WebShop.AmountOf, for other ways the reward's
    /// own count.
    /// </summary>
    public IResult Ask(SnoutkinProductConfig product, PayType way, long ticket) => Page(NameOf(way), "Wave",
        $"{TestMark}{Goods(product, way)}<div class=\"price\">{Text(PayWays.Label(way, product.TakePrice))}</div>{Answers(ticket, "Pay")}");

    /// <summary>A computer sends no messages: this phone does.</summary>
    public IResult Message(SnoutkinProductConfig product, PayType way, long ticket, string number) => Page(words["Message.Title"], "Wave",
        $"{TestMark}{Goods(product, way)}<div class=\"phone\">{Text(words.Say("Message.To", number))}<p>SNOUT {ticket}</p></div><div class=\"price\">{Text(PayWays.Label(way, product.TakePrice))}</div>{Answers(ticket, "Send")}");

    /// <summary>
    /// Each product has a form of its own, so a button sends just its own pid along with the token.
    /// The large number is the amount passed in, the small line names the count of the first
    /// reward, so a product without rewards would throw here. The player's name is encoded after it
    /// has been set into the sentence, so markup in it shows as text.
    /// </summary>
    public IResult Shelf(string player, IEnumerable<(SnoutkinProductConfig Product, long Amount)> goods, string token) => Page(words["Shop.Title"], "Cheer",
        $"<p>{Text(words.Say("Shop.Text", player))}</p>{TestMark}{string.Concat(goods.Select(item => $"""
            <form class="row" method="post" action="/webshop/buy"><img src="{Pictures}Diamond.png" alt=""><b>{item.Amount:N0}<small>{Text(words.Say("Shop.Instead", item.Product.Rewards[0].Incr.ToString("N0", CultureInfo.InvariantCulture)))}</small></b>
            <input type="hidden" name="token" value="{Text(token)}"><input type="hidden" name="pid" value="{Text(item.Product.Pid)}"><button>{Text(PayWays.Label(PayType.WebShop, item.Product.TakePrice))}</button></form>
            """))}");

    /// <summary>
    /// Gives plain text that Page encodes. Only the web shop's title comes from the word list; the
    /// other names are the same in every language, and a way without a case shows its enum name.
    /// </summary>
    private string NameOf(PayType way) => way switch
    {
        PayType.WebShop => words["Shop.Title"],
        PayType.TrueWallet => "TrueWallet",
        PayType.Ali => "Alipay",
        PayType.Weixin => "WeChat Pay",
        PayType.Xl => "XL",
        PayType.TriIndonesia => "Tri Indonesia",
        PayType.Gopay or PayType.Ovo or PayType.Dana => way.ToString().ToUpperInvariant(),
        PayType.Umobile => "U Mobile",
        PayType.TouchNgo => "Touch 'n Go",
        _ => way.ToString(),
    };
}
