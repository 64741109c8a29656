/*
 * Moves the cards of a box between the box, the cells of the list and the album. DisplayGuardCard
 * plays one row: a new card goes through the gain window, any other flies out of the box as a
 * pooled copy. PlayCardStore later sends copies of the filled cells to the album. A cell takes its
 * card when the moving picture has arrived and gives it up when the copy leaves, so the two do not
 * show side by side.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows the cards of a box row by row, new ones in a window of their own first, and sends them all to the album at the end.</summary>
public sealed class RewardFlyToPosHandler_GuardCard(Node itemBeginPosTrans, Node rewardParentTrans, UIGuardCardItemPos pos, ObjectPool rewardItemPool)
    : RewardFlyToPosHandler(itemBeginPosTrans, rewardParentTrans, pos, rewardItemPool)
{
    private const string LogTag = "[RewardFlyToPosHandler_GuardCard]";
    private const float CardFlyTime = 0.3f, StoreCardAniTime = 0.35f, WaveInterval = 0.05f;
    /// <summary>
    /// Has to equal LineCount of the window that splits the rows, or the numbers given to
    /// onCardAppear go wrong.
    /// </summary>
    private const int CardsInRow = 4;

    /// <summary>Where cards leave to while the album has no door on the screen.</summary>
    private static readonly Vec2 AlbumCorner = (-270, 300);

    /// <summary>By the number of cards: the wave in which each leaves.</summary>
    private static readonly Dictionary<int, int[]> _cardStoreDic = new()
    {
        [2] = [1, 2], [3] = [2, 2, 1], [4] = [2, 3, 1, 2], [6] = [3, 2, 3, 2, 1, 2],
        [8] = [3, 2, 3, 4, 2, 1, 2, 3], [12] = [4, 3, 4, 5, 3, 2, 3, 4, 2, 1, 2, 3],
    };

    /// <summary>
    /// Read between cards of the row being played; it only drops the pause there.
    /// </summary>
    private bool _skipDisplay;

    /// <summary>The player is in a hurry.</summary>
    public void SkipCardDisplay()
    {
        Debug.Log(LogTag + " set SkipCardDisplay true");
        _skipDisplay = true;
    }

    /// <param name="onSkip">The player tapped while a card was shown large.</param>
    public IEnumerator DisplayGuardCard(List<RewardItemData> guardCardList, int segIdx, ScrollViewListItem row, Action<int>? onCardAppear, Action? onSkip)
    {
        // Each row starts unhurried, whatever happened in the one before.
        _skipDisplay = false;
        for (int i = 0; i < guardCardList.Count; i++)
        {
            // Counts through all rows, from 1: the third card of the second row is 2 + 1 * 4 + 1 =
            // 7. It is told before the card moves.
            onCardAppear?.Invoke(i + segIdx * CardsInRow + 1);
            if (guardCardList[i].IsNew)
                yield return PlayNewCard(guardCardList[i], row.cardItemList[i], onSkip);
            else
                yield return PlayCardItemFly(guardCardList[i], row.cardItemList[i]);
            if (!_skipDisplay)
                yield return Yielders.GetWaitForSeconds(0.1f);
        }
    }

    private static IEnumerator PlayNewCard(RewardItemData reward, ScrollViewCardItem cell, Action? onSkip)
    {
        var param = new GainGuardCardShowParam(reward, true, (card, _) => PlayStoreCardAni(card, reward, cell)) { OnSkip = onSkip };
        yield return UIGuardCardGainCard.Show(param, null);
        // PlayStoreCardAni closes the window when the card has landed, which ends this wait.
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.UIGuardCardGainCard));
        // The window may have been closed from outside before its card had a place.
        if (cell.IsAlive() && !cell.HasCard)
            cell.SetItem(reward);
    }

    /// <summary>The large card shrinks into its place.</summary>
    private static void PlayStoreCardAni(Node card, RewardItemData reward, ScrollViewCardItem cell)
    {
        // The scale is relative to the parent: a cell scale of 0.5 under a parent of 2 needs 0.25.
        // The lower bound avoids a division by zero.
        float scale = cell.CardScale / Math.Max(0.01f, card.Parent?.WorldScale.X ?? 1);
        card.ScaleTo(scale, 0.3f);
        card.WorldMoveTo(cell.Node.Position, StoreCardAniTime, Ease.InQuad).OnGone(() =>
        {
            // A fight can have closed the box.
            if (cell.IsAlive() && cell.Node.IsActive)
                cell.SetItem(reward);
            // Closed even if the cell is gone, since PlayNewCard waits for it.
            UIManager.Instance.CloseWin(WinID.UIGuardCardGainCard);
        });
    }

    private IEnumerator PlayCardItemFly(RewardItemData reward, ScrollViewCardItem cell)
    {
        // Without a copy to fly, the card simply appears in its cell.
        if (InitFlyCard(reward, _itemBeginPosTrans!.Position) is { } item)
        {
            float scale = cell.CardScale / Math.Max(0.01f, item.Parent!.WorldScale.X);
            (item.Scale, item.Rotation) = (0.3f, -45);
            item.RotateTo(0, 0.55f, Ease.OutExpo);
            // Grows 5 percent too large on the way and settles after landing. Only the move is
            // awaited, so turning, growing and light run beside it.
            item.ScaleTo(scale * 1.05f, CardFlyTime);
            item.Get<UIGuardCardRewardItem>()!.LightImg.FadeTo(0.85f, 0.23f);
            yield return item.WorldMoveTo(cell.Node.Position, CardFlyTime, Ease.OutCubic);
            item.Get<UIGuardCardRewardItem>()!.LightImg.FadeTo(0, 0.12f);
            yield return item.ScaleTo(scale, 0.16f);
            item.SetActive(false);
        }
        // The list may have been destroyed during the flight.
        if (cell.IsAlive())
            cell.SetItem(reward);
    }

    /// <summary>
    /// Gives null when there is no pool or the parent is gone; both callers go on without a flight.
    /// </summary>
    private Node? InitFlyCard(RewardItemData reward, Vec2 position)
    {
        if (_rewardItemPool is not { } pool || !_rewardParentTrans.IsAlive())
        {
            Debug.LogWarning(LogTag + " InitFlyCard _rewardItemPool is null");
            return null;
        }
        // A copy from the pool may still be faded out or tilted from its last flight, so place,
        // rotation and alpha are set anew.
        var item = pool.Retrive();
        item.SetParent(_rewardParentTrans);
        (item.Position, item.Rotation, item.GetOrAdd<Group>().Alpha) = (position, 0, 1);
        item.Get<UIGuardCardRewardItem>()!.SetItem(reward);
        return item;
    }

    /// <summary>All cards in sight leave their places for the album, in waves.</summary>
    public IEnumerator PlayCardStore(List<ScrollViewCardItem> cells)
    {
        var cards = cells.FindAll(static cell => cell.HasCard);
        // With three cards the waves are 2, 2, 1: the last card leaves first, the others 0.05
        // seconds later. A count without an entry, such as 5, sends all in wave 1.
        var waves = _cardStoreDic.GetValueOrDefault(cards.Count) ?? [.. cards.Select(static _ => 1)];
        if (cards.Count > 0)
            AudioPlayer.Play(AudioNames.GuardCardGainStore);
        // With no cards the maximum is 0 instead of an exception, and no wave runs.
        for (int wave = 1; wave <= waves.DefaultIfEmpty().Max(); wave++)
        {
            for (int i = 0; i < cards.Count; i++)
                if (waves[i] == wave)
                    StoreCardAni(cards[i]);
            yield return Yielders.GetWaitForSeconds(WaveInterval);
        }
        // The last wave needs its full flight time before the copies go back to the pool.
        yield return Yielders.GetWaitForSeconds(StoreCardAniTime);
        _rewardItemPool?.Recycle();
    }

    private void StoreCardAni(ScrollViewCardItem cell)
    {
        float scale = cell.CardScale;
        // Reward and scale are taken before the cell is cleared. The cell is emptied even when no
        // copy could be made.
        var item = InitFlyCard(cell.Reward!, cell.Node.Position);
        cell.Clear();
        if (item == null)
            return;
        item.Scale = scale / Math.Max(0.01f, item.Parent!.WorldScale.X);
        item.ScaleTo(0.2f, StoreCardAniTime, Ease.InCubic);
        item.Get<Group>()!.FadeTo(0, 0.3f, Ease.InCubic).After(0.05f);
        // The album door is a place in the world, the corner one relative to the parent, hence the
        // two kinds of move.
        if (GuideMgr.Instance.GetTarget(GuideTargetID.MainEntranceGuardCard) is { transform: var album } && album.IsAlive())
            item.WorldMoveTo(album.Position, StoreCardAniTime, Ease.InCubic);
        else
            item.LocalMoveTo(AlbumCorner, StoreCardAniTime, Ease.InCubic);
    }
}
