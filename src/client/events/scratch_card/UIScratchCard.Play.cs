/*
 * Runs one play of the scratch card window. OnPlayClicked checks the event and the card count and
 * sends the request; the reply fills _stillToGive and starts PlayResult, which scratches the
 * cards, shows the gain page, pays the pattern reward and moves the stage bar. GiveNext takes
 * rewards from the queue as their moment comes, and LeavePlay gives the rest without a show when
 * the window closes. While _playing is set, another tap on play does nothing.
 */
using System.Collections;

namespace Snoutkin.Client;

// From the tap to the last reward. The server has long decided; the cards only tell.
public sealed partial class UIScratchCard
{
    private const int ManyCards = 5, ScratchWays = 3;
    private const float OneCardSpeed = 1.5f, ManyCardsSpeed = 2.5f, StageSeconds = .5f;

    [Child("Card")] private ClipPlayer _cardAnim = null!;
    [Child("Card/Scratch")] private ClipPlayer _scratchAnim = null!;
    [Child("Card/Scratch/Pattern")] private Image _cardPatternImage = null!;
    [Child("Coin")] private ClipPlayer _coinAnim = null!;

    /// <summary>What the play still has to show and to give.</summary>
    private ScratchCardPlayResult? _playing;
    /// <summary>
    /// First the pattern reward, if there is one, then the stage rewards in list order.
    /// PlayPatternReward and PlayStageAnim take from the front without looking at what they get, so
    /// both sides must keep the same order.
    /// </summary>
    private readonly Queue<RewardDisplayInfo> _stillToGive = [];

    protected internal override bool IsBusy => _playing != null;

    /// <summary>The help goes first, and what the cards had on them goes where a tap sends it.</summary>
    public override void HandlerForBackButton()
    {
        if (_introducePageGo.ActiveSelf)
            _introducePageGo.SetActive(false);
        else if (_patternGainPage.Node.IsActive)
            _patternGainPage.GoOn();
        else
            base.HandlerForBackButton();
    }

    private void OnPlayClicked(bool isMulti)
    {
        if (_playing != null || !IsRunning())
            return;
        int cards = isMulti ? ManyCards : 1;
        if (_data!.OwnCardCount < cards)
        {
            TopTip.Show(Language.GetText("ScratchCard.Main.Tips.CardNotEnough"));
            ShowPurchaseCardWin("0");
            return;
        }
        var data = _data;
        // The manager runs the request, not the window, so the reply is handled even if the window
        // has closed by then. In that case GiveTheRest pays at once and no show starts.
        ScratchCardMgr.Instance.StartRoutine(ScratchCardMgr.Instance.RequestPlay(isMulti, (isDone, result) =>
        {
            if (!isDone || result == null)
                return;
            QueueRewards(result);
            if (this.IsAlive() && Node.IsActive)
                StartRoutine(PlayResult(result));
            else
                GiveTheRest();
        }));
    }

    private void QueueRewards(ScratchCardPlayResult result)
    {
        if (result.patternReward != null)
            _stillToGive.Enqueue(result.patternReward);
        foreach (var stage in result.stageRewardList ?? [])
            _stillToGive.Enqueue(new RewardDisplayInfo(stage.Reward));
    }

    private IEnumerator PlayResult(ScratchCardPlayResult result)
    {
        _playing = result;
        yield return WithoutInput(PlayScrapingCard(result.openPatternList));
        yield return _patternGainPage.Show(result.openPatternList);
        if (result.patternReward != null)
            yield return PlayPatternReward();
        yield return WithoutInput(PlayMoveLastCardOut());
        yield return PlayStageAnim(result);
        SetContent();
        _playing = null;
    }

    /// <summary>A window that is closed meanwhile keeps nothing back.</summary>
    private void LeavePlay()
    {
        // Stands before the _playing check, so what is queued gets paid even if no show has begun.
        GiveTheRest();
        if (_playing == null)
            return;
        _playing = null;
        _patternGainPage.Leave();
        foreach (var player in (ReadOnlySpan<ClipPlayer>)[_cardAnim, _scratchAnim, _coinAnim])
            player.SetupPose();
    }

    private void GiveTheRest()
    {
        // Dequeuing keeps a reward from being paid twice: what GiveNext has taken is no longer
        // here.
        while (_stillToGive.TryDequeue(out var reward))
            reward.ModifyPropertyDirectly();
    }

