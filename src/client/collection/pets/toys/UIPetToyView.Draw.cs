/*
 * Plays a draw from the tap on a ball until the prize lands on the shelf. Draw starts the spider
 * and the server request side by side; the clips lead through GiveOut and OnSpiderDone to Burst,
 * and ShowReward acts once both the burst and the answer are there. _isOnAction covers the time up
 * to the reward window, and _showReward holds the prize until Arrive clears it. Ball lists,
 * places, colours and ways all share one index, that of PetToySelectType.
 */
namespace Snoutkin.Client;

// A draw: the spider takes a prize out of the chosen ball and throws it to the bee, which bursts the wrapping.
public sealed partial class UIPetToyView
{
    private const float FlightSeconds = 2 / 3f;
    /// <summary>
    /// Read by ball index: ball 1 gives the green skin and the middle clip.
    /// </summary>
    private static readonly string[] _colors = ["pink", "green", "red"], _ways = ["left", "middle", "right"];

    [Child("Panel/Content/Stage/Balls")] private Node _balls = null!;
    [Child("Panel/Content/Stage/Spider")] private ClipPlayer _spiderSpine = null!;
    [Child("Panel/Content/Stage/Bee")] private ClipPlayer _beeSpine = null!;
    private List<Button> _ballButtons = [];
    private List<ClipPlayer> _ballSpines = [];
    private Vec2[] _ballPlaces = [];
    private UIPetToyRewardViewParam? _showReward;
    private PetToySelectType _selectType;
    private bool _needShowReward, _isOnAction;

    private void BindDraw()
    {
        _ballButtons = _balls.GetAllInChildren<Button>();
        _ballSpines = _balls.GetAllInChildren<ClipPlayer>();
        // Resting places are noted once, before anything moves, so that GiveOut and ResetStage can
        // return to them exactly.
        _ballPlaces = [.. _ballSpines.Select(static ball => ball.Node.LocalPosition)];
        // The index is looked up at the tap; a button not found would give -1, which becomes ball
        // 0.
        foreach (var button in _ballButtons)
            button.OnClick += () => OnBallTapped(Math.Max(0, _ballButtons.IndexOf(button)));
        foreach (var ball in _ballSpines)
            ball.OnComplete = track =>
            {
                // Only the two short clips lead back to the loop.
                if (track is "grow" or "click")
                    ball.Play("loop", loop: true);
            };
        _spiderSpine.OnEvent = (name, _) =>
        {
            if (name == "get")
                GiveOut();
        };
        _spiderSpine.OnComplete = OnSpiderDone;
        _beeSpine.OnEvent = (name, _) =>
        {
            if (name == "bang")
                Burst();
        };
        _beeSpine.OnComplete = _ => _beeSpine.Node.SetActive(false);
    }

    private void ResetStage()
    {
        _beeSpine.Node.SetActive(false);
        _spiderSpine.Play("idle", loop: true);
        for (int i = 0; i < _ballSpines.Count; i++)
        {
            var ball = _ballSpines[i];
            ball.Node.LocalPosition = _ballPlaces[i];
            // A random delay below 1 keeps the balls from moving in step. The ball may be gone or
            // hidden when it ends, hence the check.
            Utils.DelayCall(() =>
            {
                if (ball.IsAlive() && ball.Node.IsActive)
                    ball.Play("loop", loop: true);
            }, Random.Shared.NextSingle());
        }
    }

