/*
 * Takes the snowball through its rounds: LoadBall throws it towards the pouch, Update moves it
 * frame by frame, OnLoaded arms the slingshot, and Shot sends a second ball node to the target
 * while the request runs. Landing and answer come in either order and meet in Finish.
 * ShotComplete, reached from Land or Finish, loads the next ball or reports the shortage.
 * PrepareThrow must have run before the first load, because Update works with the frame count it
 * computes.
 */
namespace Snoutkin.Client;

// A ball is thrown into the pouch, flies, and bursts where it lands.
public sealed partial class Slingshot
{
    private const float ThrowScale = .7f, BoomSeconds = .56f;

    [Child("BallStartPoint")] private Node _ballStart = null!;
    [Child("ShotSpace")] private Node _shotSpace = null!;
    [Child("ShotSpace/ShotBall")] private ClipPlayer _shotBall = null!;
    [Child("ShotSpace/ShotBall/Streak")] private Node _streak = null!;
    [Child("ShotBoom")] private ClipPlayer _boom = null!;
    [Child("OtherHit")] private Template _otherHit = null!;

    private Vec2 _ballStartPosition, _snowballInitPosition, _ballInitSpeed, _ballSpeed;
    private float _birdAccelerationY;
    private int _totalFrame, _frameCount;
    /// <summary>
    /// Starts as loaded: the first ball lies in the pouch without a throw, and LoadBall does
    /// nothing until Shot has cleared the flag.
    /// </summary>
    private bool _loadedBall = true, _loadingBall;

    /// <summary>The way into the pouch is an arc in whole frames.</summary>
    private void PrepareThrow()
    {
        _snowballInitPosition = _snowball.Node.LocalPosition;
        _ballStartPosition = _wrapper.WorldToLocal(_ballStart.Position);
        // Speeds are per frame and written for 60 frames a second. At 30, step is 2, so the rise
        // doubles and the acceleration grows fourfold, which keeps the arc and its duration.
        float step = 60f / GameTime.FramesPerSecond, rise = 36 * step;
        _birdAccelerationY = -1.5f * step * step;
        float height = _snowballInitPosition.Y - _ballStartPosition.Y;
        // Solves rise * n + a * n * n / 2 = height for the later root, where the ball is already
        // falling. At 60 frames a second and a height of 132, the root of 1296 - 396 is 30, and
        // (-30 - 36) / -1.5 gives 44 frames. Math.Max keeps a pouch above the top of the arc from
        // giving NaN.
        _totalFrame = (int)MathF.Ceiling((-MathF.Sqrt(Math.Max(0, rise * rise + 2 * _birdAccelerationY * height)) - rise) / _birdAccelerationY);
        _ballInitSpeed = ((_snowballInitPosition.X - _ballStartPosition.X) / _totalFrame, rise);
    }

    private void LoadBall()
    {
        // The end of a shot and a change of the snowball count both lead here; whichever comes
        // second finds a flag set and does nothing.
        if (_loadingBall || _loadedBall || Snowballs.Value <= 0)
            return;
        (_loadingBall, _frameCount, _ballSpeed) = (true, 0, _ballInitSpeed);
        AudioPlayer.Play(AudioNames.MagicTreeLoadShotBall);
        var ball = _snowball.Node;
        (ball.LocalPosition, ball.Scale, ball.Rotation) = (_ballStartPosition, ThrowScale, 0);
        ball.SetActive(true);
        _snowball.Play("animation1", speed: .8f);
        _snowball.Queue("animation2", loop: true);
    }

    protected override void Update()
    {
        if (!_loadingBall || _frameCount >= _totalFrame)
            return;
        var ball = _snowball.Node;
        // The last frame sets the resting pose instead of adding a step, so that no offset is left
        // over. _loadingBall stays true until the dip of the pouch ends in OnLoaded; meanwhile the
        // full frame count keeps Update out.
        if (++_frameCount == _totalFrame)
        {
            (ball.LocalPosition, ball.Scale, ball.Rotation) = (_snowballInitPosition, 1, 0);
            _wrapper.LocalMoveTo(_wrapperInitPosition - (0, 45), .15f, Ease.OutSine).OnUpdate(UpdateBungee).OnEnd(OnLoaded);
            return;
        }
        ball.LocalPosition += _ballSpeed;
        ball.Scale += (1 - ThrowScale) / _totalFrame;
        ball.Rotation += 360f / _totalFrame;
        _ballSpeed += (0, _birdAccelerationY);
    }

    private void OnLoaded()
    {
        (_loadedBall, _loadingBall) = (true, false);
        UpdateBungee();
        WrapperBack(1.5f);
    }

