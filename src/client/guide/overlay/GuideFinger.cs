using System.Collections;

namespace Snoutkin.Client;

/// <summary>A hand that taps on a control, or shows a stroke until the player has made it.</summary>
public sealed class GuideFinger : Component
{
    private const string Tap = "hand2", Sideways = "hand1", Up = "hand3", Down = "hand4";

    [Child("Hand")] private ClipPlayer _fingerSpine = null!;
    [Child("Hand/Finger")] private Node _hand = null!;
    private const double LongestSwitch = 4;
    private const float LowPlace = -440, SideEdge = 250, FromTheSide = 68, LongestTap = 20, HandSize = 110;

    private GuideTarget? _target;
    private Vec2 _scale = 1;

    /// <summary>The stroke that leads to another scene, while one is shown.</summary>
    private string? _way;

    /// <summary>It shows, and what it points at is still there.</summary>
    public bool IsAsking => Node.IsActive && (_target is null or { IsThere: true, IsHeldUp: false });

    /// <summary>It points at something that is there and cannot be tapped, or at the way to another scene while a window or the menu is open.</summary>
    public bool IsHeldUp => Node.IsActive && (_way != null ? IsSomethingOpen : _target is { IsHeldUp: true });

    private static bool IsSomethingOpen => UIManager.Instance.GetTopWinID() != WinID.None || UIMainMenuPanel.Instance is { IsMenuOpen: true };

    public void ShowFinger(GuideTargetID fingerKey, float showDelay) => PointAt(fingerKey, 1);
    public void ShowFingerLeft(GuideTargetID fingerKey, float showDelay) => PointAt(fingerKey, (-1, 1));
    public void ShowFingerSyn(GuideTargetID fingerKey, float showDelay) => ShowFinger(fingerKey, showDelay);

    private void PointAt(GuideTargetID fingerKey, Vec2 scale)
    {
        UIGuide.Instance?.SetBackMaskVisible(false);
        Node.SetActive(true);
        _scale = scale;
        _way = null;
        _fingerSpine.Node.SetActive(true);
        _fingerSpine.Play(Tap, loop: true);
        _target = GuideMgr.Instance.GetTarget(fingerKey);
        FollowTarget();
    }

    protected override void LateUpdate()
    {
        FollowTarget();
        if (_way != null)
            MakeWayForWindows(_way);
    }

    /// <summary>Whoever looks at something else first does not need a hand in the middle of it.</summary>
    private void MakeWayForWindows(string clip)
    {
        bool isCovered = IsHeldUp;
        if (_fingerSpine.Node.ActiveSelf != isCovered)
            return;
        _fingerSpine.Node.SetActive(!isCovered);
        UIGuide.Instance?.ShowWay(isCovered ? null : Goal);
        if (!isCovered)
            _fingerSpine.Play(clip, loop: true);
    }

    private void FollowTarget()
    {
        if (_target is not { transform: var aim } || !aim.IsAlive())
            return;
        Node.Position = aim.LocalToWorld(aim.Rect.Center);
        Node.Rotation = ReachFor(Node.LocalPosition, aim.GetInParents<IslandBuildItem>() != null);
        // Beside an edge only one of the two hands stays on the screen.
        float x = Node.LocalPosition.X;
        Node.Scale = Node.Rotation != 0 || MathF.Abs(x) < SideEdge ? _scale : (x > 0 ? -1 : 1, 1);
    }

    /// <summary>The hand comes from the side where it would hide a price below, and at the lower edge, where there is no room for it.</summary>
    private static float ReachFor(Vec2 place, bool hasPrice) => place.Y > LowPlace && !hasPrice ? 0 : place.X > 60 ? -FromTheSide : FromTheSide;

    public IEnumerator ShowFingerDragRight(GuideTargetID fingerKey, float showDelay) =>
        ShowStroke(Sideways, 1, GuideEvent.SlideToRight, GameSceneType.Wheel);