    private void OnBallTapped(int index)
    {
        // What the last draw gave is still on its way.
        if (_isOnAction || _showReward != null)
            return;
        _ballSpines[index].Play("click");
        // A free draw starts at once; a paid one needs enough diamonds and then the player's
        // consent.
        if (Store.freeCount > 0)
        {
            Draw(index, isFree: true);
            return;
        }
        // With a price of 50 and 20 diamonds owned, 30 are missing; zero or less means that the
        // player can pay.
        long missing = Store.costDiamond - Global.UserData.Diamond.Value;
        if (missing > 0)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, PetMgr.ReportPlace);
        else
            UICommonDialogDiamond.Show(new UICommonDialogDiamondParam(Store.costDiamond, callback: () => Draw(index, isFree: false)));
    }

    private void Draw(int index, bool isFree)
    {
        // Checked again because the paid way comes through a dialog's callback, when the window
        // may have closed or another draw begun.
        if (!this.IsAlive() || !Node.IsActive || _isOnAction)
            return;
        (_needShowReward, _selectType, _isOnAction, _showReward) = (false, (PetToySelectType)index, true, null);
        _beeSpine.Skin = _spiderSpine.Skin = _colors[index];
        _spiderSpine.Play(_ways[index]);
        AudioPlayer.PlayAt(AudioNames.PetStorePick, _ballSpines[index].Node);
        // Input stays off until the draw ends or the window is gone, so every way out of a draw
        // must clear _isOnAction.
        GameStateUtils.DisableInputUntil(() => !this.IsAlive() || !_isOnAction);
        StartRoutine(PetMgr.Instance.RequestToyPick((isDone, reward) =>
        {
            if (!isDone)
            {
                // This gives input back. The clips run on, but the burst finds no reward and opens
                // nothing.
                _isOnAction = false;
                return;
            }
            _showReward = reward;
            // Countdown ends itself once a draw is free, so using that draw has to start it again.
            if (isFree && IsActiveAndEnabled)
                StartCountdown();
            // True only if the burst came before the answer; otherwise Burst shows the reward
            // later.
            if (_needShowReward)
                ShowReward();
        }));
    }

    private void GiveOut()
    {
        int index = (int)_selectType;
        var ball = _ballSpines[index];
        ball.Play("grow");
        // Measured from the resting place and not from the current one, so that repeated draws
        // cannot make the ball drift.
        ball.Node.LocalPosition = _ballPlaces[index] - (0, 30);
        ball.Node.LocalMoveTo(_ballPlaces[index], .1f).After(.45f);
    }

    /// <summary>
    /// The clips form a chain: a way clip leads to the throw, and the throw to the idle spider and
    /// the bee. Other tracks are ignored.
    /// </summary>
    private void OnSpiderDone(string track)
    {
        if (_ways.Contains(track))
        {
            AudioPlayer.Play(AudioNames.PetStoreThrow);
            _spiderSpine.Play("throw");
        }
        else if (track == "throw")
        {
            _spiderSpine.Play("idle", loop: true);
            _beeSpine.Node.SetActive(true);
            _beeSpine.Play("bee");
            AudioPlayer.Play(AudioNames.PetStoreOut);
        }
    }

    private void Burst()
    {
        AudioPlayer.Play(AudioNames.PetStoreBoom);
        _needShowReward = true;
        ShowReward();
    }

    /// <summary>At the later of the answer and the burst.</summary>
    private void ShowReward()
    {
        // Called by both the answer and the burst. The earlier burst stops here for want of a
        // reward, and clearing _isOnAction below keeps a second call from opening the window
        // twice.
        if (_showReward is not { } reward || !_isOnAction)
            return;
        _isOnAction = false;
        UIManager.Open(WinID.UIPetToyRewardView, reward, _ =>
        {
            if (this.IsAlive() && Node.IsActive)
                FlyIn(reward);
            else
                _showReward = null;
        });
    }

    private void FlyIn(UIPetToyRewardViewParam reward)
    {
        // Toy ids start at 1 and list positions at 0, so toy 3 flies to button 2. An id beyond the
        // shelf gives no target, and then the prize arrives without a flight.
        var (target, size) = reward switch
        {
            { ToyId: { } toy } => (_toyButtons.ElementAtOrDefault(toy - 1)?.Node, .8f),
            { ToyUpgradeItemId: 1 } => (_magicSticksBtn.Node, .5f),
            { ToyUpgradeItemId: not null } => (_muppetBtn.Node, .5f),
            _ => (null, 1),
        };
        if (target == null)
        {
            Arrive(null);
            return;
        }
        var icon = new Node("RewardIcon", Node) { Scale = 1.5f };
        var image = icon.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (reward.Icon, false);
        image.SetNativeSize();
        AudioPlayer.Play(AudioNames.PetStoreFly);
        // Start and end must share one coordinate space, so the target's position is converted
        // into this window's own, where the icon lives.
        Vec2 start = icon.LocalPosition, end = Node.WorldToLocal(target.Position);
        Tween.Together(icon.Follow([start, start + (-100, 200), end], FlightSeconds), icon.ScaleTo(size, .5f)).OnGone(() =>
        {
            icon.Destroy();
            if (this.IsAlive())
                Arrive(target);
        });
    }

    /// <summary>
    /// Counts and shelf are refreshed only now, so that they change as the icon lands. Clearing
    /// _showReward allows the next tap on a ball.
    /// </summary>
    private void Arrive(Node? target)
    {
        RefreshItems();
        _showReward = null;
        if (target != null)
            Tween.Sequence(target.ScaleTo(.8f, .12f), target.ScaleTo(1.2f, .12f), target.ScaleTo(1, .12f));
        GuideMgr.Instance?.InvokeEvent(GuideEvent.GetPetToyReward);
    }
}
