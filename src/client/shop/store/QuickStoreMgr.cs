using System.Collections;

namespace Snoutkin.Client;

/// <summary>What is missing, and where the player noticed it.</summary>
public sealed record QuickStoreInfoData(string PropertyName, long ExpectValue, List<string> ReportParamsList, Action<object?>? Callback);

/// <summary>Something that can be bought.</summary>
public sealed class ProductItemData
{
    public string PriceLabel { get; init; } = "";
}

public sealed class QuickStoreMgr : MonoSingleton<QuickStoreMgr>
{
    public void OnEnergyNotEnought(long expectValue, List<string>? reportList = null) { }
    public void OnMoneyNotEnought(long expectValue, List<string>? reportList = null) { }
    public void OnPropertyNotEnought(string propertyName, long expectValue, List<string>? reportList = null) => ComingTip.Show();

    /// <summary>The callback gets nothing while nobody sells it.</summary>
    public IEnumerator GetQuickStoreProductItem(QuickStoreInfoData infoData, Action<ProductItemData?> callback)
    {
        callback(null);
        yield break;
    }
}
