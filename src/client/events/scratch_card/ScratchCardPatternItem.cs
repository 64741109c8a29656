/*
 * Keeps one row of picture places in step with its count. SetItem draws the row from the data,
 * PlayGain fills the next place, and the two Check methods act on a full row: one celebrates it,
 * the other swaps it for new data. They share _showingIconCount, which decides where a picture
 * flies and whether the row is full. The callbacks tell the caller that a step is over, also when
 * there was nothing to play.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One pattern: its places fill up card by card, and the full row pays.</summary>
public sealed class ScratchCardPatternItem : Component
{
    private const float FlySeconds = .5f;

    [Child("Rewards/Item")] private RewardPreviewItem _rewardItem = null!;
    [Child("Rewards/Extra")] private Template _extraRewardItemPrefab = null!;
    [Child("Rewards")] private Node _extraRewardParentTrans = null!;
    [Child("Icons")] private Node _icons = null!;
    [Child] private ClipPlayer _anim = null!;
    private ScratchCardRewardRow _rewards = null!;
    private Image[] _patternIconImageList = [];
    private int _showingIconCount;

    private bool IsComplete => _showingIconCount == _patternIconImageList.Length;

    protected override void Awake()
    {
        _patternIconImageList = [.. _icons.Children.Select(static icon => icon.Get<Image>()!)];
        _rewards = new ScratchCardRewardRow(_rewardItem, _extraRewardItemPrefab, _extraRewardParentTrans);
    }

    public void SetItem(ScratchCardPatternInfo? info)
    {
        Node.SetActive(info != null);
        if (info == null)
            return;
        _rewards.Show(info.Reward);
        // Three prizes fill their place.
        _extraRewardParentTrans.Scale = Math.Min(1, 3f / Math.Max(1, info.Reward.GetRewardItemList().Count));
        // A count outside the row is cut to it: with 5 places, 7 shows as 5 and -1 as 0.
        _showingIconCount = Math.Clamp(info.Count, 0, _patternIconImageList.Length);
        for (int i = 0; i < _patternIconImageList.Length; i++)
            _patternIconImageList[i].Look = i < _showingIconCount ? Look.Normal : Look.Sketch;
    }

    /// <summary>A revealed picture flies to the next free place.</summary>
    public IEnumerator PlayGain(Node flyIcon, Action onFlyDone)
    {
        yield return null;
        var target = _patternIconImageList[Math.Min(_patternIconImageList.Length - 1, _showingIconCount)].Node;
        // Counted before the flight, so a second picture that starts within the half second gets
        // the next place. With 5 places and 2 filled, this one goes to index 2 and the count
        // becomes 3; in a full row it lands on the last place.
        _showingIconCount = Math.Min(_patternIconImageList.Length, _showingIconCount + 1);
        flyIcon.WorldMoveTo(target.Position, FlySeconds);
        // Ends at the width of the place: a picture 120 wide that flies to a place 60 wide with
        // scale 1 shrinks to .5.
        flyIcon.ScaleTo(target.Scale * (target.Width / Math.Max(1, flyIcon.Width)), FlySeconds);
        yield return Yielders.GetWaitForSeconds(FlySeconds);
        target.Get<Image>()!.Look = Look.Normal;
        flyIcon.Destroy();
        onFlyDone();
    }

    public void CheckPlayCollectCompleteAnim(Action onDone)
    {
        if (!IsComplete)
        {
            onDone();
            return;
        }
        AudioPlayer.Play(AudioNames.Reward_Collect);
        _anim.PlayWithCallback("PatternItem_CollectComplete", onDone);
    }

    /// <summary>A full row makes room for an empty one.</summary>
    public IEnumerator CheckPlayChangeAnim(ScratchCardPatternInfo? info, Action onDone)
    {
        if (!IsComplete)
        {
            SetItem(info);
            onDone();
            yield break;
        }
        yield return Play("PatternItem_MoveOut");
        SetItem(info);
        yield return Play("PatternItem_MoveIn");
        onDone();
    }

    private IEnumerator Play(string clip)
    {
        _anim.Play(clip);
        return CustomExtensions.WaitForAnimation(_anim, clip, null);
    }
}
