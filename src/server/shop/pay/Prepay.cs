using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class PrepayRecord
{
    /// <summary>Comes with the login; whoever shows it may open orders for the player.</summary>
    public string Token { get; set; } = "";
}

/// <summary>Stands for the service of a payment app that opens its orders itself.</summary>
public sealed class Prepay : IFeature
{
    public const string Path = "pay/prepay";

    public void Register(Registry on) => on.LoginData(static (player, data) =>
    {
        if (!PayWays.IsOffered(player, PayType.Weixin))
            return;
        string token = Secrets.Text(24);
        player.Record<PrepayRecord>().Token = token;
        data["wxConfig"] = new JObject { ["wx_appid"] = "snoutkin-test", ["wx_url"] = player.World.Features.Addresses.Web + Path, ["wx_params"] = $"token={player.Uid}-{token}" };
    });

    /// <summary>What the app needs to take over.</summary>
    internal static JObject Open(World world, Form form)
    {
        string shown = Form.Parse(Encoding.UTF8.GetBytes(form.Text("params"))).Text("token");
        if (shown.Split('-') is not [var uid, { Length: > 0 } token] || !long.TryParse(uid, out long number)
            || !Sessions.Same(world.Player(number).Record<PrepayRecord>().Token, token))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        PayOrderRsp order = Shop.Order(world.Player(number), new PayOrderReq { Type = PayType.Weixin, Pid = form.Text("pid") });
        return new JObject { ["ret"] = 0, ["data"] = new JObject { ["order"] = order.OrderId, ["url"] = order.CallBackUrl } };
    }
}
