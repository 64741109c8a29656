/*
 * Fills a star to show how near the great prize is. Init takes the maximum and the callback, and
 * UpdateProgress reads the current luck again; both go through Fill, which stops the running
 * routine and starts SetProgress. That routine moves the fill from where it stands, and FollowFill
 * keeps the mask and the waves level with it. A full star rests briefly and then invokes the
 * callback, whose owner has to lower the luck.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The star that fills with each draw. A full one has won the great prize.</summary>
public sealed class SnoutkinPartyLuckProgressPanel : Component
{
    public enum Mode { SnoutkinParty = 1, FiestaHammy = 2 }

    private const float FillSeconds = 1.5f, FullRest = .2f, FastWaves = .2f, SlowWaves = .1f, WaveLength = 200;

    /// <summary>How high the mask is over an empty and over a full star.</summary>
    private static readonly Dictionary<Mode, float> _minDict = new() { [Mode.SnoutkinParty] = 11.3f, [Mode.FiestaHammy] = 11.82f };
    private static readonly Dictionary<Mode, float> _maxDict = new() { [Mode.SnoutkinParty] = 181, [Mode.FiestaHammy] = 214.4f };

    [Child("Mask/Star")] private Image _starImage = null!;
    [Child("Mask/Star/Waves")] private Image _maskImg = null!;
    [Child("Number")] private Text _luckNumDesc = null!;
    [FromTemplate] private Mode _mode = Mode.SnoutkinParty;
    [FromTemplate] private List<int> _luckTargetValueList = [];
    private Node _starMaskTrans = null!;
    /// <summary>
    /// Divides the luck in SetProgress, so it is kept at 1 or more. It is a float, which keeps the
    /// division from dropping the fraction.
    /// </summary>
    private float _maxTargetValue = 1;
    private long _curLuckValue;
    private int _curLuckLevel;
    private Action? _onUpgradeLevel;
    private Routine? _filling;

    protected override void Awake()
    {
        _starMaskTrans = _starImage.Node.Parent!;
        _starImage.FillAmount = 0;
        FollowFill();
    }

    /// <summary>Sets how many thresholds the value has reached.</summary>
    public long CurLuckValue
    {
        // TakeWhile stops at the first threshold not reached, so the list must rise. With 10, 20
        // and 30, a value of 25 gives level 2.
        set => (_curLuckValue, _curLuckLevel) = (value, _luckTargetValueList.TakeWhile(target => value >= target).Count());
    }

    public void Init(long curLuckValue, Action? onUpgradeLevel)
    {
        _onUpgradeLevel = onUpgradeLevel;
        _maxTargetValue = Math.Max(1, SnoutkinPartyMgr.Instance.snoutkinPartyData?.MaxLuck ?? 1);
        Fill(curLuckValue, true);
    }

    public void UpdateProgress() => Fill(GetLuckValue(), false);

    private void Fill(long luck, bool isInit)
    {
        // Two routines at once would both move the star and could both report it full.
        StopRoutine(_filling);
        _filling = StartRoutine(SetProgress(luck, isInit));
    }

    public long GetLuckValue() => _mode == Mode.SnoutkinParty ? SnoutkinPartyMgr.Instance.snoutkinPartyData?.Luck ?? 0 : 0;

    public IEnumerator SetProgress(long luckValue, bool isInit)
    {
        // A luck of 50 out of 200 gives .25. The value may pass 1, so the tween below caps it
        // while the later checks use it as it is.
        float progress = luckValue / _maxTargetValue;
        Debug.Log(StringUtils.Format("progress:{0},curLuck:{1},maxLuckValue:{2}", progress, luckValue, _maxTargetValue));
        SetWaves(FastWaves);
        _maskImg.Node.SetActive(true);
        Tween.KillOf(_starImage);
        yield return Tween.Of(_starImage, Math.Min(1, progress), FillSeconds, () => _starImage.FillAmount, share =>
        {
            _starImage.FillAmount = share;
            FollowFill();
        });
        SetWaves(SlowWaves);
        _maskImg.Node.SetActive(progress < 1);
        _luckNumDesc.Content = luckValue.ToString(CultureInfo.InvariantCulture);
        if (progress < 1)
            yield break;
        yield return Yielders.GetWaitForSeconds(FullRest);
        _onUpgradeLevel?.Invoke();
    }

    private void SetWaves(float speed) => _maskImg.Flow = (speed * WaveLength, 0);

    private void FollowFill()
    {
        // A straight line between the two bounds: in SnoutkinParty mode a fill of .25 gives 11.3 +
        // 169.7 * .25, about 53.7.
        float height = _minDict[_mode] + (_maxDict[_mode] - _minDict[_mode]) * _starImage.FillAmount;
        _starMaskTrans.SetSize((_starMaskTrans.Width, height));
        _maskImg.Node.AnchoredPosition = (0, height);
    }
}
