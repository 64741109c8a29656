using System.Collections;

namespace Snoutkin.Client;

/// <summary>A way to pay, with the goods that it sells.</summary>
public interface IPurchaseService
{
    void InitService();
    bool IsServiceEnable();
    bool IsPayListEnable();
    bool IsExchangeListEnable();

    /// <summary>Counts the coins anew after the player has come to another island.</summary>
    void ReloadProduct();
    IEnumerator GetProductList();
    IEnumerator ReGetProductList();
    void GetPayList(Action<bool, List<ProductItemData>> callback);
    void GetExchangeList(Action<bool, List<ProductItemData>> callback);
    PayType GetPayType();
    List<ProductItemData> GetAllProductList();

    /// <summary>Asks the player to pay. Ends when the payment has begun.</summary>
    IEnumerator MakePurchase(Purchase purchase);
}
