/*
 * Shows the result of a raid on the islands. PlayStealSucc labels the islands not chosen, waits
 * two seconds and then lets ShowSelectedIsland push them aside while ShowWinner enlarges the
 * chosen one. ShowWinner's sequence adds the player's details, the king's effect and, after a
 * pause, the pay-off and the result panel. The effect containers change parent on the way, so the
 * two halves must run in this order.
 */
using System.Collections;

namespace Snoutkin.Client;

// What lay under the islands: first the others, then the chosen one.
public sealed partial class StealView
{
    private const float SelectedScale = .9f, BadgeScale = .6f;
    private static readonly Vec2 BadgePlace = new(0, 130), MoneyPlace = new(0, 84);

    [Child("TargetInfo")] private Template _targetInfoPrefab = null!;
    [Child("TargetMoney")] private Template _targetMoneyPrefab = null!;
    [Child("CashkingEffect")] private Template _caskingEffectPrefab = null!;

    private IEnumerator PlayStealSucc(StealResultData result)
    {
        UIMainMgr.Instance.SetOverPopup(true);
        ShowNotSelectedIslands(result);
        yield return Yielders.GetWaitForSeconds(2);
        ShowSelectedIsland(result);
    }

    private void ShowNotSelectedIslands(StealResultData result)
    {
        for (int i = 0; i < _islandNodeList.Count; i++)
        {
            if (i == result.StealIndex)
                continue;
            var player = result.TargetOf(i);
            // Over all islands, or the airship of a near one hangs before the far one's sum.
            _effectContainers[i].SetParent(_islandsCanvasGroup.Node, keepWorld: true);
            CreateTargetInfoPanel(_effectContainers[i], player).PlayAppearAnimat();
            // The label takes the share and the multiple separately. Share divides in whole
            // numbers, so 1000 at a multiple of 3 shows 333, and a multiple of 0 gives 0 instead
            // of an exception.
            CreateStealTargetMoney(_effectContainers[i], Share(player.MoneyValue, result.Multiple), result.Multiple).PlayAppearAnimt(false);
        }
    }

    /// <summary>What one part of the multiple is worth.</summary>
    internal static long Share(long money, int multiple) => multiple == 0 ? 0 : money / multiple;

    private void ShowSelectedIsland(StealResultData result)
    {
        for (int i = 0; i < _islandNodeList.Count; i++)
        {
            var slot = _islandNodeList[i];
            // Undoes the move to the common group, so that each badge and sum travels with its own
            // island. World positions are kept, so nothing jumps.
            _effectContainers[i].SetParent(slot, keepWorld: true);
            if (i == result.StealIndex)
                ShowWinner(slot, i, result);
            else
                slot.LocalMoveTo(slot.LocalPosition + ((i < result.StealIndex ? -1 : 1) * Global.CanvasSize.X, 0), .4f);
        }
    }

    private void ShowWinner(Node slot, int index, StealResultData result)
    {
        bool hasPetSkill = result.PetSkillMultiple > 1;
        slot.LocalMoveTo(0, .4f);
        // Divides out the container's own scale, so islands of different size end up alike. A
        // container at .6 gives a slot scale of 1.5; BringNear then takes the container to .912,
        // and together they show 1.368.
        float size = SelectedScale / _containers[index].Scale.X;
        BringNear(index);
        // Details come at .4 seconds and luck at .8. The last wait is longer with a pet's multiple
        // because the cat needs time: its callback comes 1.5 + 2.5 seconds after the details, at
        // 4.4, and the pay-off at 5.8.
        Tween.Sequence(
            slot.ScaleTo(size, .4f),
            Tween.Call(() => ShowSlotDetails(slot, index, result)),
            Tween.Wait(.4f),
            Tween.Call(() => ShowLuck(slot, result)),
            Tween.Wait(hasPetSkill ? 5 : 2.5f)).OnEnd(() =>
            {
                PlayPayOff(result);
                StartRoutine(ShowResult(new StealAttackResultData(result), PlayExitStealView));
            });
    }

