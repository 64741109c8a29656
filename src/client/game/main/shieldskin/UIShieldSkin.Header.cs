/*
 * Moves the head, the tabs and the list of the skin window with the player's drag. PrepareHeader
 * records the places at rest and hooks up the drag callbacks. OnDrag shifts the parts within
 * limits around those places, and OnEndDrag starts the tweens back. The list is handled by its two
 * edges, which are converted to and from its size and position.
 */
namespace Snoutkin.Client;

// At the top of the list, a pull takes the head of the window along a little; it springs back.
public sealed partial class UIShieldSkin
{
    private const float MAX_DRAG_DOWN_DELTA = 60, MAX_DRAG_UP_DELTA = 45, BackSeconds = 0.2f;

    [Child("Panel/Content/Head")] private Node _topTrans = null!;
    [Child("Panel/Content/Tab")] private Node _tabTrans = null!;
    private float _initTopTransPosY, _initTabTransPosY, _initMiddleTransTop, _initMiddleTransBottom;
    private bool _onDrag;

    private Node ListNode => _scrollRect.Node;

    /// <summary>The list's upper and lower edge, measured from its anchors.</summary>
    private float ListTop
    {
        get => ListNode.AnchoredPosition.Y + ListNode.SizeDelta.Y * (1 - ListNode.Pivot.Y);
        set => SetListEdges(ListBottom, value);
    }

    private float ListBottom
    {
        get => ListNode.AnchoredPosition.Y - ListNode.SizeDelta.Y * ListNode.Pivot.Y;
        set => SetListEdges(value, ListTop);
    }

    /// <summary>
    /// The reverse of the two getters. With pivot 0.5, edges of -50 and 80 give a height of 130 and
    /// a position of 15. Setting one edge passes the other along unchanged, so the list stretches.
    /// </summary>
    private void SetListEdges(float bottom, float top)
    {
        ListNode.SizeDelta = (ListNode.SizeDelta.X, top - bottom);
        ListNode.AnchoredPosition = (ListNode.AnchoredPosition.X, bottom + (top - bottom) * ListNode.Pivot.Y);
    }

    private void PrepareHeader()
    {
        (_initTopTransPosY, _initTabTransPosY) = (_topTrans.AnchoredPosition.Y, _tabTrans.AnchoredPosition.Y);
        (_initMiddleTransTop, _initMiddleTransBottom) = (ListTop, ListBottom);
        if (_scrollRect.Get<ScrollRectEventHandler>() is not { } handler)
            return;
        handler.OnBeginDragCallback = OnBeginDrag;
        handler.OnDragCallback = OnDrag;
        handler.OnEndDragCallback = OnEndDrag;
    }

    private void OnBeginDrag(PointerData pointer)
    {
        _onDrag = true;
        // Stops a spring back that is still running, which would otherwise pull against the
        // finger; the drag goes on from where the parts are.
        Tween.KillOf(_scrollRect);
    }

    private void OnDrag(PointerData pointer)
    {
        float way = pointer.Delta.Y;
        // A downward pull counts only when the list is scrolled to its top, at 1; before that it
        // just scrolls. An upward one passes at any position.
        if (!_onDrag || way < 0 && _scrollRect.VerticalNormalizedPosition < 1)
            return;
        // Both edges move by the same way within the same limits, so the list keeps its height.
        ListTop = Limit(ListTop + way, _initMiddleTransTop, MAX_DRAG_UP_DELTA);
        ListBottom = Limit(ListBottom + way, _initMiddleTransBottom, MAX_DRAG_UP_DELTA);
        SetY(_topTrans, Limit(_topTrans.AnchoredPosition.Y + way, _initTopTransPosY, 0));
        SetY(_tabTrans, Limit(_tabTrans.AnchoredPosition.Y + way, _initTabTransPosY, 0));
    }

    /// <summary>
    /// From a rest of -100 the list can go from -160 to -55, while the head and the tabs, with 0
    /// for up, stop at -100.
    /// </summary>
    private static float Limit(float value, float rest, float up) => Math.Clamp(value, rest - MAX_DRAG_DOWN_DELTA, rest + up);
    private static void SetY(Node node, float y) => node.AnchoredPosition = (node.AnchoredPosition.X, y);

    private void OnEndDrag(PointerData pointer)
    {
        _onDrag = false;
        // Read before the tweens below begin to move ListTop.
        bool isDown = ListTop < _initMiddleTransTop;
        Tween.Of(_scrollRect, _initMiddleTransTop, BackSeconds, () => ListTop, value => ListTop = value);
        Tween.Of(_scrollRect, _initMiddleTransBottom, BackSeconds, () => ListBottom, value => ListBottom = value);
        if (!isDown)
            return;
        Tween.Of(_scrollRect, _initTopTransPosY, BackSeconds, () => _topTrans.AnchoredPosition.Y, value => SetY(_topTrans, value));
        Tween.Of(_scrollRect, _initTabTransPosY, BackSeconds, () => _tabTrans.AnchoredPosition.Y, value => SetY(_tabTrans, value));
    }
}
