/*
 * Prepares a payment with a separate web service, then lets the payment app take over. Begin is
 * overridden because the order number comes from that service's reply. It checks the address from
 * the user's settings, posts the product as a form, and passes the reply's data to HandOver of the
 * base class, which waits for the app's result.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A web service of its own opens the order, then the app takes over.</summary>
public sealed class WXPurchaseService : UnionPurchaseService
{
    private const string FormType = "application/x-www-form-urlencoded";

    public override PayType GetPayType() => PayType.Weixin;

    protected override IEnumerator Begin(Purchase purchase)
    {
        var product = purchase.Product;
        var config = Global.UserData.WXConfig;
        string address = JsonUtils.GetString(config, "wx_url");
        // The address comes from the user's data; without a usable one the purchase ends before
        // anything is sent.
        if (!Host.IsWebAddress(address))
        {
            Debug.LogError("wx config error");
            purchase.End(null);
            yield break;
        }
        string extension = Extension(JsonUtils.GetString(config, "wx_params"), purchase.ReportParams);
        // On the Test and Pre systems the price is 1, whatever the product costs.
        var form = new WebForm
        {
            { "game_appid", JsonUtils.GetString(config, "wx_appid") }, { "price", GameSettings.GameCgiType is CgiType.Test or CgiType.Pre ? 1 : product.Price },
            { "params", extension }, { "title", product.GetStoreName() }, { "desc", GetProductItemDesc(product) },
            { "pid", product.Pid }, { "trade_type", "APP" },
        };
        using var call = WebCall.Send(new WebPost(address, form.ToBytes(), FormType, [], (int)GameConfig.DefaultTimeout));
        yield return Wait.Until(() => call.IsDone);
        var reply = NetworkUtils.IsWebRequestSuccess(call) ? JsonUtils.Parse(Encoding.UTF8.GetString(call.Bytes)) as JObject : null;
        // A missing "ret" reads as -1 and so counts as failure; 0 with a data object is the one
        // accepted answer.
        if (reply?["data"] is not JObject data || JsonUtils.GetInt(reply, "ret", -1) != 0)
        {
            Debug.Log("[WXPurchaseService] the payment was not prepared");
            // No order number is known yet, so the default empty one is passed.
            OnPayFail(purchase);
            yield break;
        }
        (data["ptype"], data["ext_data"]) = (PurchaseMgr.Instance.PayChannel, extension);
        // The service's data object itself goes to the app, with the channel and the extension
        // added.
        HandOver(data, JsonUtils.GetString(data, "order"), purchase);
    }

    /// <summary>Where the player bought, for the provider's records.</summary>
    internal static string Extension(string parameters, List<string>? report)
    {
        // With parameters "a=1", a report of "6", "10", "3" and uid 42 this gives
        // "a=1&mod1=6&mod2=10&mod3=3&pkgID=&uid=42". Without a report the parameters stay as they
        // are.
        return report == null ? parameters : string.Create(CultureInfo.InvariantCulture,
            $"{parameters}&mod1={Number(0)}&mod2={Number(1)}&mod3={Number(2)}&pkgID={report.ElementAtOrDefault(3) ?? ""}&uid={Global.UserData.Uid}");

        // An entry that is missing or no number becomes 0, so a short report still gives all three
        // fields.
        int Number(int i) => int.TryParse(report.ElementAtOrDefault(i), out int value) ? value : 0;
    }
}
