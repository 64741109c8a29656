namespace Snoutkin.Client;

public enum StoreTabType { Energy = 0, Money = 1, Prop = 2, Diamond = 3, Box = 4, SeasonBox = 5, None = 99999 }

/// <summary>Which page of the shop to open, and from where the player came.</summary>
public sealed record StorePopupParams(StoreTabType tabType, bool closeAfterPayCash, List<string> reportParamsList)
{
    /// <summary>Run when the shop closes.</summary>
    public Action? closeCallback { get; private set; }

    public StorePopupParams SetCloseCallback(Action callback)
    {
        closeCallback = callback;
        return this;
    }
}
