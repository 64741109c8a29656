namespace Snoutkin.Client;

/// <summary>Sends what players do to the data centre.</summary>
public static class ReportHelper
{
    public static void ReportUserAction(ReportData_UserAction data) { }
    public static void ReportToDataCenter(ReportDataBase data) { }
}

/// <summary>A line for one of the data centre's tables.</summary>
public class ReportDataBase(string tableName, params string[] values)
{
    public string TableName { get; } = tableName;
    public virtual string FormatContent() => string.Join('|', values);
}

/// <summary>One action of the player, by the codes of the place where it happened.</summary>
public sealed class ReportData_UserAction(string module1, string module2, string module3, string actionType)
{
    private readonly string _module1 = module1, _module2 = module2, _module3 = module3, _actionType = actionType;
    private string _productId = "", _productContent = "", _iconId = "", _modelId = "";
    private int _productCount = 1, _purchaseChannel;
    private string _purchasePrice = "";

    public void SetProduct(string productId, int count, string content) => (_productId, _productCount, _productContent) = (productId, count, content);
    public void SetModelId(string modelId) => _modelId = modelId;
    public void SetIconId(string iconId) => _iconId = iconId;
    public void SetPurchaseInfo(string price, int payChannel) => (_purchasePrice, _purchaseChannel) = (price, payChannel);

    public string FormatContent() => string.Join('|', _module1, _module2, _module3, _actionType, _productId, _iconId, _productCount, _productContent, _modelId, _purchasePrice, _purchaseChannel, "");
}
