namespace Snoutkin.Client;

public sealed class PurchaseMgr : MonoSingleton<PurchaseMgr>
{
    public IPurchaseService? CurService { get; set; }
    public int PayChannel { get; set; } = 3;
    public long ConversionCoefficient(long amount) => amount;
    public bool IsShowDropList() => false;
}
