using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Tells the data centre that an offer was seen, tapped or bought.</summary>
internal static class OfferReport
{
    /// <param name="place">Three numbers of the place where it is sold.</param>
    public static void Send(string[] place, string actionType, ProductItemData product, string content, string modelId)
    {
        var data = new ReportData_UserAction(place[0], place[1], place[2], actionType);
        data.SetProduct(product.ReportProductId, 1, content);
        data.SetIconId(product.ImageId.ToString(CultureInfo.InvariantCulture));
        data.SetModelId(modelId);
        data.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }

    public static List<string> PlaceOf(string[] place, ProductItemData product) => [.. place, product.ReportProductId];
}
