/*
 * Slides the row of islands by one place after a swipe. OnPointer compares where the pointer went
 * down and up, and Move plays the change: it retires the middle node, moves up to four nodes
 * together, then brings the list and the current id up to date. Neighbours are found by their
 * index, so _actionIslandNodeList must stay in order from left to right. A step of 1 means the
 * next island, -1 the previous one.
 */
using System.Collections;

namespace Snoutkin.Client;

// From one island to its neighbour.
public sealed partial class MinerIslandView
{
    private const int Left = 0, Middle = 1, Right = 2;
    private const float MoveSeconds = .3f, ShortestSwipe = 32, Beyond = 100;

    private static readonly float[] s_islandScaleList = [.5f, 1, .35f];
    private Vec2[] _islandPositionList = [];
    private Action? _onStartMove;
    private Action<int>? _onCurIslandChanged;
    private Vec2 _touchPosition;

    public void SetOnMoveCallback(Action onStartMove, Action<int> onCurIslandChanged) =>
        (_onStartMove, _onCurIslandChanged) = (onStartMove, onCurIslandChanged);

    private void OnPointer(PointEventData data)
    {
        if (data.EventType == PointEventType.Down)
            _touchPosition = data.PointerEventData.Position;
        if (data.EventType is not (PointEventType.Up or PointEventType.Cancel))
            return;
        // Down at 300 and up at 260 gives -40: longer than 32 and to the left, so the next island
        // comes. A way of exactly 32 does nothing.
        float way = data.PointerEventData.Position.X - _touchPosition.X;
        if (MathF.Abs(way) <= ShortestSwipe || _curIslandNode == null)
            return;
        Debug.Log(way > 0 ? "on swipe right" : "on swipe left");
        GameStateUtils.DisableInputUntil(way > 0 ? MoveToRight() : MoveToLeft());
    }

    /// <summary>To the next island.</summary>
    public IEnumerator MoveToLeft() => Move(1);

    /// <summary>To the previous island.</summary>
    public IEnumerator MoveToRight() => Move(-1);

    private IEnumerator Move(int step)
    {
        // From island 1 a step of -1 gives 0, and the move ends before any sound or callback.
        int next = _currentIslandId + step;
        if (next < 1 || next > LastIsland)
            yield break;
        AudioPlayer.Play("Assets/Audio/Miner/MinerIslandSwitch");
        _onStartMove?.Invoke();
        // An answer that comes during the move finds nobody in the middle.
        var moved = _curIslandNode!;
        _curIslandNode = null;
        moved.OnStartLeaveCenter();

        int middle = _actionIslandNodeList.IndexOf(moved);
        // The node on the side that the row moves towards. At island 1 with step 1 the index is
        // -1, which gives null: nobody has to leave.
        var leaving = _actionIslandNodeList.ElementAtOrDefault(middle - step);
        var arriving = _actionIslandNodeList[middle + step];
        // Moving from 3 to 4 fetches island 5 if LastIsland is at least 5; otherwise that side
        // stays empty. The node is taken from the queue before the leaving one is back in it.
        var coming = next + step >= 1 && next + step <= LastIsland ? GetIslandNode(next + step) : null;
        yield return Tween.Together(Moves(step, leaving, moved, arriving, coming));

        if (leaving != null)
        {
            // Taken out of the list before it is queued, or the same node could be on the screen
            // and in the queue at once.
            _actionIslandNodeList.Remove(leaving);
            PutAway(leaving);
        }
        if (coming != null)
            _actionIslandNodeList.Insert(step > 0 ? _actionIslandNodeList.Count : 0, coming);
        (_curIslandNode, _currentIslandId) = (arriving, next);
        // The new node and id are stored first, so a listener that asks for CurrentIslandId gets
        // the island it is told about.
        arriving.OnMoveToCenter();
        _onCurIslandChanged?.Invoke(next);
    }

    private IEnumerable<Tween> Moves(int step, MinerIslandNode? leaving, MinerIslandNode middle, MinerIslandNode arriving, MinerIslandNode? coming)
    {
        // With step 1 the row moves left: the old middle goes to the left slot, and the new node
        // enters from the right.
        var (behind, ahead) = step > 0 ? (Left, Right) : (Right, Left);
        yield return ToSlot(middle, behind);
        yield return ToSlot(arriving, Middle);
        if (leaving != null)
            yield return leaving.Node.LocalMoveTo(Outside(behind), MoveSeconds, Ease.OutSine);
        if (coming == null)
            yield break;
        (coming.Node.LocalPosition, coming.Node.Scale) = (Outside(ahead), s_islandScaleList[ahead]);
        yield return coming.Node.LocalMoveTo(_islandPositionList[ahead], MoveSeconds, Ease.OutSine);
    }

    private Tween ToSlot(MinerIslandNode node, int slot) => Tween.Together(
        node.Node.LocalMoveTo(_islandPositionList[slot], MoveSeconds),
        node.Node.ScaleTo(s_islandScaleList[slot], MoveSeconds));

    private Vec2 Outside(int slot)
    {
        // Half the canvas plus 100: on a canvas 720 wide a node waits at 460 or -460, at the
        // height of its slot.
        float x = Global.CanvasSize.X / 2 + Beyond;
        return new Vec2(slot == Left ? -x : x, _islandPositionList[slot].Y);
    }
}
