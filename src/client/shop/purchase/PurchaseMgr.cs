using System.Collections;

namespace Snoutkin.Client;

public sealed class PurchaseMgr : MonoSingleton<PurchaseMgr>
{
    private const int CoefficientUnit = 10000;

    private SnoutkinCoefficientConfigAry? _coefficientConfig;

    public IPurchaseService? CurService { get; set; }
    public int PayChannel { get; set; } = 3;
    public bool IsShowDropList() => false;

    /// <summary>How much more coins are on later islands. The shop asks for it with its goods.</summary>
    public IEnumerator LoadCoefficientConfig() =>
        ConfigCenterMgr.Instance.RequestConfig<SnoutkinCoefficientConfigAry>(ConfigKeys.SnoutkinCoefficientConfig, table => _coefficientConfig = table);

    /// <summary>An amount of coins as it counts on the player's island.</summary>
    public long ConversionCoefficient(long amount) =>
        _coefficientConfig?.Ary.LastOrDefault(static row => row.OrbelleID == Global.UserData.IslandData.IslandId) is { } row
            ? (long)((Int128)amount * row.Coefficient / CoefficientUnit)
            : amount;
}
