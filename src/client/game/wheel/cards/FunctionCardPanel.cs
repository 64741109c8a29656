/*
 * Shows a card face for each kind and plays the one that is tapped. Opening it asks the manager
 * for fresh records and then fills the row. A tap reaches it as FunctionCardUseEvent; a copy then
 * flies down, FunctionCardStoreEvent hands the record on, and the panel closes. _isChosen tells
 * OnClose whether that hand-over took place or the choice has to be cancelled.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The player's function cards in a row, to choose one for the next spin.</summary>
public sealed class FunctionCardPanel : UIWin
{
    private const float StepWidth = 480;
    /// <summary>
    /// Local to the panel, because the flying copy is a child of its node.
    /// </summary>
    private static readonly Vec2 WheelPlace = (0, -300);

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Left")] private Button _leftBtn = null!;
    [Child("Panel/Right")] private Button _rightBtn = null!;
    [Child("Panel/List/Content")] private Node _content = null!;
    [Child("Panel/List/Item")] private Template _item = null!;

    private bool _isChosen;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
        // The left button pushes the row to the right, which brings the cards on the left into
        // view.
        _leftBtn.OnClick += () => Scroll(StepWidth);
        _rightBtn.OnClick += () => Scroll(-StepWidth);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isChosen = false;
        _content.DestroyChildren(now: true);
        // The result is ignored on purpose of showing something: without an answer the row is
        // built from the records that the manager still has.
        StartRoutine(FunctionCardMgr.Instance.GetFunctionCardInfo(_ => ShowCards()));
    }

    protected override void OnBind()
    {
        base.OnBind();
        AddListener(EventNames.FunctionCardUseEvent, OnFunctionCardUseHandle);
    }

    private void ShowCards()
    {
        // Cleared again, since answers to two quick openings would otherwise put the cards in the
        // row twice.
        _content.DestroyChildren(now: true);
        foreach (var data in FunctionCardMgr.Instance.functionCardList)
        {
            var card = _item.Create<FunctionCardItem>(_content);
            card.SetData(data, false);
            card.PlayAppearAniamtion();
        }
    }

    private void Scroll(float way) => _content.MoveXTo(_content.AnchoredPosition.X + way, 0.25f);

    /// <summary>A raid or an attack closes it, too.</summary>
    protected override void OnClose()
    {
        base.OnClose();
        // After a choice the wheel's card button brings the event view back itself, when its own
        // animation is over.
        if (_isChosen)
            return;
        EventCenter.Invoke(EventNames.FunctionCardCancelEvent);
        EventCenter.Invoke(EventNames.SetWheelEventViewVisibleEvent, true);
    }

    private void OnFunctionCardUseHandle(object? args)
    {
        if (args is FunctionCardUseParams chosen)
            StartRoutine(PlayCardItrm(chosen));
    }

    /// <summary>A copy of the chosen card flies to the wheel.</summary>
    private IEnumerator PlayCardItrm(FunctionCardUseParams chosen)
    {
        var card = _item.Create<FunctionCardItem>(Node);
        card.Node.Position = chosen.pos;
        card.SetData(chosen.data, true);
        // The original is hidden only now that the copy lies in its place, so the card does not
        // blink.
        chosen.callback?.Invoke();
        bool hasArrived = false;
        try
        {
            card.PlayUseAniamtion(WheelPlace, () => hasArrived = true);
            yield return Wait.Until(() => hasArrived);
            // Set before the event and before closing, or OnClose would cancel the card that was
            // just handed over.
            _isChosen = true;
            EventCenter.Invoke(EventNames.FunctionCardStoreEvent, chosen.data);
            yield return Yielders.GetWaitForSeconds(0.05f);
        }
        finally
        {
            card.Node.Destroy();
        }
        CloseWithoutParam();
    }
}