    public IEnumerator ShowFingerDragLeft(GuideTargetID fingerKey, float showDelay) =>
        ShowStroke(Sideways, (-1, 1), GuideEvent.SlideToLeft, GameSceneType.Island);

    public IEnumerator ShowFingerDragDown(GuideTargetID fingerKey, float showDelay) =>
        ShowStroke(Down, Node.Scale, GuideEvent.SlideToDown, GameSceneType.Map);

    public IEnumerator ShowFingerDragUp(GuideTargetID fingerKey, Vec2 modifyPos, float showDelay, bool useFingerKeyPos)
    {
        UIGuide.Instance?.SetBackMaskVisible(false);
        var place = Vec2.Zero;
        if (useFingerKeyPos && GuideMgr.Instance.GetTarget(fingerKey) is { transform: var aim } && aim.IsAlive() && Node.Parent is { } parent)
            place = parent.WorldToLocal(aim.LocalToWorld(aim.Rect.Center)) + modifyPos;
        return ShowStroke(Up, Node.Scale, GuideEvent.KnockIce, null, place);
    }

    /// <summary>Only while the stroke is asked for does the main view follow it.</summary>
    private IEnumerator ShowStroke(string clip, Vec2 scale, GuideEvent done, GameSceneType? destination, Vec2 place = default)
    {
        if (destination is { } goal && IsAt(goal))
            yield break;
        _target = null;
        Node.SetActive(true);
        (Node.LocalPosition, Node.Scale, Node.Rotation) = (place, scale, 0);
        _way = destination == null ? null : clip;
        _fingerSpine.Node.SetActive(true);
        _fingerSpine.Play(clip, loop: true);
        UIGuide.Instance?.ShowWay(destination);
        NoviceGuideMgr.Instance.IsLockGesture = false;
        try
        {
            yield return GuideMgr.Instance.WaitForGuideEventTrue(done);
            Hide();
            double start = GameTime.Now;
            if (destination is { } scene)
                yield return Wait.Until(() => IsAt(scene) || GameTime.Now - start > LongestSwitch);
        }
        finally
        {
            NoviceGuideMgr.Instance.IsLockGesture = true;
        }
        // The game was busy and let the stroke pass.
        if (destination is { } missed && !IsAt(missed))
            yield return ShowStroke(clip, scale, done, destination, place);
    }

    private GameSceneType Goal => _way == Down ? GameSceneType.Map : Node.Scale.X > 0 ? GameSceneType.Wheel : GameSceneType.Island;

    /// <summary>The mask lies over the button that leads there as well.</summary>
    public void OnPointer(PointEventData pointer)
    {
        var data = pointer.PointerEventData;
        if (pointer.EventType == PointEventType.Up && Vec2.Distance(data.PressPosition, data.Position) < LongestTap && !IsTapped(data.Position, IslandMgr.Instance.WayTo(Goal)))
            UIGuide.Instance?.StressWay();
    }

    /// <summary>With a mouse, many tap on the hand instead of following it: that leads there as well.</summary>
    public bool IsTapped(Vec2 place, Node? button = null)
    {
        if (!Node.IsActive || _way == null || Vec2.Distance(Screens.ScreenToLocal(Node, place), Vec2.Zero) > HandSize && !Holds(_hand, place) && !Holds(button, place))
            return false;
        var direction = Goal switch { GameSceneType.Map => SwipeDirection.Down, GameSceneType.Wheel => SwipeDirection.Right, _ => SwipeDirection.Left };
        GameSceneController.Instance.OnFingerSwipe(new Swipe(direction, place, place, 0));
        return true;
    }

    private static bool Holds(Node? node, Vec2 place) => node.IsAlive() && node.IsActive && node.Rect.Contains(Screens.ScreenToLocal(node, place));

    private static bool IsAt(GameSceneType scene) => GameSceneController.Instance.CurrentSceneType == scene;

    public void Hide()
    {
        UIGuide.Instance?.ShowWay(null);
        _target = null;
        Node.SetActive(false);
    }
}
