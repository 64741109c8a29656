/*
 * Pays through one provider in two ways, by a text message from the phone or on a wallet's page.
 * Both build their address in AddressOf, which signs the order and puts all values into the query.
 * The message service requests that address itself, then sends the text that the reply names. The
 * wallet service opens the address as a page.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the two ways of one regional provider share: signed requests with everything in the address.</summary>
public abstract class MolPayService(string channel, string path) : BasePurchaseService
{
    /// <summary>The provider's payment endpoint.</summary>
    protected static string PayApi => GameConfig.PayCgi.Length > 0 ? GameConfig.PayCgi : GameConfig.CgiBaseUrl;

    /// <summary>The address with the order and its signature.</summary>
    protected string AddressOf(ProductItemData product, PayOrderRsp order, bool hasOperator)
    {
        // The price is divided by 100 and gets its currency attached, so 3500 becomes "35THB". The
        // same string goes into the signature and the form, and the two must agree.
        string price = (product.Price / 100).ToString(CultureInfo.InvariantCulture) + "THB", uid = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
        // The order of the parts is fixed by the signature: moving one gives a different hash.
        string signature = Utils.StringToMD5(channel + product.Pid + order.OrderId + price + GameConfig.PayServiceId + uid + DeploymentKeys.Current.MerchantKey);
        var form = new WebForm { { "for", product.Pid }, { "channel", channel } };
        // Sent empty for the message channel, and not part of the signature.
        if (hasOperator)
            form.Add("operator", "");
        form.Add("orderid", order.OrderId);
        form.Add("price", price);
        form.Add("sid", GameConfig.PayServiceId);
        form.Add("uid", uid);
        form.Add("sig", signature);
        return $"{PayApi.TrimEnd('/')}{path}?{form}";
    }
}

/// <summary>A message of the player's phone pays.</summary>
public sealed class MolPurchaseService() : MolPayService(PsmsChannel, "/sms/pay/s2s")
{
    private const string PsmsChannel = "psms";
    /// <summary>
    /// Serves both as the HTTP status and as the "code" inside the reply; a request must pass both
    /// checks.
    /// </summary>
    private const int Accepted = 200;
    private const float LongestAnswer = 25;

    public override PayType GetPayType() => PayType.Mol;

    protected override IEnumerator Pay(Purchase purchase, PayOrderRsp order)
    {
        // The order is awaited before the request goes out, so each way to fail from here on
        // cancels it.
        Await(order.OrderId, purchase);
        // The address is signed: it stays out of the log.
        using var request = WebRequest.Get(AddressOf(purchase.Product, order, hasOperator: true), LongestAnswer);
        yield return Wait.Until(() => request.IsDone);
        if (request.Status != Accepted)
        {
            Debug.Log($"[MolPurchaseService] order {order.OrderId}: status {request.Status}");
            PurchaseMgr.Instance.Cancel(order.OrderId);
            TellFailure();
            yield break;
        }
        SendMessage(order.OrderId, JsonUtils.Parse(Encoding.UTF8.GetString(request.Bytes)) as JObject);
    }

    /// <summary>
    /// Checks the provider's code first, then that number and text are there, and last whether the
    /// phone took the message. Each failure cancels the order and tells the player; after a message
    /// has gone out, the order stays awaited.
    /// </summary>
    private void SendMessage(string orderId, JObject? reply)
    {
        string number = JsonUtils.GetString(reply, "short_code"), text = JsonUtils.GetString(reply, "sms_text");
        if (JsonUtils.GetInt(reply, "code") != Accepted)
        {
            string message = JsonUtils.GetString(reply, "message");
            Debug.Log("error message: " + message);
            PurchaseMgr.Instance.Cancel(orderId);
            // The provider's own message is preferred, and the general text fills in when it is
            // empty.
            PayResultPanel.Show(new PayResultData(false, message.Length > 0 ? message : Language.GetText("PayResultPanel.PayFailedDesc"), null, false));
        }
        else if (number.Length == 0 || text.Length == 0)
        {
            PurchaseMgr.Instance.Cancel(orderId);
            TopTip.Show("PhoneNumber or Content is null", 2);
        }
        else if (!NativeInterface.SendSmsTo(number, text))
        {
            PurchaseMgr.Instance.Cancel(orderId);
            TellFailure();
        }
    }
}

/// <summary>The player pays on the page of a wallet.</summary>
public sealed class TrueWalletPurchaseService() : MolPayService(ChannelName, "/ewallet/pay")
{
    private const string ChannelName = "truewallet";

    public override PayType GetPayType() => PayType.TrueWallet;

    protected override void OnNoOrder(Purchase purchase)
    {
        // The player is told here, before the base class deals with the missing order.
        TellFailure();
        base.OnNoOrder(purchase);
    }

    protected override IEnumerator? Pay(Purchase purchase, PayOrderRsp order)
    {
        OpenPage(AddressOf(purchase.Product, order, hasOperator: false), order.OrderId, purchase);
        // Null because there is nothing more to wait for once the page has been requested.
        return null;
    }
}
