/*
 * Runs the draws of the lottery window. Paid and free draws both end in Take, which queues them.
 * With skip on, GetReward shows the prize at once; otherwise Update moves the light while
 * CheckStatus goes through SpeedUp, ConstantSpeed, SpeedDown and Reward, and then calls GetReward.
 * That method takes one draw at a time from the queue and holds _isGetReward until its prize has
 * been seen.
 */
namespace Snoutkin.Client;

// From the tap to the prizes: a light runs round the ring until the answer is there, brakes, and stops on the server's cell.
public sealed partial class SnoutkinPartyLotteryPanel
{
    public enum RotateStatus { None = 0, SpeedUp = 1, ConstantSpeed = 2, SpeedDown = 3, Reward = 4 }

    private const string SceneSubsidyName = SceneSubsidyNames.SnoutkinPartyLotteryNum, LogTag = "[SnoutkinPartyLotteryPanel]";
    /// <summary>
    /// Awaited is -1, which is no cell: as a target it means that no answer is there yet, and
    /// Light(Awaited) puts out the whole ring.
    /// </summary>
    private const int ManyDraws = 10, stopCellGap = 4, durationPassGridCount = 24, Awaited = -1;
    private const float accVelocity = .03f, fastSpeed = .05f, slowSpeed = .18f, SlowDown = .06f, RewardRest = .8f, ShownRest = .2f;

    [Child("Burst")] private Particles _burst = null!;

    /// <summary>Draws that the player has not seen yet.</summary>
    private readonly Queue<SnoutkinPartyDraw> _draws = [];
    private int _curIndex, _targetIndex = Awaited, _passCount;
    private float _duration = 1, _singleTime, _interval;
    private bool _isRotate, _isSkip = true, _isGetReward;
    private RotateStatus _rotateStatus;

    protected internal override bool IsBusy => Party.IsDrawing || _isGetReward || _rotateStatus != RotateStatus.None || _draws.Count > 0;

    private void Reset()
    {
        StopRun();
        _isGetReward = false;
    }

    private void StopRun()
    {
        (_isRotate, _rotateStatus, _targetIndex) = (false, RotateStatus.None, Awaited);
        (_duration, _singleTime, _interval, _passCount) = (1, 0, 0, 0);
    }

    private void SetStartStatus()
    {
        // Without this, the count and target of the last run could let the new one brake too
        // early.
        StopRun();
        (_isRotate, _rotateStatus) = (true, RotateStatus.SpeedUp);
    }