    private void ShowLuck(Node slot, StealResultData result)
    {
        AudioPlayer.Play(result.IsFindCashKing ? AudioNames.StealGotKing : AudioNames.StealMissKing);
        // Both outcomes have a sound, but the effect and the jubilee are for the king alone.
        if (!result.IsFindCashKing)
            return;
        ShowFindCashkingEffect(slot);
        Jubilee.Show(hasFanfare: false);
    }

    private void ShowSlotDetails(Node slot, int index, StealResultData result)
    {
        Debug.Log("show selected player info ......");
        var player = result.TargetOf(index);
        var badge = CreateTargetInfoPanel(_effectContainers[index], player);
        badge.Node.Scale *= WinnersBadge;
        badge.Node.LocalPosition = WinnersBadgePlace;
        badge.PlayAppearAnimat();
        Utils.DelayCall(() =>
        {
            // A second passes before the face is shown, and the badge may have been destroyed by
            // then.
            if (badge.IsAlive())
                EmojiNode.ShowStealEmoji(badge.Avatar.Node.Position, result.IsFindCashKing);
        }, 1);
        // The part of the multiple that the pet adds: a PetSkillMultiple of 3 gives 2, and 1 or
        // less gives 0.
        int petMulti = result.PetSkillMultiple > 1 ? result.PetSkillMultiple - 1 : 0;
        // The money is split over both multiples, but the label starts with the raid's own. With
        // 600, a multiple of 2 and one more from the pet, it shows 200 with 2, and the cat's
        // callback later passes 3.
        var label = CreateStealTargetMoney(_effectContainers[index], Share(player.MoneyValue, result.Multiple + petMulti), result.Multiple);
        label.Node.Scale *= WinnersSum;
        label.ShowHeap();
        label.PlayAppearAnimt(true);
        // Kept for PlayPayOff, which throws the coins from this label.
        _sum = label;
        if (result.PetSubMoney > 0)
            Later(1.8f, () => PlayPetDefenseStealIfNeed(slot, () => label.PlaySubMoneyAnim(result.PetSubMoney)));
        if (petMulti > 0)
            Later(1.5f, () => PlayCatSkillAnimatIfNeed(_effectContainers[index],
                () => label.PlayAddMoneyAnim(player.MoneyValue * petMulti, null, petMulti + result.Multiple)));
    }

    /// <summary>
    /// Delayed steps go through here so that they are dropped if the view has been destroyed in the
    /// meantime.
    /// </summary>
    private void Later(float delay, Action action) => Utils.DelayCall(() =>
    {
        if (this.IsAlive())
            action();
    }, delay);

    private void ShowFindCashkingEffect(Node slot)
    {
        var effect = _caskingEffectPrefab.Create<StealFoundCashkingEffect>(slot);
        effect.Node.SetAsLastSibling();
        // Cancels the slot's enlargement: at a slot scale of 1.5 the effect gets .667 and appears
        // at its normal size.
        effect.Node.Scale = 1 / slot.Scale.X;
        effect.PlayAnimat();
    }

    private StealTargetInfoPanel CreateTargetInfoPanel(Node parent, StealTargetPlayerData playerData)
    {
        var badge = _targetInfoPrefab.Create<StealTargetInfoPanel>(parent);
        (badge.Node.Scale, badge.Node.LocalPosition) = (BadgeScale, BadgePlace);
        badge.SetPlayerData(playerData);
        return badge;
    }

    private StealTargetMoney CreateStealTargetMoney(Node parent, long moneyValue, int multiple)
    {
        var label = _targetMoneyPrefab.Create<StealTargetMoney>(parent);
        (label.Node.Scale, label.Node.LocalPosition) = (BadgeScale, MoneyPlace);
        label.SetMoneyAndMultiple(moneyValue, multiple);
        return label;
    }
}
