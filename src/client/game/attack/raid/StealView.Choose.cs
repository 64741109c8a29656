/*
 * Lets the player pick one of the islands and raids it. CreateIslands fills the containers and
 * brings up the bubbles; a click runs StartSteal, which hides them, asks the server and plays the
 * result. A failed request brings the bubbles back until the failures reach their limit.
 * _isSelected keeps out a second click while a request is open, and _hiding lets ShowBubbles wait
 * for those still leaving.
 */
using System.Collections;

namespace Snoutkin.Client;

// The islands under their bubbles, until one of them has been raided.
public sealed partial class StealView
{
    /// <summary>After so many the raid is left for another day: the server still owes it.</summary>
    private const int MostFailures = 3;
    private const float HideSeconds = .6f;
    private static readonly Vec2 Wide = new(1.03f, .97f), High = new(.97f, 1.03f);

    private Tween? _hiding;
    private int _failures;

    public void CreateIslands(Dictionary<int, IslandAssetHelper> islandAssetHelps)
    {
        // Island, container and bubble share an index, which is also the one sent to the server.
        // An island without a prefab therefore leaves its container empty and does not move the
        // others up.
        var islands = _stealData?.TargetIslands ?? [];
        for (int i = 0; i < Math.Min(islands.Count, _containers.Count); i++)
            if (islandAssetHelps.GetValueOrDefault(islands[i].IslandId) is { IslandPrefab: not null } helper)
                IslandView.CreateIsland(helper, islands[i], _containers[i]);
        StartRoutine(ShowBubbles());
        StartRoutine(ShowUseSkillView(.5f));
    }

    public IEnumerator ShowBubbles()
    {
        // An answer that comes at once finds the bubbles still leaving.
        if (_hiding is { IsPlaying: true })
            yield return _hiding;
        for (int i = 0; i < _buttonList.Count; i++)
        {
            AudioPlayer.PlayAt(AudioNames.BubbleShow, _buttonList[i].Node, i * .1f);
            yield return Yielders.GetWaitForSeconds(.15f);
            var bubble = _buttonList[i].Node;
            bubble.SetActive(true);
            // Ends any loop left on this bubble before a new one is tied to it. Scale and rotation
            // are reset because hiding leaves them at 0 and 180.
            Tween.KillOf(bubble);
            (bubble.Scale, bubble.Rotation) = (Wide, 0);
            Tween.Sequence(bubble.ScaleTo(High, .6f), bubble.ScaleTo(Wide, .6f)).Loop().Of(bubble);
        }
    }

    private void HideBubbles()
    {
        AudioPlayer.Play(AudioNames.BubbleHide, .2f);
        var input = GameStateMgr.Instance.InputEnabled;
        // Input stays off on this channel until the bubbles have gone.
        input.SetValue(false, GameStateChannel.GameState);
        _hiding = Tween.Together(_buttonList.Select(static button => HideBubble(button.Node)))
            .OnGone(() => input.SetValue(true, GameStateChannel.GameState));
    }

    private static Tween HideBubble(Node bubble)
    {
        // The endless swelling would otherwise work against the shrinking to 0.
        Tween.KillOf(bubble);
        return Tween.Together(bubble.RotateTo(180, HideSeconds, Ease.InSine), bubble.ScaleTo(0, HideSeconds, Ease.InSine))
            .OnEnd(() => bubble.SetActive(false));
    }

    private void OnButtonClick(int index)
    {
        if (_isSelected)
            return;
        _isSelected = true;
        AudioPlayer.PlayAt(AudioNames.BubbleClick, _buttonList[index].Node);
        Debug.Log("on button click : " + index);
        GuideMgr.Instance.InvokeEvent(GuideEvent.SelectStealTarget);
        GameStateUtils.DisableInputUntil(StartSteal(index, null));
    }

    public IEnumerator StartSteal(int index, Action? callback)
    {
        HideTop();
        HideBubbles();
        // Taken before the request, so that its id goes out with it and the energy in the reply is
        // booked on the same pet.
        var pet = TakePickedPet();
        Utils.DelayCall(static () => UIMainMgr.Instance.StartRoutine(UIMainMgr.Instance.MoveBackView()), .5f);
        yield return StealMgr.Instance.RequestSteal(index, result =>
        {
            // Stored by the callback before the wait is over; PlayStealResult reads it right
            // after. Null stands for a failed request.
            _stealResultData = result;
            _isSelected = false;
            if (result?.PetCurrentEnergy is { } energy)
                pet?.SetCurEnergy(energy);
            callback?.Invoke();
        }, pet?.Id);
        yield return PlayStealResult();
    }

    private IEnumerator PlayStealResult() => _stealResultData == null ? PlayStealFail() : PlayStealSucc(_stealResultData);

    private IEnumerator PlayStealFail()
    {
        // Counted before the comparison: the first and second failure show the bubbles again, the
        // third leaves.
        if (++_failures >= MostFailures)
            PlayExitStealView(null);
        else
            yield return ShowBubbles();
    }
}
