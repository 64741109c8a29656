using System.Collections;

namespace Snoutkin.Client;

/// <summary>The pack's product for one way to pay.</summary>
public sealed record MultiPayDataProductItem(string Platform, string Pid);

/// <summary>The offer as the server told it last.</summary>
public sealed class MultiPayData
{
    private readonly bool _dialog;
    private readonly double _end;

    public MultiPayData() { }

    public MultiPayData(Pb.MultiPayDetailRsp reply)
    {
        (_dialog, _end) = (reply.dialog, Clock.UtcSeconds + reply.showTime);
        (GiftId, modelId) = (unchecked((int)reply.giftID), unchecked((int)reply.modelId));
        ProductItemList.AddRange(reply.product.Select(static item => new MultiPayDataProductItem(item.platform, item.pid)));
    }

    public int GiftId { get; }
    public int modelId { get; }
    public List<MultiPayDataProductItem> ProductItemList { get; } = [];

    /// <summary>On this device's clock.</summary>
    public long LeftSeconds => Math.Max(0, (long)(_end - Clock.UtcSeconds));
    public bool NeedPopup => _dialog && LeftSeconds > 0;

    /// <summary>Empty when the offer has nothing for this way to pay.</summary>
    public string GetPid(string purchaseType) => ProductItemList.Find(item => item.Platform == purchaseType)?.Pid ?? "";
}

/// <summary>The door to the pack, with the time that it is still sold.</summary>
public sealed class MultiPayEntranceData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "4");
        CoroutineProxy.Start(MultiPayMgr.Instance.RequestData(isMainEntrance: true));
    }

    public override void HandleEntranceClick() => Jump(JumpType.MultiPay);
    public override bool IsShowAble() => MultiPayMgr.Instance.Data.NeedPopup;
}

/// <summary>A pack for a few hours, with a product of its own for each way to pay.</summary>
public sealed class MultiPayMgr : MonoSingleton<MultiPayMgr>
{
    public MultiPayData Data { get; private set; } = new();

    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MultiPay);

    /// <summary>Without an answer the offer hides.</summary>
    public IEnumerator RequestData(bool isMainEntrance)
    {
        var request = new Pb.MultiPayDetailReq { scene = isMainEntrance ? Pb.Scene.SceneAction : Pb.Scene.SceneMultiPayTrigger };
        yield return HTTP.Ask<Pb.MultiPayDetailRsp>(Pb.CMD.CMD_MULTI_PAY_DETAIL_REQ, request, reply => Data = reply == null ? new MultiPayData() : new MultiPayData(reply));
        if (Activity is not { } activity)
            yield break;
        activity.SetEndTimestamp(ActivityData.ServerSeconds + Data.LeftSeconds);
        activity.SetDoneStatus(!Data.NeedPopup);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}
