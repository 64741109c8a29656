namespace Snoutkin.Client;

/// <summary>How properties and rewards are called, drawn and counted on the screen.</summary>
public static class PropertyUtils
{
    public static string GetShopProductName(string key, int subKey) => Language.GetText("Store.PropertyName." + key);
}
