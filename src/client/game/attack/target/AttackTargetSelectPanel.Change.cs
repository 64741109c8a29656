/*
 * Takes a tapped row through the server checks to a change of target. OnItemClick notes the target
 * in _tapped; a wanted one has its warrant checked first, and then the island is requested.
 * OnChangeTargetHandler drops answers that come too late, otherwise it closes the list and starts
 * both the avatar swap and the change in the attack view. A warrant that no longer holds ends in
 * OnUnwantedHandler, which tells the player and removes the row.
 */
using System.Collections;

namespace Snoutkin.Client;

// From a tapped row to another island.
public sealed partial class AttackTargetSelectPanel
{
    private const string LargeWarrant = "tjl2";
    private const int LargeAttacks = 10, SmallAttacks = 5;

    private AttackTargetData? _tapped;

    private void OnItemClick(AttackTargetData target)
    {
        if (target == _attackData.CurrentTargetData)
            return;
        _tapped = target;
        if (!target.IsWanted)
        {
            RequestTargetIsland(target);
            return;
        }
        StartRoutine(AttackMgr.Instance.RequestCheckCanWantedAvailable(unchecked((int)target.SrcUid), target.PlayerData.Uid, isValid =>
        {
            if (isValid)
                RequestTargetIsland(target);
            else
                OnUnwantedHandler(target);
        }));
    }

    private void RequestTargetIsland(AttackTargetData target) => StartRoutine(AttackMgr.Instance.RequestIslandData(target, isHere =>
    {
        if (isHere)
            OnChangeTargetHandler(target);
    }));

    private void OnChangeTargetHandler(AttackTargetData target)
    {
        // The answer may come when the shell is already on its way, or when the player has chosen somebody else.
        if (_attackView.IsShooting || _tapped != target || !IsActiveAndEnabled)
            return;
        ClosePanel();
        StartRoutine(SetNewTarget(target));
        _attackView.StartRoutine(_attackView.ChangeTarget(target));
    }

    private IEnumerator SetNewTarget(AttackTargetData target)
    {
        _avatarLoading.SetActive(true);
        _targetAvatar.Node.SetActive(false);
        yield return Yielders.GetWaitForSeconds(.5f);
        _avatarLoading.SetActive(false);
        _targetAvatar.Node.SetActive(true);
        _targetAvatar.SetAttackTargetData(target);
    }

    private void OnUnwantedHandler(AttackTargetData target)
    {
        // The large warrant stands for 10 attacks; every other value, the empty one included,
        // counts as the small one with 5.
        int attacks = target.WantedPropss == LargeWarrant ? LargeAttacks : SmallAttacks;
        UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Attack.TargetItem.Wanted.InValid", attacks)));
        // Matches by player and takes the last hit: with uids 7, 9, 7 and target 7, index 2 goes
        // and index 0 stays. No match gives -1 and removes nothing.
        int at = _attackData.RevengeList.FindLastIndex(other => other.PlayerData.Uid == target.PlayerData.Uid);
        if (at >= 0)
            _attackData.RevengeList.RemoveAt(at);
        // The count is read after the removal, so the list does not keep a row for the entry that
        // is gone.
        _vList.Rebuild(GetDataList(_lastIndex).Count);
    }
}
