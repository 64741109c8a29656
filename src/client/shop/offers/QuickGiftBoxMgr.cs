using System.Collections;

namespace Snoutkin.Client;

/// <summary>The box that the server has opened for the player, if any.</summary>
public sealed class QuickGiftBoxData
{
    private DateTime _endTime = Clock.LocalNow;

    public string ProductId { get; private set; } = "";
    public long RemainTimes { get; set; }
    public long CountDownTime { get; private set; }
    public long ModelId { get; private set; }
    public long LevelId { get; private set; }
    public bool IsTigger { get; private set; }

    public long LeftSeconds => Math.Max(0, (long)(_endTime - Clock.LocalNow).TotalSeconds);
    public bool NeedPopup => LeftSeconds >= 1 && RemainTimes > 0;

    public void ParseData(GameQuickGiftBoxInfoRsp rsp)
    {
        (ProductId, RemainTimes, CountDownTime) = (rsp.ProductId, rsp.RemainTimes, rsp.CountDownTime);
        (ModelId, LevelId, IsTigger) = (rsp.ModelId, rsp.LevelId, rsp.IsTigger);
        _endTime = Clock.LocalNow.AddSeconds(CountDownTime);
        if (QuickGiftBoxMgr.Activity is { } activity)
        {
            activity.SetEndTimestamp(ActivityData.ServerSeconds + CountDownTime);
            activity.SetDoneStatus(RemainTimes == 0);
        }
        if (IsTigger && RemainTimes != 0)
            EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}

/// <summary>The door to the box, for as long as it is open.</summary>
public sealed class QuickGiftBoxEntranceData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "20");
        Weight = -998;
    }

    protected override void onInitFinish() => CoroutineProxy.Start(QuickGiftBoxMgr.Instance.RequestData((long)Pb.Scene.SceneAction));
    public override bool IsShowAble() => QuickGiftBoxMgr.Instance.Data is { IsTigger: true, NeedPopup: true };
    public override void HandleEntranceClick() => Jump(JumpType.QuickGiftBox);
}

/// <summary>Knows the small pack that is offered when energy or coins run out.</summary>
public sealed class QuickGiftBoxMgr : MonoSingleton<QuickGiftBoxMgr>
{
    private int _checkNum;

    /// <summary>None after the last purchase, until the server is asked again.</summary>
    public QuickGiftBoxData? Data { get; set; } = new();

    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.QuickGiftBox);

    public bool IsActOnline() => Activity != null;

    /// <summary>Every other time, so that the plain shop has its turn too.</summary>
    public bool NeedCheckPopup() => _checkNum++ % 2 == 0;

    /// <param name="tiggerType">Whether the server may open a new box now.</param>
    public IEnumerator RequestData(long tiggerType) => GameSocket.Ask<GameQuickGiftBoxInfoRsp>(CMD.GameQuickGiftBoxReq, new GameQuickGiftBoxInfoReq { Tigger = tiggerType }, (code, rsp) =>
    {
        if (code != 0)
            NetworkUtils.ResultErrHandle(code);
        (Data ??= new QuickGiftBoxData()).ParseData(rsp);
    });
}