    /// <param name="pull">How far the pouch was pulled.</param>
    /// <param name="from">Where the ball lay.</param>
    /// <param name="turn">Which way the pouch looked.</param>
    private void Shot(float pull, Vec2 from, float turn)
    {
        float way = 600 * pull + 150;
        (_shotSpace.LocalPosition, _shotSpace.Rotation) = (from, turn);
        var ball = _shotBall.Node;
        (ball.LocalPosition, ball.Scale, _streak.Scale) = (0, 1, (1, .2f));
        ball.SetActive(true);
        _shotBall.Play("animation2", loop: true);
        _snowball.Node.SetActive(false);
        _loadedBall = false;

        // The ball flies against the pull. _shotDirection is at least 60 long, so the division
        // holds. The turned _shotSpace has its upward axis on the same line, which is why the ball
        // only has to move to (0, way) there.
        var target = from - _shotDirection * (way / _shotDirection.Length);
        var result = _pineTree.CalculateHitResult(Node.LocalToWorld(target));
        bool isHit = result.ResultType != MagicTeeHitResultType.Miss;
        int box = result.HitBoxItemData?.Index ?? -1;
        AudioPlayer.Play(AudioNames.SlingshotRelease);
        AudioPlayer.Play(AudioNames.ShotBallFlaying);

        // Each shot has its own state: after a miss the next ball is loaded without the answer,
        // which may then arrive during a later shot.
        var shot = new ShotState(box, target);
        Tween.Sequence(_streak.ScaleTo((1, 1), .24f, Ease.InSine), _streak.ScaleTo((1, .1f), isHit ? .24f : .36f, Ease.InSine));
        float up = isHit ? .48f : .6f, down = isHit ? .48f : .72f;
        Tween.Sequence(ball.LocalMoveTo((0, way + 100 + 100 * pull), up, Ease.OutSine), ball.LocalMoveTo((0, way), down, Ease.InSine));
        // Landing hangs on this sequence, .06 seconds after the flight: 1.02 seconds for a hit,
        // 1.38 for a miss.
        Tween.Sequence(ball.ScaleTo(isHit ? .7f : .5f, up, Ease.OutSine), ball.ScaleTo(isHit ? .5f : 0, down, Ease.InSine), Tween.Wait(.06f)).OnEnd(() => Land(shot, isHit));
        CoroutineProxy.Start(MagicTreeMgr.Instance.RequestShot(_curMagicTreeData, box, answer =>
        {
            shot.Answer = answer;
            if (!this.IsAlive())
                return;
            answer.otherHitBoxList.ForEach(PlayOtherHitBox);
            Finish(shot);
        }));
    }

    /// <summary>A shot is over when its ball has landed and its answer has come.</summary>
    private sealed record ShotState(int Box, Vec2 Target)
    {
        public bool HasLanded;
        public MagicTreeShot? Answer;
    }

    private void Land(ShotState shot, bool isHit)
    {
        shot.HasLanded = true;
        _shotBall.Node.SetActive(false);
        if (shot.Box > 0)
            AudioPlayer.Play(AudioNames.MagicTreeBoxUnderHit);
        if (isHit)
        {
            _pineTree.OnHit();
            _boom.Node.LocalPosition = shot.Target;
            _boom.Node.SetActive(true);
            _boom.Play("animation");
            Utils.DelayCall(() =>
            {
                if (_boom.IsAlive())
                    _boom.Node.SetActive(false);
            }, BoomSeconds);
        }
        // Without a box the reload does not wait for the answer; with a positive index Finish
        // starts it, after the snowball count has been resumed.
        if (shot.Box < 0)
            ShotComplete();
        Finish(shot);
    }

    private void Finish(ShotState shot)
    {
        // Called on landing and on the answer: the first call stops here and the second does the
        // work, so no reward shows before the ball is down.
        if (!shot.HasLanded || shot.Answer is not { } answer)
            return;
        if (answer is { isOk: true, reward: not null } && shot.Box > 0)
            _view.PlayHitBoxReward(shot.Box, answer.reward);
        else
            _pineTree.UpdateGiftBoxs();
        Snowballs.ResumeValue();
        if (shot.Box > 0)
            ShotComplete();
    }

    private void ShotComplete()
    {
        if (Snowballs.Value >= 1)
            LoadBall();
        else
            OnSnowballNotEnought();
    }

    /// <summary>Somebody else's ball comes from the nearer side and takes a present.</summary>
    private void PlayOtherHitBox(MagicTreeBoxItemData box)
    {
        var target = Node.WorldToLocal(_pineTree.GetBoxMarkPosition(box.Index));
        // With a screen 1000 wide and a target at X 200, the ball starts at X 660, 300 below the
        // target, and bends towards a point at X 430, 400 above it.
        float side = (Screens.Size.X / 2 + 160) * (target.X > 0 ? 1 : -1);
        Vec2 start = (side, target.Y - 300), top = ((side + target.X) / 2, target.Y + 400);
        var other = _otherHit.Create<MagicTreeOtherHit>(Node);
        other.Node.LocalPosition = start;
        Tween.Value(0, 1, 1, t => other.Node.LocalPosition = Bezier.GetPoint(start, top, target, t), Ease.InSine, other.Node).OnEnd(() =>
        {
            other.PlayBoomEffect();
            _pineTree.UpdateGiftBoxs();
        });
    }
}

/// <summary>Another player's snowball.</summary>
public sealed class MagicTreeOtherHit : Component
{
    [Child] private Node Ball = null!;
    [Child("Boom")] private ClipPlayer _boom = null!;

    protected override void Awake() => _boom.Node.SetActive(false);

    public void PlayBoomEffect()
    {
        Ball.SetActive(false);
        _boom.Node.SetActive(true);
        // Set before the clip starts; the node removes itself when the burst is over, so the
        // caller keeps no hold on it.
        _boom.OnComplete = _ => Node.Destroy();
        _boom.Play("animation");
    }
}
