/*
 * Shows energy against its cap and, once a second, either a countdown to the next point or the
 * surplus. SetInfoData brings the cap and the recover time, SetCurEnergy the amount; OnTick
 * compares them and picks the mode. When the countdown runs out, OnTick raises EnergyRecoverEvent
 * through ShowTime. Ticks that come before InitView and SetInfoData do nothing.
 */
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

/// <summary>Energy in figures: what there is, what comes back in an hour, and when. It wakes the loop that fetches it.</summary>
public sealed class WheelInfoView : Component
{
    /// <summary>
    /// OnTick picks one of the last two; None matches neither, so it forces the next tick to set
    /// the visibility again.
    /// </summary>
    private enum ModeType { None = 0, TimeMode = 1, Other = 2 }

    private readonly StringBuilder _stringBuilder = new(16);
    private Text? _time;
    private Text _addEnergy = null!, _extraEnergy = null!, _energyInfo = null!;
    private Node _icon = null!;
    private WheelInfoData? _infoData;
    /// <summary>
    /// X of the time label as laid out. During the guide the label moves to 0, and this brings it
    /// back.
    /// </summary>
    private float _timePlace;
    private long _curEnergyValue;
    private ModeType _lastModeType;

    public void InitView(Node view)
    {
        _addEnergy = view.Find("Info/AddEnergy")!.Get<Text>()!;
        _extraEnergy = view.Find("Info/ExtraEnergy")!.Get<Text>()!;
        _icon = view.Find("Info/Image")!;
        _energyInfo = view.Find("Energy")!.Get<Text>()!;
        _time = view.Find("Info/Time")!.Get<Text>()!;
        _timePlace = _time.Node.LocalPosition.X;
    }

    protected override void Awake()
    {
        // Ticks at once and then after each second, whether or not there is data yet.
        Tween.Sequence(Tween.Call(OnTick), Tween.Wait(1)).Of(this).Loop();
        this.Hear(EventNames.SVIPValueChange, OnSVIPStatusChangeHandle);
        // Every word about the membership can bring another cap.
        this.Hear(EventNames.SVIPLotteryTimesChange, OnSVIPStatusChangeHandle);
    }

    private void OnSVIPStatusChangeHandle(object? _) => SetCurEnergy(_curEnergyValue);

    /// <summary>
    /// Needs InitView before it, as the labels are used unchecked. The tick at the end spares the
    /// player up to a second of old figures.
    /// </summary>
    public void SetInfoData(WheelInfoData infoData)
    {
        _infoData = infoData;
        _addEnergy.Content = "+" + infoData.RecoverEnergyEveryHour;
        RefreshView();
        OnTick();
    }

    public void RefreshView() => SetCurEnergy(Global.UserData.Energy.ValueOnShow);

    public void SetCurEnergy(long cur)
    {
        // Kept even when there is no data yet, so that a later tick can work with it.
        _curEnergyValue = cur;
        if (_infoData == null || _time == null)
            return;
        int max = _infoData.MaxEnergy;
        // With 120 of 100 this shows "100/100", and the surplus label gets "+20".
        _energyInfo.Content = $"{Math.Min(cur, max)}/{max}";
        if (cur > max)
            _extraEnergy.Content = "+" + (cur - max);
    }

    private void OnTick()
    {
        if (_infoData == null || _time == null)
            return;
        // Energy exactly at the cap counts as full, so no countdown is shown.
        bool isTimeMode = _curEnergyValue < _infoData.MaxEnergy;
        var mode = isTimeMode ? ModeType.TimeMode : ModeType.Other;
        // Visibility is switched on a change of mode, not on each tick.
        if (mode != _lastModeType)
        {
            _lastModeType = mode;
            _extraEnergy.Node.SetActive(!isTimeMode);
            _time.Node.SetActive(isTimeMode);
            _addEnergy.Node.SetActive(isTimeMode);
        }
        if (isTimeMode)
            ShowTime(_time, _infoData.NextEnergyRecoverTime);
        else
            ShowExtra(_curEnergyValue - _infoData.MaxEnergy);
        bool isGuiding = Global.IsNoviceGuide();
        _time.Node.LocalPosition = (isGuiding ? 0 : _timePlace, _time.Node.LocalPosition.Y);
        // Comes after the mode has been drawn, so that the guide's text and hidden labels win over
        // it.
        if (isGuiding)
            ShowGuide(_time);
        else
            _icon.SetActive(true);
    }

    private void ShowTime(Text time, long recoverTime)
    {
        // Without a recover time a full minute is shown, and no event is raised.
        if (recoverTime < 1)
        {
            time.Content = "01:00";
            return;
        }
        // Both times are in milliseconds. With 90,500 left this gives 90, shown as "01:30"; with
        // 999 left it gives 0.
        long seconds = (recoverTime - Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow)) / 1000;
        time.Content = FormatTimeString(seconds);
        // Raised again on each tick until a later recover time arrives.
        if (seconds < 1)
            EventCenter.Invoke(EventNames.EnergyRecoverEvent);
        if (!NoviceGuideMgr.Instance.isStarGuide)
            return;
        time.Content = Language.GetText("Newbie.Guide.WheelEnergy");
        // The guide's text stands in for the countdown while nothing is left to count. The first
        // tick with a second or more still shows it, then drops the flag, and the next one shows
        // figures.
        NoviceGuideMgr.Instance.isStarGuide = seconds < 1;
    }

    private void ShowExtra(long surplus)
    {
        string text = surplus == 0 ? Language.GetText("Wheel.EnergyFull") : "+" + surplus;
        // Unchanged text needs no new measuring.
        if (_extraEnergy.Content == text)
            return;
        _extraEnergy.Content = text;
        _extraEnergy.Node.SetSize((_extraEnergy.PreferredWidth, _extraEnergy.PreferredHeight));
    }

    /// <summary>A new player is told where the energy comes from before there is a countdown to follow.</summary>
    private void ShowGuide(Text time)
    {
        time.Content = Language.GetText("Newbie.Guide.WheelEnergy");
        _extraEnergy.Node.SetActive(false);
        _addEnergy.Node.SetActive(false);
        _icon.SetActive(false);
        // What is hidden here comes back with the first tick after the guide.
        _lastModeType = ModeType.None;
    }

    /// <summary>Minutes and seconds; there are no hours.</summary>
    public string FormatTimeString(long seconds)
    {
        seconds = Math.Max(0, seconds);
        return _stringBuilder.Clear().Append(CultureInfo.InvariantCulture, $"{seconds / 60:D2}:{seconds % 60:D2}").ToString();
    }
}
