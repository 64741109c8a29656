/*
 * Shows the price of one ring and counts down its time if it has a limit. Init binds the ring and
 * the callbacks once; SetActive is called again for each new state and restarts the countdown. The
 * button makes no check of its own and only passes the ring's type on.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Explores one ring: its price, and how long it is open.</summary>
public sealed class TreasureDrawExploreButton : Component
{
    [Child("Button")] private Button _button = null!;
    [Child("Button/Cost")] private Text _costCurrencyText = null!;
    [Child("Timer/Text", Optional = true)] private Text? _countdownText = null;
    private TreasureDrawRoundType _type;
    private Action? _onTimeout;
    private Action<TreasureDrawRoundType>? _onClick;
    private TreasureDrawRoundInfo? _info;
    private Routine? _countdown;

    protected override void Awake() => _button.OnClick += () => _onClick?.Invoke(_type);

    public void Init(TreasureDrawRoundType type, Action onTimeout, Action<TreasureDrawRoundType> onClick) =>
        (_type, _onTimeout, _onClick) = (type, onTimeout, onClick);

    public void SetActive(bool isActive, TreasureDrawRoundInfo? info)
    {
        _info = info;
        // An earlier countdown would go on writing the same text and report the end of a ring no
        // longer shown.
        _countdown?.Stop();
        Node.SetActive(isActive && info != null);
        if (!isActive || info == null)
            return;
        _costCurrencyText.Content = StringUtils.Format("×{0}", info.CostCurrencyCount);
        // A ring whose time is already over starts no countdown, so _onTimeout is not called for
        // it.
        if (_countdownText != null && info is { HasTimeLimit: true, LeftSecond: > 0 })
            _countdown = StartRoutine(Countdown(info, _countdownText));
    }

    private IEnumerator Countdown(TreasureDrawRoundInfo info, Text text)
    {
        // The rest is read anew from the server clock in each round, so late ticks do not add up,
        // and a renewed end time is followed.
        while (info.LeftSecond > 0)
        {
            text.Content = StringUtils.FormatLanguage("TreasureDraw.Main.Button.Countdown", StringUtils.GetCountdownStringWithUnits(info.LeftSecond));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _onTimeout?.Invoke();
    }
}
