/*
 * Shows the ranking in two tabs and fills the list that GameRankPanel draws. GetData shows the
 * list the manager already holds, while a change of tab asks the manager for a new one. Both end
 * in Show, which compares the answer's tab with _tabIndex before passing the rows on.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Who has dug deepest, everywhere and among friends.</summary>
public sealed class CoinMinerRankPanel : GameRankPanel
{
    private const int FriendTab = 1, MinerRow = 0, InviteRow = 1;

    [Child("Panel/Content/Tabs")] private TabGroup _rankTabGroup = null!;
    private int _tabIndex;

    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;
    protected override ActivityData? _actData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner);

    /// <summary>
    /// An index outside the list gives no item, and so the ordinary miner row.
    /// </summary>
    protected override int GetItemPrefabHandle(int index) => _list.ElementAtOrDefault(index)?.Rank == CoinMinerRankItemData.Invite ? InviteRow : MinerRow;

    protected override void OnAwake()
    {
        base.OnAwake();
        _rankTabGroup.onChanged = OnTabGroupChangeHandler;
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        _tabIndex = 0;
    }

    protected override IEnumerator GetData()
    {
        _rankTabGroup.SelectedIndex = _tabIndex;
        Show(_tabIndex, Miner.rankList);
        yield break;
    }

    private void OnTabGroupChangeHandler(int index)
    {
        // Changes made while the window is hidden, or that select no tab, must not start a
        // request.
        if (!Node.IsActive || index < 0)
            return;
        _tabIndex = index;
        // Friends are shown without the player's own row, and Show passes null for it to match.
        _selfRankItem.Node.SetActive(index != FriendTab);
        // An empty list is replaced by the single invitation, whose Rank makes GetItemPrefabHandle
        // choose the invite row.
        if (index == FriendTab)
            StartRoutine(Miner.GetFriendsRankInfo(list => Show(index, list.Count > 0 ? list : [Miner.GetInviteItem()])));
        else
            StartRoutine(Miner.GetRankInfo(list => Show(index, list)));
    }

    private void Show(int tab, List<CoinMinerRankItemData> list)
    {
        // The player may have turned to the other list meanwhile.
        if (tab == _tabIndex)
            OnGetRankHandle([.. list], tab == FriendTab ? null : Miner.SelfRankData);
    }
}

public sealed class CoinMinerRankItem : GameRankItem;

/// <summary>Stands in the list of a miner without friends.</summary>
public sealed class CoinMinerRankInviteItem : Component
{
    [Child] private Button _btn = null!;

    /// <summary>
    /// Guests are shown the login guide, and only players with an account go on to the invitations.
    /// </summary>
    protected override void Awake() => _btn.OnClick += static () => CoroutineProxy.Start(Global.IsGuest
        ? UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, false, "9", "2", "1"), null)
        : JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.FreeEnergy, null));
}
