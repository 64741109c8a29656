using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What the data centre hears of an offer: where it is sold, and as what.</summary>
/// <param name="Content">Its kind.</param>
public sealed record OfferReport(string Module1, string Module2, string Module3, string Content = "")
{
    /// <summary>None is the product's picture.</summary>
    public string? Icon { get; init; }
    public string Model { get; init; } = "";

    /// <summary>The last number of the place: none is the product's, an empty one is left out.</summary>
    public string? Package { get; init; }

    /// <summary>None is the number that the shop has for reports.</summary>
    public string? Product { get; init; }

    /// <summary>What a tap is called, whatever pays; none goes by the kind of payment.</summary>
    public string? Tap { get; init; }

    /// <summary>A tap counts also when the player cannot pay.</summary>
    public bool CountsEveryTap { get; init; }

    public List<string> PlaceOf(ProductItemData product) => Package == "" ? [Module1, Module2, Module3] : [Module1, Module2, Module3, Package ?? product.ReportProductId];

    public void Tell(string actionType, ProductItemData product)
    {
        var data = new ReportData_UserAction(Module1, Module2, Module3, actionType);
        data.SetProduct(Product ?? product.ReportProductId, 1, Content);
        data.SetIconId(Icon ?? product.ImageId.ToString(CultureInfo.InvariantCulture));
        data.SetModelId(Model);
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }
}