    /// <summary>A window that closes keeps nothing back.</summary>
    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        StopRun();
        ShowRest();
    }

    private void ShowRest()
    {
        // TryDequeue comes last, so a draw stays in the queue when the game is not playing or
        // there is no party data.
        while (Global.GameStatus == GameStatus.Playing && Party.snoutkinPartyData is { } party && _draws.TryDequeue(out var draw))
            draw.Show(party);
    }

    private void OnCheckBtnChangeHandle(bool selected)
    {
        _isSkip = selected;
        // Turning skip on ends a run whose answer is there. If it is still awaited, the light runs
        // on until Take sees _isSkip.
        if (selected && _draws.Count > 0)
            GetReward();
    }

    private void OnSkeletonHandle(int times)
    {
        if (_isGetReward)
        {
            Debug.Log(LogTag + " get Reward!");
            return;
        }
        // With skip off a running light also blocks a new draw; with skip on only an open request
        // does.
        if (Party.IsDrawing || (!_isSkip && _rotateStatus != RotateStatus.None))
        {
            Debug.Log(LogTag + " rotating!");
            return;
        }
        if (Party.snoutkinPartyData is not { } party)
            return;
        if (party.Coin < (times == 1 ? party.SingleCostCoin : party.MultipleCostCoin))
        {
            TopTip.Show(Language.GetText("SnoutkinParty.LotteryPanel.NotEnoughCoin"), 2);
            Open(WinID.SnoutkinPartyQuickBuyPanel);
            return;
        }
        if (!_isSkip)
            SetStartStatus();
        // On the manager: the answer counts also when the window has closed.
        Party.StartRoutine(Party.RequestLotteryResult(times, false, OnLotteryResult));
    }

    private void OnLotteryResult(SnoutkinPartyDrawRsp? reply)
    {
        if (reply?.Head?.Code == 0)
            Take(new SnoutkinPartyDraw(reply));
        else
            OnNoResult(isLost: reply == null);
    }

    /// <summary>The light goes out. After a lost answer the server may have drawn all the same: it is asked what is true now.</summary>
    private void OnNoResult(bool isLost)
    {
        // While other draws wait, the light is left to them.
        if (_draws.Count == 0 && this.IsAlive())
        {
            StopRun();
            Light(Awaited);
        }
        if (isLost)
            Party.StartRoutine(Party.RequestLotteryInfo(_ => FillStar()));
    }

    private void FillStar()
    {
        if (this.IsAlive() && IsOpened)
            _snoutkinPartyLuckProgress.UpdateProgress();
    }

    private void OnFreeBtnClickHandle()
    {
        if (_isGetReward)
        {
            Debug.Log(LogTag + " get Reward!");
            return;
        }
        SceneSubsidyMgr.Instance.Trigger(SceneSubsidyName, (_, isSucc, result) =>
        {
            if (isSucc && (result as AdvertisingRewardRsp)?.SnoutkinParty is { } draw)
                FreeLotteryHandle(draw);
        });
    }

    private void FreeLotteryHandle(SnoutkinPartyDrawResult draw)
    {
        // The coins count at once, while luck, progress and ring change only when the draw has
        // been shown.
        if (Party.snoutkinPartyData is { } party)
            party.Coin = draw.Coin;
        Take(new SnoutkinPartyDraw(draw));
    }

    /// <summary>The light runs to one draw at a time. Whatever comes meanwhile is shown after it.</summary>
    private void Take(SnoutkinPartyDraw draw)
    {
        _draws.Enqueue(draw);
        if (!this.IsAlive() || !IsOpened)
        {
            ShowRest();
            return;
        }
        // This must come before GetReward, because showing the draw replaces the broadcasts that
        // are read here.
        AppendTopTips();
        if (_isGetReward)
            return;
        // The light can run only to a single draw with a cell in the ring. A server index of 0
        // becomes -1 and goes straight to its prize, as does the oldest draw when several wait.
        if (_isSkip || _draws.Count > 1 || draw.TargetIndex < 0 || draw.TargetIndex >= _girdItems.Length)
        {
            GetReward();
            return;
        }
        // A paid draw started the light at the tap; a free one has to start it here.
        if (!_isRotate)
            SetStartStatus();
        _targetIndex = draw.TargetIndex;
    }

    /// <summary>Lines about the wins before this one.</summary>
    private void AppendTopTips() => _topTips.UpdateNewMsgs([.. (Party.snoutkinPartyData?.Broadcasts ?? []).Select(static win => new SnoutkinPartyTopMessage(win))]);

    private void GetReward()
    {
        StopRun();
        // The flag is tested before TryDequeue, so a call during a prize takes no draw out of the
        // queue.
        if (_isGetReward || Party.snoutkinPartyData is not { } party || !_draws.TryDequeue(out var draw))
            return;
        _isGetReward = true;
        Light(draw.TargetIndex);
        draw.Show(party, () =>
        {
            FillStar();
            // After a short rest the next draw follows; with an empty queue GetReward returns and
            // the flag stays down.
            Utils.DelayCall(() =>
            {
                _isGetReward = false;
                GetReward();
            }, ShownRest);
        });
    }

    /// <summary>Lights one cell alone.</summary>
    private void Light(int index)
    {
        for (int i = 0; i < _girdItems.Length; i++)
            _girdItems[i].SetStatus(i == index);
        // Putting out the ring keeps _curIndex, so the next run goes on from the last cell.
        if (index >= 0 && index < _girdItems.Length)
            _curIndex = index;
    }

    protected override void Update()
    {
        if (_isRotate)
        {
            _singleTime += GameTime.Delta;
            if (_singleTime >= _duration)
            {
                Light((_curIndex + 1) % _girdItems.Length);
                _singleTime = 0;
                _passCount++;
                AudioPlayer.Play(AudioNames.TreasureHuntRotate);
            }
        }
        CheckStatus();
    }

    /// <summary>Once a frame; the light brakes in every fourth.</summary>
    private void CheckStatus()
    {
        switch (_rotateStatus)
        {
            // From 1 the step falls by .03 a frame and reaches .04 after 32 frames; the next frame
            // sets it to .05.
            case RotateStatus.SpeedUp when _duration >= fastSpeed:
                _duration -= accVelocity;
                break;
            case RotateStatus.SpeedUp:
                (_duration, _rotateStatus, _interval) = (fastSpeed, RotateStatus.ConstantSpeed, 0);
                break;
            case RotateStatus.ConstantSpeed:
                _interval += GameTime.Delta;
                // Braking needs 24 passed cells, a known target and exactly 4 cells to go, so the
                // light circles for as long as the answer is missing.
                if (_passCount >= durationPassGridCount && _targetIndex != Awaited && GetDistances() == stopCellGap)
                    (_rotateStatus, _interval) = (RotateStatus.SpeedDown, 0);
                break;
            case RotateStatus.SpeedDown:
                // The light moves one cell at a time, so it cannot jump over the target.
                if (_curIndex == _targetIndex)
                    Arrive();
                // From .05 the step grows to .11, .17 and .23, then settles at .18.
                if (GameTime.Frame % 4 == 0)
                    _duration = _duration < slowSpeed ? _duration + SlowDown : slowSpeed;
                break;
            case RotateStatus.Reward:
                // The winning cell stays lit for this rest; StopRun in GetReward then ends the
                // state.
                _interval += GameTime.Delta;
                if (_interval >= RewardRest)
                    GetReward();
                break;
        }
    }

    private void Arrive()
    {
        (_rotateStatus, _isRotate, _interval) = (RotateStatus.Reward, false, 0);
        _burst.Node.Position = _girdItems[_curIndex].Node.Position;
        _burst.Node.SetActive(true);
        _burst.Play();
        AudioPlayer.Play(AudioNames.SnoutkinPartyWin);
    }

    /// <summary>
    /// Counts forwards round the ring: with 12 cells, from 9 to target 1 is 1 - 9 + 12 = 4. On the
    /// target itself it gives a full round, not 0.
    /// </summary>
    private int GetDistances() => _targetIndex - _curIndex + (_curIndex < _targetIndex ? 0 : _girdItems.Length);
}
