/*
 * Takes one pooled item per reward and flies it from the start point to the place that
 * UIGuardCardItemPos gives for its index. DisplayReward only spaces the starts; each flight runs
 * on CoroutineProxy with its scaling beside it, so flights overlap. Destroy gives up the pool and
 * the references, which ends the loop.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lets things fly one after the other from one point to their places.</summary>
public class RewardFlyToPosHandler(Node itemBeginPosTrans, Node rewardParentTrans, UIGuardCardItemPos pos, ObjectPool rewardItemPool)
{
    private const float ItemInterval = 0.5f, FlySeconds = 0.6f, GrowSeconds = 0.2f, SettleSeconds = 0.02f, Overshoot = 0.3f;

    protected Node? _itemBeginPosTrans = itemBeginPosTrans, _rewardParentTrans = rewardParentTrans;
    protected UIGuardCardItemPos? _pos = pos;
    protected ObjectPool? _rewardItemPool = rewardItemPool;

    public IEnumerator DisplayReward(List<RewardData> rewardList, Action<Node>? onEachItemFlyDone = null)
    {
        // The pool is tested in each round because Destroy can clear the fields during the wait.
        for (int i = 0; i < rewardList.Count && _rewardItemPool != null; i++)
        {
            var item = _rewardItemPool.Retrive();
            item.SetParent(_rewardParentTrans);
            item.Position = _itemBeginPosTrans!.Position;
            if (_pos!.GetTarTrans(rewardList.Count, i) is { } place)
                CoroutineProxy.Start(PlayRewardItemFly(item, place, onEachItemFlyDone));
            // Waits for the interval, not the flight, so this routine ends about 0.1 seconds
            // before the last item lands; onEachItemFlyDone tells of the landings.
            yield return Yielders.GetWaitForSeconds(ItemInterval);
        }
    }

    public IEnumerator PlayRewardItemFly(Node itemTrans, Node posTrans, Action<Node>? onEachItemFlyDone)
    {
        itemTrans.Scale = 0;
        CoroutineProxy.Start(PlayRewardItemScale(itemTrans, posTrans));
        yield return itemTrans.LocalMoveTo(posTrans.LocalPosition, FlySeconds);
        onEachItemFlyDone?.Invoke(itemTrans);
    }

    /// <summary>
    /// For a place of scale 1 the item grows to 1.3, then drops back to 1.
    /// </summary>
    public IEnumerator PlayRewardItemScale(Node itemTrans, Node posTrans)
    {
        yield return itemTrans.ScaleTo(posTrans.Scale + Overshoot, GrowSeconds);
        yield return itemTrans.ScaleTo(posTrans.Scale, SettleSeconds);
    }

    public virtual void Destroy()
    {
        _rewardItemPool?.Destroy();
        (_itemBeginPosTrans, _rewardParentTrans, _pos, _rewardItemPool) = (null, null, null, null);
    }
}
