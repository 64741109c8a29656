/*
 * Holds the player's bet multiplier to what is on offer and what the energy can pay. Events and
 * taps end in SetCurMultiple, which writes the shared BetData, tells the listeners and starts the
 * animation. UpdateBet draws everything anew, first with SetBet, which fetches the data, then with
 * CheckBet, which corrects the choice. Nothing is drawn until ShowBet has run its effect and
 * _validMultipleList is set. _maxMultiple remembers the highest bet last shown, so that the jump
 * button returns when it changes.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Chooses the bet: a tap goes on to the next multiplier, a second button straight to the highest.</summary>
public sealed partial class BetButton : Component
{
    private BetData? _betData;
    /// <summary>
    /// Null until the bet has been shown for the first time, and checked for that in many places.
    /// </summary>
    private List<int>? _validMultipleList;
    private bool _isInBetChange, _isInSuperBetChange;
    private int _maxMultiple = 1;
    /// <summary>
    /// _isbetBlastOnline changes with the event alone, so OnEnable can compare it with BetMgr.
    /// </summary>
    private bool _isbetBlastOnline, _isInitView;
    private List<SnoutkinBetMultipleConfig> _betMultipleSvipConfigList = [];

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnergyChanged, _ => OnEnergyChanged()),
        (EventNames.UpdateBetValueEvent, _ => UpdateBet()),
        (EventNames.BetBlastOnline, OnBetBlastOnlineHandle),
        (EventNames.UpdateBetEvent, _ => UpdateBet()),
        (EventNames.SVIPBetEvent, _ => OnSVIPBetEvent()),
        (EventNames.SVIPValueChange, _ => OnSVIPStatusChangeHandle()),
    ];

    private static long Energy => Global.UserData.Energy.Value;

    /// <summary>The highest multiplier on offer.</summary>
    private int Top => _validMultipleList is [.., var last] ? last : 1;

    protected override void Awake()
    {
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected override void OnEnable()
    {
        if (_isbetBlastOnline != BetMgr.Instance.isBetBlastOnline)
            UpdateBet();
    }

    public void ShowBet() => StartRoutine(CreateBet());

    /// <summary>Does nothing until the feature has been shown for the first time.</summary>
    public void UpdateBet()
    {
        // The wheel turns on for some seconds when its player has left.
        if (_validMultipleList == null || Global.UserData.BetData == null)
            return;
        // SetBet comes first because CheckBet does nothing without _betData.
        SetBet();
        CheckBet();
        ShowParticles();
    }

    private void SetBet()
    {
        _betData = Global.UserData.BetData;
        _validMultipleList = _betData.ValidMultipleList;
        _betButton.Node.SetActive(true);
        ShowWord();
        _betMultiple1.Content = TextOf(_betData.CurMultiple);
        if (_maxMultiple == 1)
            _maxMultiple = Top;
        Debug.Log(StringUtils.Format("[BetMgr] SetBet() CurMultiple:{0}, _maxMultiple:{1}, count: {2}, MaxValidMulti:{3}",
            _betData.CurMultiple, _maxMultiple, _validMultipleList.Count, _betData.GetMaxValidMultipleValue()));
        Debug.Log("[BetMgr] _validMultipleList: " + string.Join(",", _validMultipleList));
        // With 3 energy a multiplier of 5 is lowered to the highest valid one. A multiplier of 1
        // stays even without energy.
        if (_betData.CurMultiple > 1 && Energy < _betData.CurMultiple)
            SetCurMultiple(_betData.GetMaxValidMultipleValue());
        // Reads the multiplier again, as the lines above may have lowered it.
        if (_betData.CurMultiple < Top)
            ShowSuperBet();
        else
            HideSuperBet(SetCurSuperMultiple);
        UpdateBetBgImg();
    }

    /// <summary>Keeps the multiplier among those on offer.</summary>
    private void CheckBet()
    {
        if (_betData == null)
            return;
        _validMultipleList = _betData.ValidMultipleList;
        int current = _betData.CurMultiple;
        if (current == Top)
            return;
        // If 10 was chosen and the offer now ends at 5, the bet falls to the highest valid
        // multiplier and the remembered maximum becomes 5.
        if (current > Top || _maxMultiple > Top)
        {
            SetCurMultiple(_betData.GetMaxValidMultipleValue());
            _maxMultiple = Top;
        }
        else if (!_validMultipleList.Contains(current))
        {
            // A multiplier below the top that is missing from the list, such as 3 among 1, 2 and
            // 5, goes back to 1.
            SetCurMultiple(1);
        }
    }

    /// <summary>
    /// The one place in this class that writes the multiplier. An equal value raises no event and
    /// plays nothing. The value is written before the event, so that listeners read the new one. It
    /// is not checked against the offer, which SetSvipBet relies on to go beyond it.
    /// </summary>
    private void SetCurMultiple(int multiple)
    {
        if (_betData == null || multiple == _betData.CurMultiple)
            return;
        _betData.CurMultiple = multiple;
        EventCenter.Invoke(EventNames.BetMutileChanged);
        PlayChangdAnimation(multiple);
    }

    /// <summary>
    /// Lowers a bet that can no longer be paid, then brings the jump button in line with the new
    /// offer.
    /// </summary>
    private void OnEnergyChanged()
    {
        if (_validMultipleList == null || _betData == null)
            return;
        _validMultipleList = _betData.ValidMultipleList;
        if (_betData.CurMultiple > 1 && Energy < _betData.CurMultiple)
        {
            SetCurMultiple(_betData.GetMaxValidMultipleValue());
            if (_betData.CurMultiple < Top)
                ShowSuperBet();
            UpdateBetBgImg();
        }
        if (_betData.CurMultiple < 2 || _betData.CurMultiple < Top)
        {
            // The button already shows this maximum, perhaps from the call just above, and would
            // only start its animation over. If the top rises from 5 to 10 while 2 is chosen, it
            // is shown again with 10.
            if (_maxMultiple == Top)
                return;
            ShowSuperBet();
            UpdateBetBgImg();
        }
        else if (_superBetButton.Node.ActiveSelf)
        {
            HideSuperBet(SetCurSuperMultiple);
            UpdateBetBgImg();
        }
    }

    private void OnBetButtonClicked()
    {
        if (_isInBetChange || _isInSuperBetChange)
            return;
        SetNextMultiple();
        AudioPlayer.Play(AudioNames.WheelBetButtonClick);
    }

    private void SetNextMultiple()
    {
        if (_betData == null || _validMultipleList == null)
            return;
        int at = _validMultipleList.IndexOf(_betData.CurMultiple);
        // Among 1, 2 and 5, 2 leads to 5 and 5 wraps round to 1. An unknown multiplier leads to 1,
        // and so does an empty list, which never reaches the division.
        int next = at < 0 ? 1 : _validMultipleList[(at + 1) % _validMultipleList.Count];
        bool isEnough = Energy >= next;
        // With 3 energy and 5 next, the bet drops to 1, while the tip still names the 5 that was
        // lacking.
        SetCurMultiple(isEnough ? next : 1);
        ShowMultipleTip(isEnough, next);
    }

    private void OnSuperBetButtonClicked()
    {
        if (_isInBetChange || _isInSuperBetChange || _betData == null)
            return;
        bool isEnough = Energy >= Top;
        ShowMultipleTip(isEnough, Top);
        // When the top cannot be paid, the highest valid multiplier is taken instead.
        SetCurMultiple(isEnough ? Top : _betData.GetMaxValidMultipleValue());
        AudioPlayer.Play(AudioNames.WheelBetButtonClick);
    }

    private static void ShowMultipleTip(bool isEnergyEnough, int multiple) => CoroutineProxy.Start(BetMultipleTip.Show(
        new BetMultipleTipParam(isEnergyEnough ? BetMultipleTipType.Enough : BetMultipleTipType.Lack, multiple)));

    private void OnBetBlastOnlineHandle(object? isOn)
    {
        Debug.Log("[BetMgr] OnBetBlastOnlineHandle");
        // Anything but a boxed true counts as off, null included.
        _isbetBlastOnline = isOn is true;
        ShowParticles();
        Utils.DelayCall(UpdateBet, 0.05f);
    }

    private void OnSVIPBetEvent()
    {
        _superBetButton.Node.SetActive(false);
        StartRoutine(SetSvipBet());
    }

    /// <summary>One step beyond what is on offer. Whether the energy is there shows at the next spin.</summary>
    private IEnumerator SetSvipBet()
    {
        // InitView has asked for the table already; an empty list means that it has not come or
        // held nothing, so it is requested again and waited for.
        if (_betMultipleSvipConfigList.Count == 0)
            yield return LoadSvipBetMultipleConfig();
        if (_betData == null)
            yield break;
        int multiple = _betData.GetMaxValidMultipleValue();
        // The first row above the current maximum wins, so one step up depends on rising rows: 1,
        // 2, 5, 10 and a maximum of 5 give 10. Without such a row the maximum itself is taken.
        if (_betMultipleSvipConfigList.Find(row => row.Multiple > multiple) is { } higher)
            multiple = (int)higher.Multiple;
        SetCurMultiple(multiple);
        // Comes after SetCurMultiple, whose animation may have set the plain background.
        SetBackground(_superBetBgSprite);
    }

    private IEnumerator LoadSvipBetMultipleConfig() => ConfigCenterMgr.Instance.RequestConfig<SnoutkinBetMultipleConfigAry>(
        "SnoutkinBetMultipleSvip.bytes", table => _betMultipleSvipConfigList = [.. table?.Ary ?? []]);

    private void OnSVIPStatusChangeHandle()
    {
        // Acts on the loss of the membership alone, when a bet beyond the normal offer can no
        // longer stand.
        if (Global.UserData.IsSVIP)
            return;
        SetCurMultiple(1);
        if (_validMultipleList == null)
            return;
        ShowSuperBet();
        UpdateBetBgImg();
    }
}
