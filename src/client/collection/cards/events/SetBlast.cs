namespace Snoutkin.Client;

/// <summary>Full sets of cards pay more for a while. Each run marks its door until the player has looked.</summary>
public sealed class SetBlastEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", ReportModule2.SetBlast, "0", true);

    public override bool IsShowNotice() => DevicePrefs.GetString(PrefsKeys.SetBlastId) != UniqueID;

    public override void HandleEntranceClick()
    {
        SetNoticeStatus(false);
        DevicePrefs.SetString(PrefsKeys.SetBlastId, UniqueID);
        Jump(JumpType.SetBlast);
    }
}

/// <summary>How much more a full set pays, for how long, and the way to more cards.</summary>
public sealed class SetBlastPopup : UIWin
{
    [Child("Panel/Go")] private Button _goBtn = null!;
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [Child("Panel/Content/Rate/Text")] private Text _rateText = null!;
    [Child("Panel/Content/Time/Text")] private Text _timeText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += () =>
        {
            CloseWithoutParam();
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.CardsBoom, JumpFormType.MainEntrance, null));
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        string range = GuardCardMgr.Instance.GetCurAwardRateRange();
        _descText.Content = StringUtils.FormatLanguage("SetBlast.Popup.Desc", range);
        _rateText.Content = StringUtils.Format("+{0}%", range);
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.SetBlast) is { LeftSecond: > 0 } activity)
            this.CountDown(_timeText, () => activity.LeftSecond);
    }
}
