/*
 * Passes a tap on to a callback that its owner sets, and bobs a coin for as long as the tween
 * runs. Taps before SetBtnClickCallback do nothing.
 */
namespace Snoutkin.Client;

/// <summary>Leads from the map to the gold mine, with a coin that bobs.</summary>
public sealed class MapMinerSwitchButton : Component
{
    private const float CoinLow = 30, CoinHigh = 38;

    [Child] private Button _btn = null!;
    [Child("RedMark")] private Node _redDotGo = null!;
    [Child("Coin")] private Node _moneyTrans = null!;
    private Tween? _tween;
    private Action? _callback;

    protected override void Awake() => _btn.OnClick += () => _callback?.Invoke();

    protected override void OnEnable()
    {
        _tween?.Kill();
        float x = _moneyTrans.LocalPosition.X;
        // Back to the low point first, or a coin stopped halfway would bob over a shorter way
        // after the next enabling.
        _moneyTrans.LocalPosition = new Vec2(x, CoinLow);
        _tween = _moneyTrans.LocalMoveTo((x, CoinHigh), .36f, Ease.OutSine).Loop(backAndForth: true);
    }

    public void SetBtnClickCallback(Action callback) => _callback = callback;
    public void SetRedDot(bool isShown) => _redDotGo.SetActive(isShown);
}
