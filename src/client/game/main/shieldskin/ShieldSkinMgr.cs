using System.Collections;

namespace Snoutkin.Client;

/// <summary>The looks of the player's shields: which there are, which one is worn, what was won.</summary>
public sealed partial class ShieldSkinMgr : MonoSingleton<ShieldSkinMgr>
{
    public ShieldSkinData Data { get; } = new();

    /// <summary>The data of this login has come.</summary>
    public bool IsDataBack { get; private set; }
    public int UnlockIslandId { get; private set; } = int.MaxValue;

    protected override void OnAwake()
    {
        base.OnAwake();
        EventCenter.AddListener(EventNames.LoginSuccess, OnLoginSuccess);
        EventCenter.AddListener(EventNames.OnGeneralConfigBack, OnGeneralConfigBack);
        RewardDataStageEventHandler.Instance.RegisterRewardDisplayDoneActionDict(PropertyNames.ShieldSkin, OnGainShieldSkin);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventCenter.RemoveListener(EventNames.LoginSuccess, OnLoginSuccess);
        EventCenter.RemoveListener(EventNames.OnGeneralConfigBack, OnGeneralConfigBack);
    }

    private void OnLoginSuccess(object? _) => StartRoutine(ReqSkinInfo(null));

    private void OnGeneralConfigBack(object? _)
    {
        if (int.TryParse(GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("ShieldSkinUnlockIsland"), out int island))
            UnlockIslandId = island;
    }

    public bool IsOwenShield(int id) => Data.Find(id)?.IsOwned() ?? false;
    public void OnGainShieldSkin(RewardItemData reward) => Data.OnGainShieldSkin(reward);

    /// <summary>An error code is told to the player; silence is not: these requests go out by themselves.</summary>
    private static bool Succeeded(RspHead? head)
    {
        if (head is { Code: not 0 })
            NetworkUtils.ResultErrHandle(head.Code);
        return head?.Code == 0;
    }

    public IEnumerator ReqSkinInfo(Action<bool>? callback)
    {
        ShieldSkinInfoRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.ShieldSkinInfoReq, new ShieldSkinInfoReq(), (_, message) => rsp = message as ShieldSkinInfoRsp);
        if (!Succeeded(rsp?.Head))
        {
            callback?.Invoke(false);
            yield break;
        }
        Data.ParseData(rsp!);
        StartRoutine(PreloadShield());
        callback?.Invoke(true);
        IsDataBack = true;
        EventCenter.Invoke(EventNames.OnShieldSkinInfoBack);
    }

    /// <summary>Without an answer nobody hears anything: the caller's window stays as it is.</summary>
    public IEnumerator RequestWearSkin(int skinID, Action<bool>? callBack)
    {
        ShieldSkinWearRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.ShieldSkinWearReq, new ShieldSkinWearReq { ID = skinID }, (_, message) => rsp = message as ShieldSkinWearRsp);
        if (rsp == null)
            yield break;
        bool isOk = Succeeded(rsp.Head);
        if (isOk)
            Data.RefreshShieldList(rsp.ShieldSkins).OnWearSkin(skinID);
        callBack?.Invoke(isOk);
    }

    /// <summary>Claims all stages that are due. The callback gets the answer, or nothing when nothing was given.</summary>
    public IEnumerator RequestSkinReward(Action<ShieldSkinRewardRsp?>? callBack)
    {
        ShieldSkinRewardRsp? rsp = null;
        yield return GameSocket.SendProto((int)CMD.ShieldSkinRewardReq, new ShieldSkinRewardReq(), (_, message) => rsp = message as ShieldSkinRewardRsp);
        if (!Succeeded(rsp?.Head) || rsp!.ReceivedLevelRewards.Count == 0)
        {
            callBack?.Invoke(null);
            yield break;
        }
        Data.OnStageRewardRecived(rsp.ReceivedLevelRewards);
        callBack?.Invoke(rsp);
    }
}
