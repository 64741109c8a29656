using System.Collections;

namespace Snoutkin.Client;

/// <summary>Everything that a player gains comes to the screen through here, one show after another.</summary>
public sealed partial class RewardMgr : MonoSingleton<RewardMgr>
{
    private static readonly WinID[] _rewardWindows =
        [WinID.SingleRewardPopup, WinID.RewardDisplayBox, WinID.UIWheelEventPassStage, WinID.UIGainShieldSkinTransEnergy, WinID.UIGainShieldSkin];

    private readonly Queue<RewardDisplayInfo> _rewardDisplayQueue = new();
    private bool _isDisplayingReward;
    private Routine? _displayCor;

    /// <summary>Something is shown or waits for its turn.</summary>
    public bool IsPlayingReward => _displayCor is { IsDone: false };

    /// <summary>Another prize waits for its turn.</summary>
    public bool HasMore => _rewardDisplayQueue.Count > 0;

    public IEnumerable<RewardItemData> CardsWaiting => _rewardDisplayQueue.SelectMany(static prize => prize.RewardData!.GetRewardItemList()).SelectMany(static item => item.Cards);

    public bool IsDisplayingReward => _isDisplayingReward || Array.Exists(_rewardWindows, static id => UIManager.Instance.IsWinOpened(id));

    /// <summary>A prize from elsewhere would cover what the player is fighting for.</summary>
    internal static bool IsFighting => UIManager.Instance.IsWinOpened(WinID.UIAttackView) || UIManager.Instance.IsWinOpened(WinID.StealView);

    /// <summary>Behind the door of a mini-game a prize would lie under its board.</summary>
    private static bool IsScreenTaken => IsFighting || LoadingFullScreen.IsActive;

    /// <summary>Things with a window of their own are taken out and shown after the rest; the last show ends the whole.</summary>
    public void DisplayReward(RewardDisplayInfo displayParams)
    {
        if (!displayParams.HasRewardToDisplay())
        {
            Debug.LogWarning("Reward display params has no reward to display !");
            displayParams.Finish();
            return;
        }
        displayParams.RewardData = RecountRewardData(displayParams.RewardData!);
        var items = displayParams.RewardData.GetRewardItemList();
        if (items.Exists(static item => item.PropertyName == PropertyNames.TriggerActivity))
            displayParams.IsMultipleRewardAnimat = true;
        ReplaceReward(items, displayParams);
        var special = TakeSpecial(items);
        var callback = displayParams.GetCompleteCallback();
        if (items.Count > 0)
            _rewardDisplayQueue.Enqueue(displayParams);
        if (special.Count > 0)
        {
            displayParams.SetCompleteCallback(null);
            var shows = special.ConvertAll(static item => new RewardDisplayInfo { RewardData = new RewardData(item) });
            shows[^1].SetCompleteCallback(() =>
            {
                displayParams.Finish();
                callback?.Invoke();
            });
            shows.ForEach(_rewardDisplayQueue.Enqueue);
        }
        if (!IsPlayingReward)
            _displayCor = StartRoutine(DisplayAll());
    }

    private IEnumerator DisplayAll()
    {
        while (HasMore)
        {
            yield return Wait.While(() => _isDisplayingReward || CounterSpotlight.IsLit || IsScreenTaken || JumpInfoHelper.IsUnderWay || UILoading.IsActive || UIManager.Instance.IsMakingWindow);
            // The end of a show that needs no time can have begun another one.
            if (!_rewardDisplayQueue.TryDequeue(out var next) || !next.HasRewardToDisplay())
                continue;
            _isDisplayingReward = true;
            yield return StartRoutine(Play(next));
        }
    }

    /// <summary>A show that breaks off gives what it had to give, and makes room for the next one.</summary>
    private static IEnumerator Play(RewardDisplayInfo info)
    {
        bool isWhole = false;
        try
        {
            yield return Display(info);
            isWhole = true;
        }
        finally
        {
            if (!isWhole && Global.GameStatus == GameStatus.Playing)
                info.Finish();
        }
    }

    /// <summary>A window that somebody else closes before the player has taken what is in it keeps nothing back.</summary>
    internal static void EndUnlessTaken(RewardDisplayInfo? info, Button take)
    {
        if (take.Interactable && Global.GameStatus == GameStatus.Playing)
            info?.Finish();
    }

    public void OnDisplayComplete(RewardDisplayInfo rewardInfo)
    {
        _isDisplayingReward = false;
        EventCenter.Invoke(EventNames.OnRewardDisplayComplete, rewardInfo);
    }

    /// <summary>What is in a lucky box; none without an answer.</summary>
    public IEnumerator GetLuckyBoxData(long boxId, Action<GameGuardCardLuckShowRsp?>? callback) =>
        GameSocket.Ask<GameGuardCardLuckShowRsp>(CMD.GameLuckyBoxShowReq, new GameGuardCardLuckShowReq { BoxId = boxId }, reply => callback?.Invoke(reply), isTold: false);
}
