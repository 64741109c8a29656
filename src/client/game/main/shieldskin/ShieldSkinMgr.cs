using System.Collections;

namespace Snoutkin.Client;

/// <summary>The looks of the player's shields: which there are, which one is worn, what was won.</summary>
public sealed partial class ShieldSkinMgr : MonoSingleton<ShieldSkinMgr>
{
    public const int DefaultSkin = 1;

    public ShieldSkinData Data { get; } = new();

    /// <summary>The data of this login has come.</summary>
    public bool IsDataBack { get; private set; }
    public int UnlockIslandId { get; private set; } = int.MaxValue;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.AnswerLost, OnLoginSuccess),
        (EventNames.OnGeneralConfigBack, OnGeneralConfigBack),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        RewardDataStageEventHandler.Instance.RegisterRewardDisplayDoneActionDict(PropertyNames.ShieldSkin, OnGainShieldSkin);
    }

    private void OnLoginSuccess(object? _) => StartRoutine(ReqSkinInfo(null));

    private void OnGeneralConfigBack(object? _)
    {
        if (int.TryParse(GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("ShieldSkinUnlockIsland"), out int island))
            UnlockIslandId = island;
    }

    public bool IsOwenShield(int id) => Data.Find(id)?.IsOwned() ?? false;
    public void OnGainShieldSkin(RewardItemData reward) => Data.OnGainShieldSkin(reward);

    public IEnumerator ReqSkinInfo(Action<bool>? callback) => GameSocket.Ask<ShieldSkinInfoRsp>(CMD.ShieldSkinInfoReq, new ShieldSkinInfoReq(), rsp =>
    {
        if (rsp != null)
        {
            Data.ParseData(rsp);
            // Everybody has the first one: it is no news.
            MarkSeen(DefaultSkin);
            StartRoutine(PreloadShield());
        }
        callback?.Invoke(rsp != null);
        if (rsp == null)
            return;
        IsDataBack = true;
        EventCenter.Invoke(EventNames.OnShieldSkinInfoBack);
    });

    /// <param name="callBack">Hears whether the skin is worn now.</param>
    public IEnumerator RequestWearSkin(int skinID, Action<bool>? callBack) =>
        GameSocket.Ask<ShieldSkinWearRsp>(CMD.ShieldSkinWearReq, new ShieldSkinWearReq { ID = skinID }, rsp =>
        {
            if (rsp != null)
                Data.RefreshShieldList(rsp.ShieldSkins).OnWearSkin(skinID);
            callBack?.Invoke(rsp != null);
        });

    /// <summary>Claims all stages that are due. The callback gets the answer, or nothing when nothing was given.</summary>
    public IEnumerator RequestSkinReward(Action<ShieldSkinRewardRsp?>? callBack) =>
        GameSocket.Ask<ShieldSkinRewardRsp>(CMD.ShieldSkinRewardReq, new ShieldSkinRewardReq(), rsp =>
        {
            bool isPaid = rsp is { ReceivedLevelRewards.Count: > 0 };
            if (isPaid)
                Data.OnStageRewardRecived(rsp!.ReceivedLevelRewards);
            callBack?.Invoke(isPaid ? rsp : null);
        });
}
