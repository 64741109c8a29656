/*
 * Presents one recommended player with a reason and the choice to add or ignore. OnOpen expects a
 * RecommendFriendData, fills the window, and starts both the slide and the timer that closes it
 * after StaySeconds. Either button raises its count in FriendsNoticeMgr, hands on the answer and
 * closes the window at once; closing by time counts as neither.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Slides in with somebody who could be a friend, and leaves again by itself.</summary>
public sealed class FriendsNoticePanel : UIWin
{
    private const float StaySeconds = 10, FlySeconds = .35f, RestHeight = 320, TipSeconds = 2;
    private const string Texts = "FriendNotice.";

    [Child("Container")] private Node _container = null!;
    [Child("Container/Add")] private Button _addBtn = null!;
    [Child("Container/Ignore")] private Button _ignoreBtn = null!;
    [Child("Container/Name")] private Text _nameText = null!;
    [Child("Container/Desc")] private Text _descText = null!;
    [Child("Container/Sex")] private Image _sexIcon = null!;
    [Child("Container/PlayerInfo")] private PlayerInfoNode _playerInfo = null!;

    private RecommendFriendData? _rcdFriendData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _addBtn.OnClick += Add;
        _ignoreBtn.OnClick += Ignore;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _rcdFriendData = openParams as RecommendFriendData;
        // Without a proposal the window closes before anything is filled; Add and Ignore rely on
        // this when they use _rcdFriendData unchecked.
        if (_rcdFriendData is not { BaseData: var player })
        {
            CloseWithoutParam();
            return;
        }
        // Starts at half the canvas height and moves to RestHeight: on a canvas of 1280, from 640
        // to 320.
        _container.LocalPosition = (0, Stage.CanvasHeight / 2f);
        _container.MoveYTo(RestHeight, FlySeconds, Ease.InOutBack);
        ShowSex(_sexIcon, player);
        _playerInfo.SetPlayerData(player, hideIconWhenNotVip: true, nameMaxLen: 8);
        _nameText.Content = Utils.ShortenNick(player.Name, 6);
        _descText.Content = Language.GetText(Texts + GetDescString(_rcdFriendData));
        StartRoutine(CloseLater());
    }

    internal static void ShowSex(Image icon, PlayerBaseData player)
    {
        icon.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, player.Sex == SexClassify.Sex.female ? "flag_w" : "flag_m");
        icon.SetNativeSize();
    }

    /// <summary>
    /// The first reason that fits wins. Registered on day 100 and day 95 with a createTimeDiff of
    /// 7, the difference of 5 gives Stranger.RegTime. Without a table both comparisons are false
    /// and the last line decides.
    /// </summary>
    internal static string GetDescString(RecommendFriendData friend)
    {
        var (me, table) = (Global.UserData, FriendsNoticeMgr.Instance.RecommendConfig);
        if (friend.Ffriend == 1)
            return "Friends.Friend";
        if (Math.Abs(me.RegisterDay - friend.RegDays) <= table?.createTimeDiff)
            return "Stranger.RegTime";
        if (Math.Abs(me.IslandData.IslandId - friend.CurOrbelle) <= table?.orbelleDiff)
            return "Stranger.Island";
        return friend.BaseData.Sex == me.Sex ? "Stranger.Girl" : "Stranger.Boy";
    }

    private IEnumerator CloseLater()
    {
        yield return Yielders.GetWaitForSeconds(StaySeconds);
        CloseWithoutParam();
    }

    private void Add()
    {
        // Counted at the click, whatever the server answers; CanRecommend reads it.
        FriendsNoticeMgr.Instance.RecommendCount++;
        // Run by CoroutineProxy, not by the window, which closes right below while the request may
        // still be going.
        CoroutineProxy.Start(AddFriendMgr.Instance.SendAddFriendRequest(_rcdFriendData!.BaseData.Uid, static isSent =>
        {
            if (isSent)
                TopTip.Show(Language.GetText(Texts + "SendApply.Succ", true), TipSeconds);
        }, false));
        CloseWithoutParam();
    }

    private void Ignore()
    {
        FriendsNoticeMgr.Instance.RefuseCount++;
        FriendsNoticeMgr.Instance.RefuseRecommedFriend(_rcdFriendData!.BaseData.Uid, null);
        CloseWithoutParam();
    }
}
