using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks the server about the party, and keeps what it says. Its steps live as long as the session: no window that closes loses a prize.</summary>
public sealed class SnoutkinPartyMgr : MonoSingleton<SnoutkinPartyMgr>
{
    private readonly HashSet<long> _claims = [];
    private SnoutkinPartyBaseConfigAry? _snoutkinPartyConfig;

    /// <summary>None before the first answer.</summary>
    public SnoutkinPartyData? snoutkinPartyData { get; private set; }

    /// <summary>A draw is on its way: the next one waits for its answer.</summary>
    public bool IsDrawing { get; private set; }

    /// <summary>Looked up each time: a new list of events brings a new one.</summary>
    internal static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinParty);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccHandler),
        (EventNames.SnoutkinPartyCoinChanged, OnSnoutkinPartyCoinChangedHandle),
    ];

    private void OnLoginSuccHandler(object? _) => StartRoutine(LoadConfig());

    public IEnumerator LoadConfig() => ConfigCenterMgr.Instance.RequestConfig<SnoutkinPartyBaseConfigAry>(ConfigKeys.SnoutkinPartyBaseConfig, OnSnoutkinPartyBaseConfigHandle);

    private void OnSnoutkinPartyBaseConfigHandle(object? table) => _snoutkinPartyConfig = table as SnoutkinPartyBaseConfigAry;

    /// <summary>The last row counts.</summary>
    public void UpdateConfig()
    {
        if (snoutkinPartyData is not { } party)
            return;
        foreach (var row in _snoutkinPartyConfig?.Ary ?? [])
            (party.MaxLuck, party.SingleCostCoin, party.MultipleCostCoin, party.Pids) = (row.LuckLimit, (int)row.One, (int)row.Ten, [.. row.PID]);
    }

    public IEnumerator GetActivityInfo(Action<SnoutkinPartyInfoRsp?>? callback)
    {
        yield return LoadConfig();
        yield return RequestLotteryInfo(callback);
    }

    public IEnumerator RequestLotteryInfo(Action<SnoutkinPartyInfoRsp?>? callback = null) =>
        Ask<SnoutkinPartyInfoRsp>(CMD.SnoutkinPartyInfoReq, new SnoutkinPartyInfoReq(), (reply, isDone) =>
        {
            if (isDone)
            {
                snoutkinPartyData ??= new SnoutkinPartyData();
                UpdateConfig();
                snoutkinPartyData.Parse(reply);
            }
            callback?.Invoke(reply);
        });

    /// <param name="progress">The draws that the stage needs.</param>
    /// <param name="callback">Comes when the player has seen the presents.</param>
    public IEnumerator RequestProgressReward(long progress, Action<SnoutkinPartyProgressRewardRsp?>? callback)
    {
        if (!_claims.Add(progress))
            yield break;
        try
        {
            yield return Ask<SnoutkinPartyProgressRewardRsp>(CMD.SnoutkinPartyProgressRewardReq, new SnoutkinPartyProgressRewardReq { Progress = (int)progress }, (reply, isDone) =>
            {
                if (isDone)
                    new RewardDisplayInfo(reply!.Rewards).SetCompleteCallback(() => callback?.Invoke(reply)).Display();
                else
                    callback?.Invoke(reply);
            });
        }
        finally
        {
            _claims.Remove(progress);
        }
    }

    /// <param name="times">1 or 10.</param>
    public IEnumerator RequestLotteryResult(int times, bool isFree, Action<SnoutkinPartyDrawRsp?>? callback)
    {
        IsDrawing = true;
        try
        {
            yield return Ask<SnoutkinPartyDrawRsp>(CMD.SnoutkinPartyDrawReq, new SnoutkinPartyDrawReq { IsFree = isFree, Times = times }, (reply, isDone) =>
            {
                if (isDone && snoutkinPartyData is { } party)
                    (party.Luck, party.Coin) = (reply!.Luck, reply.Coin);
                callback?.Invoke(reply);
            });
        }
        finally
        {
            IsDrawing = false;
        }
    }

    /// <param name="answer">Gets whatever has come, and whether it is a success. The player has been told otherwise.</param>
    private static IEnumerator Ask<T>(CMD command, Google.Protobuf.IMessage request, Action<T?, bool> answer) where T : class, Google.Protobuf.IMessage =>
        GameSocket.Ask<T>(command, request, (code, reply) =>
        {
            if (code != 0)
                NetworkUtils.ResultErrHandle(code);
            answer(reply, code == 0);
        }, lost: () => answer(null, false));

    /// <summary>Sets the door's mark when something waits inside, and never takes it away.</summary>
    public void CheckRedDot()
    {
        if (snoutkinPartyData is { } party && (party.HasReward() || party.CanLottery()))
            Activity?.SetNoticeStatus(true);
    }

    private void OnSnoutkinPartyCoinChangedHandle(object? value)
    {
        long coins = JsonUtils.ToLong(value?.ToString());
        if (snoutkinPartyData is { } party && (coins >= party.SingleCostCoin || coins >= party.MultipleCostCoin))
            Activity?.SetNoticeStatus(true);
    }
}
