using System.Collections;

namespace Snoutkin.Client;

/// <summary>The premium membership. The server holds it; here it is asked for, shown, and fetched what it gives each day.</summary>
public sealed class SVIPMgr : MonoSingleton<SVIPMgr>
{
    private const string logTag = "[SVIPMgr]";

    /// <summary>The frame that comes with the membership, and how many days one purchase lasts.</summary>
    public static int SVIPPicFrameId { get; private set; } = 5;
    public static int SvipExpireDay { get; private set; } = 5;

    private Routine? _term;

    public SVIPData svipData { get; } = new();
    public SnoutkinSvipBaseConfigAry? SVIPConfigAry { get; private set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
        [(EventNames.LoginSuccess, OnLoginSuccHandler), (EventNames.NewDays, OnNewDaysHandle)];

    private void OnLoginSuccHandler(object? _)
    {
        Debug.Log(logTag + " OnLoginSuccHandler");
        if (Global.UserData.IsSVIP)
            StartRoutine(RequestLotteryInfo(null));
        StartRoutine(ConfigCenterMgr.Instance.RequestConfig<SnoutkinSvipBaseConfigAry>(ConfigKeys.SnoutkinSvipBaseConfig, OnSnoutkinSvipBaseConfigHandle));
    }

    private void OnSnoutkinSvipBaseConfigHandle(SnoutkinSvipBaseConfigAry? table)
    {
        SVIPConfigAry = table;
        foreach (var row in table?.Ary ?? [])
            (SvipExpireDay, SVIPPicFrameId) = ((int)row.SvipExpireDay, (int)row.PictureFrame);
    }

    /// <param name="callback">Whether the server has answered.</param>
    public IEnumerator RequestLotteryInfo(Action<bool>? callback) => GameSocket.Ask<SvipInfoRsp>(CMD.SvipInfoReq, new SvipInfoReq(), rsp =>
    {
        if (rsp != null)
        {
            svipData.Parse(rsp);
            Settle();
        }
        callback?.Invoke(rsp != null);
    });

    /// <summary>The server's word counts: a payment whose answer was lost, or a midnight that nobody has heard.</summary>
    private void Settle()
    {
        bool isMember = svipData.RemainExpireDay >= 1;
        if (isMember && !Global.UserData.IsSVIP)
            Begin();
        else if (!isMember && Global.UserData.IsSVIP)
        {
            Global.UserData.IsSVIP = false;
            EventCenter.Invoke(EventNames.ChangePicFrame, 0);
            Recount.Everything();
        }
        _term?.Stop();
        _term = isMember ? StartRoutine(AskAtEnd()) : null;
    }

    private IEnumerator AskAtEnd()
    {
        yield return Wait.Until(() => Global.UserData.ServerTime > svipData.EndTime);
        yield return RequestLotteryInfo(null);
    }

    /// <summary>The membership has been paid: everything that it gives comes at once.</summary>
    public void Begin()
    {
        Global.UserData.IsSVIP = true;
        AudioPlayer.Play(AudioNames.PassUnlock);
        CoroutineProxy.Start(Welcome());
    }

    /// <summary>One after the other: an amount that was counted before the present came would take it away again.</summary>
    private IEnumerator Welcome()
    {
        yield return RequestSVIPDailyReward(null);
        yield return RequestLotteryInfo(static isDone =>
        {
            if (isDone)
                EventCenter.Invoke(EventNames.ChangePicFrame, SVIPPicFrameId);
        });
        Recount.Everything();
    }

    /// <param name="callback">Comes when the present has been taken, at once when there is none.</param>
    public IEnumerator RequestSVIPDailyReward(Action? callback) => GameSocket.Ask<SvipDailySendRsp>(CMD.SvipDailySendReq, new SvipDailySendReq(), rsp =>
    {
        if (rsp is not { Rewards.Count: > 0 })
        {
            callback?.Invoke();
            return;
        }
        new RewardDisplayInfo(rsp.Rewards) { IsForcePlyBoxAnimat = true, assignedTitle = Language.GetText("SVIP.DailyReward.Title") }.SetCompleteCallback(() =>
        {
            callback?.Invoke();
            if (rsp.Rewards.Any(static reward => reward.PropID == PropertyType.Energy))
                EnergyChangeAnimat.ShowWithResumeValue();
        }).Display();
    });

    /// <param name="callback">Gets none when the draw was refused, or nobody answered.</param>
    public IEnumerator RequestLotteryResult(Action<SvipDailyDrawRsp?> callback) => GameSocket.Ask(CMD.SvipDailyDrawReq, new SvipDailyDrawReq(), callback);

    public IEnumerator RequestSVIPExpire(Action<SvipReturnRsp?> callback) => GameSocket.Ask(CMD.SvipReturnReq, new SvipReturnReq(), callback);

    /// <summary>A member whose days run out is asked to stay.</summary>
    public bool IsRenewalDue => Global.UserData.IsSVIP && svipData.DiscountPID.Length > 0 && svipData.RemainExpireDay <= svipData.PopupExpireDay;

    public void CheckRenewPopup()
    {
        if (!Global.UserData.IsSVIP)
            Debug.Log(logTag + " CheckRenewPopup not svip");
        else if (IsRenewalDue)
            FreeScreen.WhenCalm(TaskPriority.Gift, () => !IsRenewalDue || DailyPackageMgr.IsScreenFree(),
                () => IsRenewalDue ? UIManager.Instance.OpenWin(WinID.SVIPRenewPopup) : null);
    }

    private void OnNewDaysHandle(object? _)
    {
        if (Global.UserData.IsSVIP)
            StartRoutine(RequestLotteryInfo(isDone =>
            {
                if (!isDone)
                    return;
                foreach (var reward in svipData.ReturnRewards)
                    Return(reward);
                GameGeneralMiniLogicMgr.Instance.CheckSVIPDailyReward();
            }));
    }

    /// <summary>What is left over from a membership comes back without a window.</summary>
    private static void Return(RewardItemData reward)
    {
        Global.UserData.GetUserPropertyData(reward.PropertyName).Foretell(reward.Num);
        if (reward.PropertyName == PropertyNames.Energy)
            EnergyChangeAnimat.Show(reward.Num, 0);
    }
}
