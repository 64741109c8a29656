/*
 * Turns pointer events into a pull of the pouch: a press puts it at rest, a drag moves it within
 * the lower half of a circle, and a release lets it spring back and may call Shot. Awake stores
 * the rest positions from which UpdateBungee works out bands, ties and wood after a movement.
 * InitUI has to supply the view, the pine tree and the tree data before a shot, since the shot and
 * its landing use them. A pull can start only while _loadedBall is set.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The player pulls the pouch back and lets a snowball fly. This file holds the pull and the bands that follow it.</summary>
public sealed partial class Slingshot : Component
{
    private const float _circleRadius = 160, LeastPull = .25f;

    [Child("Base")] private Node _base = null!;
    [Child("Wapper")] private Node _wrapper = null!;
    [Child("Wapper/Snowball")] private ClipPlayer _snowball = null!;
    [Child("Wapper/LeftPoint")] private Node _leftPoint = null!;
    [Child("Wapper/RightPoint")] private Node _rightPoint = null!;
    [Child("BungeeLeft")] private Node _bungeeLeft = null!;
    [Child("BungeeRight")] private Node _bungeeRight = null!;
    [Child("TieLeft")] private Node _tieLeft = null!;
    [Child("TieRight")] private Node _tieRight = null!;
    [Child("WoodGrainLeft")] private Node _woodLeft = null!;
    [Child("WoodGrainRight")] private Node _woodRight = null!;
    [Child("ValidRect")] private PointerHandle _touch = null!;

    /// <summary>
    /// Heights at rest, read once in Awake. Positions are computed from these and not from the
    /// current ones, or the parts would sink further with each update.
    /// </summary>
    private readonly Dictionary<Node, float> _restY = [];
    private Vec2 _wrapperInitPosition, _shotDirection = (0, -60);
    private MagicTreeData _curMagicTreeData = new(true, null);
    private PineTree _pineTree = null!;
    private MagicTreeView _view = null!;
    private bool _draging, _hasToldShortage;

    private static UserPropertyData Snowballs => Global.UserData.SnowBall;

    /// <summary>How far the pouch is pulled, 0 to 1.</summary>
    private float Pull => (_wrapper.LocalPosition - _wrapperInitPosition).Length / _circleRadius;

    protected override void Awake()
    {
        foreach (var part in (Node[])[_bungeeLeft, _bungeeRight, _tieLeft, _tieRight, _woodLeft, _woodRight])
            _restY[part] = part.LocalPosition.Y;
        _wrapperInitPosition = _wrapper.LocalPosition;
        _touch.PointerEventCallback = OnPointerEventCallback;
        // Needs the pouch at rest, as the throw is measured in the pouch's own space.
        PrepareThrow();
        _shotBall.Node.SetActive(false);
        _boom.Node.SetActive(false);
        this.Hear(EventNames.SnowBallChanged, OnSnowBallChanged);
    }

    /// <summary>
    /// A release can be missed while the component is off, which would leave the drag running.
    /// </summary>
    protected override void OnEnable() => _draging = false;

    /// <summary>
    /// Fills an empty pouch when snowballs arrive; with a ball loaded or on its way, LoadBall
    /// returns at once.
    /// </summary>
    private void OnSnowBallChanged(object? _) => LoadBall();

    public void InitUI(MagicTreeView view, PineTree pineTree, MagicTreeData tree)
    {
        (_view, _pineTree, _curMagicTreeData) = (view, pineTree, tree);
        if (_loadedBall)
            _snowball.Play("animation2", loop: true);
        UpdateBungee();
    }

    /// <summary>The parts wear the skin.</summary>
    public IEnumerator LoadSprites()
    {
        foreach (var (name, part) in ((string, Node)[])[
            ("slingshot_base", _base), ("slingshot_wrapper", _wrapper.Find("Wapper")!), ("slingshot_bungee", _bungeeLeft), ("slingshot_bungee", _bungeeRight),
            ("slingshot_tie_left", _tieLeft), ("slingshot_tie_right", _tieRight), ("wood_grain_left", _woodLeft), ("wood_grain_right", _woodRight), ("shot_streak", _streak)])
            yield return MagicTreeAssetsMgr.Instance.LoadSprite(name, sprite =>
            {
                // The sprite may arrive after the slingshot is gone.
                if (part.IsAlive() && part.Get<Image>() is { } image)
                    image.Sprite = sprite;
            });
    }

    private void OnPointerEventCallback(PointEventData pointer)
    {
        switch (pointer.EventType)
        {
            case PointEventType.Down:
                _hasToldShortage = false;
                // An unloaded pouch may be in the middle of its loading dip. Killing that tween
                // would keep OnLoaded from running, and the ball would never become ready.
                if (!_loadedBall)
                    break;
                Tween.KillOf(_wrapper);
                (_wrapper.LocalPosition, _wrapper.Rotation) = (_wrapperInitPosition, 0);
                _draging = true;
                break;
            // Stands before the ordinary drag, so that without snowballs the pouch does not follow
            // the finger.
            case PointEventType.Drag when Snowballs.Value < 1:
                OnSnowballNotEnought();
                break;
            case PointEventType.Drag when _draging:
                Drag(Screens.ScreenToLocal(Node, pointer.PointerEventData.Position));
                break;
            case PointEventType.Up or PointEventType.Cancel when _draging:
                Release();
                break;
        }
    }

    private void Drag(Vec2 finger)
    {
        // The pouch stays at or below its rest height and within 160 of it. A finger 120 to the
        // right and 160 below gives a length of 200, which is scaled by .8 to (96, -128).
        var pull = new Vec2(finger.X - _wrapperInitPosition.X, Math.Clamp(finger.Y - _wrapperInitPosition.Y, -_circleRadius, 0));
        if (pull.Y == 0)
            pull = (Math.Clamp(pull.X, -_circleRadius, _circleRadius), 0);
        else if (pull.Length > _circleRadius)
            pull *= _circleRadius / pull.Length;
        // The extra 60 down keep the direction from being zero and the turn below 90 degrees: a
        // full pull sideways, (160, 0), becomes (160, -60), about 69 degrees.
        _shotDirection = pull - (0, 60);
        _wrapper.LocalPosition = _wrapperInitPosition + pull;
        _wrapper.Rotation = Degrees(_shotDirection);
        UpdateBungee();
    }

    /// <summary>Turns "down" into the direction.</summary>
    private static float Degrees(Vec2 direction) => MathF.Atan2(direction.X, -direction.Y) * 180 / MathF.PI;

    private void UpdateBungee()
    {
        float pull = Pull;
        _base.Scale = (1, 1 - .1f * pull);
        Stretch(_bungeeLeft, _leftPoint, pull);
        Stretch(_bungeeRight, _rightPoint, pull);
        // Half a pull scales the ties to .95 and lowers them by 10; it scales the wood to 1.1 and
        // lowers it by 12.
        foreach (var (part, growth, fall) in ((Node, float, float)[])[(_tieLeft, -.1f, 20), (_tieRight, -.1f, 20), (_woodLeft, .2f, 24), (_woodRight, .2f, 24)])
        {
            part.Scale = (1, 1 + growth * pull);
            part.LocalPosition = (part.LocalPosition.X, _restY[part] - fall * pull);
        }
    }

    private void Stretch(Node band, Node end, float pull)
    {
        band.LocalPosition = (band.LocalPosition.X, _restY[band] - 20 * pull);
        // Measured after the band has been lowered. The end point hangs on the pouch, so the
        // pouch's position and rotation must be set before this runs. A distance of 76 gives a
        // scale of 10.
        var way = Node.WorldToLocal(end.Position) - band.LocalPosition;
        band.Scale = (1, (way.Length + 4) * .125f);
        band.Rotation = Degrees(way);
    }

    private void WrapperBack(float duration)
    {
        // Stops a movement still running, or two tweens would set the same position.
        Tween.KillOf(_wrapper);
        _wrapper.LocalMoveTo(_wrapperInitPosition, duration, Ease.OutElastic).OnUpdate(UpdateBungee).OnEnd(UpdateBungee);
        Tween.Of(_wrapper, 0, duration, () => _wrapper.Rotation, turn => _wrapper.Rotation = turn, Ease.OutElastic);
    }

    private void Release()
    {
        _draging = false;
        // Pull, place and turn are read before WrapperBack sets the pouch moving.
        float pull = Pull;
        var from = Node.WorldToLocal(_snowball.Node.Position);
        float turn = _wrapper.Rotation;
        WrapperBack(.75f);
        // Below a quarter, 40 units, the pouch only springs back. The check comes second, so that
        // such a weak pull shows no tip.
        if (pull >= LeastPull && CheckShotOrNot())
            Shot(pull, from, turn);
    }

    private bool CheckShotOrNot()
    {
        // A tree without gifts is refused first, even the player's own. One with gifts may be shot
        // at if it is the player's own or CanShot is set.
        string? refusal = !_curMagicTreeData.HasGifts ? "MagicTree.CanNotShotTip.NotBox"
            : _curMagicTreeData.IsSelf || _curMagicTreeData.CanShot ? null : "MagicTree.CanNotShotTip.Protected";
        if (refusal != null)
            TopTip.Show(Language.GetText(refusal));
        return refusal == null;
    }

    /// <summary>Once for each press.</summary>
    private void OnSnowballNotEnought()
    {
        // Drag events come here again and again, and ShotComplete does too; only a new press
        // clears the flag.
        if (_hasToldShortage)
            return;
        _hasToldShortage = true;
        if (SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.SnowBallNotEnough))
            SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.SnowBallNotEnough);
        else
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.SnowBall, 1, MagicTreeView.ReportPlace);
    }
}