    /// <summary>
    /// Wraps the steps that run by themselves; the gain page and the reward displays are yielded
    /// outside it, with input on. The finally block turns input on again when the steps end or the
    /// iterator is disposed early.
    /// </summary>
    private static IEnumerator WithoutInput(IEnumerator steps)
    {
        var input = GameStateMgr.Instance.InputEnabled;
        input.SetValue(false, GameStateChannel.ScratchCard);
        try
        {
            yield return steps;
        }
        finally
        {
            input.SetValue(true, GameStateChannel.ScratchCard);
        }
    }

    private IEnumerator PlayScrapingCard(List<int> patterns)
    {
        StartRoutine(PlayCoin("card_fly", "card_End"));
        float speed = patterns.Count < 2 ? OneCardSpeed : ManyCardsSpeed;
        for (int i = 0; i < patterns.Count; i++)
        {
            _cardPatternImage.Sprite = GetPatternIconSprite(patterns[i]);
            AudioPlayer.Play(AudioNames.ScratchCardScratch);
            // The upper bound of Next is exclusive, so with ScratchWays at 3 this picks card1,
            // card2 or card3.
            yield return Play(_scratchAnim, "card" + Random.Shared.Next(1, ScratchWays + 1), speed);
            // The last card stays during the gain page and the pattern reward, and leaves in
            // PlayMoveLastCardOut. Of 5 cards, 4 move out here.
            if (i < patterns.Count - 1)
                yield return PlayMoveCardOut();
        }
    }

    private IEnumerator PlayMoveCardOut()
    {
        yield return Play(_cardAnim, "Card_MoveOut");
        yield return Play(_scratchAnim, "card_idle");
        _cardAnim.Play("Card_Idle");
    }

    private IEnumerator PlayMoveLastCardOut()
    {
        yield return PlayMoveCardOut();
        StartRoutine(PlayCoin("card_down", "card_idle"));
    }

    private IEnumerator PlayCoin(string clip, string next)
    {
        yield return Play(_coinAnim, clip);
        _coinAnim.Play(next, loop: true);
    }

    private static IEnumerator Play(ClipPlayer player, string clip, float speed = 1)
    {
        // The method is no iterator itself: the clip starts at the call, and what it returns is
        // just the wait for the end.
        player.Play(clip, speed: speed);
        return CustomExtensions.WaitForAnimation(player, clip, null);
    }

    private IEnumerator PlayPatternReward()
    {
        yield return WithoutInput(ForAllRows(static (_, row, onDone) => row.CheckPlayCollectCompleteAnim(onDone)));
        yield return GiveNext();
        yield return WithoutInput(ForAllRows((id, row, onDone) => StartRoutine(row.CheckPlayChangeAnim(_data?.GetPatternInfo(id), onDone))));
    }

    private IEnumerator ForAllRows(Action<int, ScratchCardPatternItem, Action> play)
    {
        // Starts at the full count because onDone can come at once: a row that is not full calls
        // it before play returns. With 6 rows, 1 hidden and 4 not full, left is 1 after the loop,
        // and the wait lasts until the full row's clip ends.
        int left = _patternItemDict.Count;
        foreach (var (id, row) in _patternItemDict)
        {
            // Hidden rows have nothing to show.
            if (row.Node.IsActive)
                play(id, row, () => left--);
            else
                left--;
        }
        yield return Wait.Until(() => left < 1);
    }

    private IEnumerator GiveNext()
    {
        if (_stillToGive.TryDequeue(out var reward))
            yield return reward.Display().WaitForComplete();
    }

    private IEnumerator PlayStageAnim(ScratchCardPlayResult result)
    {
        foreach (var stage in result.stageRewardList ?? [])
        {
            _stageRewardRow.Show(stage.Reward);
            // Target and end are the same, so the bar runs to full: 20 of 20 is a share of 1.
            // After the reward it drops to 0, and the next stage grows from there.
            yield return WithoutInput(TweenProgress(stage.TargetValue, stage.TargetValue));
            yield return GiveNext();
            _stageProgressSlider.sliceFillAmount = 0;
        }
        _stageAreaGo.SetActive(_data?.StageInfo != null);
        if (_data?.StageInfo is not { } current)
            yield break;
        _stageRewardRow.Show(current.Reward);
        yield return WithoutInput(TweenProgress(current.TargetValue, current.CurrentValue));
    }

    private IEnumerator TweenProgress(int targetValue, int endValue)
    {
        yield return TweenUtils.TweenTo(StageSeconds, _stageProgressSlider.sliceFillAmount, Share(endValue, targetValue), share => _stageProgressSlider.sliceFillAmount = share);
        _stageProgressText.Content = StringUtils.Format("{0}/{1}", endValue, targetValue);
    }
}
