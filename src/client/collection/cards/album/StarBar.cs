/*
 * Shows a star total and animates the stars of a newly gained card into it. OnEnable sets the
 * starting total; the caller then runs ShowGuardCardStarFly, which starts one FlyBatch per star
 * position on the card. The flying nodes come from a pool made in Awake, and Arrive returns them
 * to it and raises the total by one, so the number grows as the stars land.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The player's stars. Those of a new card fly into it one by one.</summary>
public sealed class StarBar : Component
{
    private const int IdleStars = 5;
    private static readonly Vec2 Landing = (18, 0);

    [Child("FlyStar")] private Template _flyStarPrefab = null!;
    [Child("Star")] private Node _starTrans = null!;
    [Child("Num")] private Text _starNumText = null!;
    [Child("Add")] private Text _addStarNumText = null!;
    private ObjectPool _starFlyItemPool = null!;
    private long _starNum;

    protected override void Awake()
    {
        // With autoRecycle off, a star stays out of the pool until RecycleGo is called, which
        // Arrive does at the end of its flight.
        _starFlyItemPool = new ObjectPool(_flyStarPrefab, IdleStars, autoRecycle: false);
        _addStarNumText.Node.SetActive(false);
    }

    protected override void OnDestroy() => _starFlyItemPool.Destroy();
    /// <summary>
    /// While a box is open its own star count wins over the user's total, so the flying stars are
    /// added to the number that belongs to that box.
    /// </summary>
    protected override void OnEnable() => SetStar(GuardCardMgr.Instance.OpenBox?.Stars ?? Global.UserData.Star.Value);

    public void SetStar(long num)
    {
        _starNum = num;
        _starNumText.Content = StringUtils.FormatNumberWithSplit(num);
    }

    public IEnumerator ShowGuardCardStarFly(GuardCardItem? cardItem)
    {
        if (cardItem?.Data is not { } card)
            yield break;
        long worth = card.IsDiamondCard ? SeasonCardMgr.Instance.DiamondCardStarWorth : 1;
        // Counts the batches still running. Each batch lowers it through its callback, and the "+"
        // text waits for zero. With no positions the wait ends at once and the text still appears.
        int flying = 0;
        foreach (var place in cardItem.GetShowingStarPositionList())
        {
            flying++;
            StartRoutine(FlyBatch(place, worth, () => flying--));
            yield return Yielders.GetWaitForSeconds(0.1f);
        }
        yield return Wait.Until(() => flying <= 0);
        _addStarNumText.Content = StringUtils.Format("+{0}", card.StarWorth);
        _addStarNumText.Node.SetActive(true);
        yield return Yielders.GetWaitForSeconds(0.5f);
        _addStarNumText.Node.SetActive(false);
    }

    private IEnumerator FlyBatch(Vec2 from, long count, Action onDone)
    {
        for (long i = 0; i < count; i++)
        {
            var star = RetiveGo();
            star.Position = from;
            // Taken before the lambda, because a for loop has one shared i, which will have moved
            // on by the time the star lands.
            bool isFirst = i == 0;
            star.MoveTo(Landing, 0.5f, Ease.InQuad).OnGone(() => Arrive(star, isFirst));
            yield return Yielders.GetWaitForSeconds(0.01f);
        }
        // The last star needs 0.5 seconds to land, so the batch reports itself done only after
        // that long.
        yield return Yielders.GetWaitForSeconds(0.5f);
        onDone();
    }

    private Node RetiveGo()
    {
        var star = _starFlyItemPool.Retrive();
        star.SetParent(_starTrans);
        (star.Scale, star.Rotation) = (1, 0);
        return star;
    }

    public void RecycleGo(Node star) => _starFlyItemPool.Recycle(star);

    private void Arrive(Node star, bool isFirst)
    {
        // The star goes back to the pool before the check, so that it is returned even when the
        // bar is no longer alive to count it.
        RecycleGo(star);
        if (!this.IsAlive())
            return;
        SetStar(_starNum + 1);
        AudioPlayer.Play(AudioNames.StarGain);
        // One pulse per batch; with a worth of 5, five stars land but the icon swells once.
        if (isFirst)
            Tween.Sequence(_starTrans.ScaleTo(1.25f, 0.08f), _starTrans.ScaleTo(1, 0.14f));
    }
}
