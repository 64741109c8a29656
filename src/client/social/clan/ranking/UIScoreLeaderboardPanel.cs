/*
 * Ranks the members of the player's clan by contribution or by event score, as the open parameter
 * says. Opening fetches the clan with its member list; Score picks the number that counts from
 * _scoreType and _curIndex, and ShowSorted orders the list by it and rebuilds the rows. A change
 * in the drop-down sorts the loaded members again without a new request.
 */
namespace Snoutkin.Client;

public enum ClanScoreType { None = 0, Contribute = 1, LimitTime = 2 }

/// <summary>Who did most for the clan, today, this week or in the running event.</summary>
public sealed class UIScoreLeaderboardPanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/InfoBar")] private ClanInfoBarView _infoBar = null!;
    [Child("Panel/Content/InfoBar/DropDown")] private Node _dropListGo = null!;

    private List<ClanMemberInfoData> _list = [];
    private ClanScoreType _scoreType = ClanScoreType.Contribute;
    private int _curIndex;

    protected override void OnAwake()
    {
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _list.Count)
                item.gameObject.Get<ClanScoreLeaderboardItem>()!.SetData(_list[item.Index], item.Index + 1, Score(_list[item.Index]), _scoreType);
        };
        _infoBar.OnDropDownListChange += OnDropDownListChangeHandler;
        base.OnAwake();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Set before the request, because the sorting in the callback depends on it; any other
        // parameter means contributions.
        _scoreType = openParams is ClanScoreType type ? type : ClanScoreType.Contribute;
        _dropListGo.SetActive(_scoreType == ClanScoreType.Contribute);
        ClanMgr.Instance.GetClanInfo(Global.UserData.FamilyId, clan =>
        {
            if (!this.IsAlive())
                return;
            _infoBar.SetData(clan);
            _list = clan.memberList;
            ShowSorted();
        });
    }

    /// <summary>
    /// The event score wins whatever the index: (LimitTime, 0) gives limitScore, (Contribute, 0)
    /// today's score and (Contribute, 1) the week's.
    /// </summary>
    private int Score(ClanMemberInfoData member) => (_scoreType, _curIndex) switch
    {
        (ClanScoreType.LimitTime, _) => member.limitScore,
        (_, 0) => member.today,
        _ => member.week,
    };

    private void ShowSorted()
    {
        // Highest first and in place, so clan.memberList itself is reordered. Ranks are positions
        // plus one: scores of 9, 9 and 5 take places 1, 2 and 3.
        _list.Sort((a, b) => Score(b).CompareTo(Score(a)));
        _vList.Rebuild(_list.Count);
    }

    private void OnDropDownListChangeHandler(object? choice)
    {
        if (choice is not DropDownListData data || data.index == _curIndex)
            return;
        _curIndex = data.index;
        ShowSorted();
    }
}

/// <summary>A member by score.</summary>
public sealed class ClanScoreLeaderboardItem : RankRow
{
    [Child("PlayerInfo")] private PlayerInfoNode _avatar = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("Post")] private Image _postImage = null!;
    [Child("Post/Text")] private Text _postText = null!;
    [Child("Score/Icon")] private Image _scoreIcon = null!;

    [FromTemplate] private Sprite[] _postSprite = [];

    /// <summary>For contributions, and for the event.</summary>
    [FromTemplate] private Sprite[] _scoreSprite = [];

    public void SetData(ClanMemberInfoData member, int rank, int score, ClanScoreType type)
    {
        ShowPlace(rank, member.baseData.Uid == Global.UserData.Uid);
        ShowScore(score);
        _avatar.SetPlayerData(member.baseData, hideIconWhenNotVip: true, 8);
        // Kept within the sprites: with four of them, 0 becomes 1 and 7 becomes 4, so position - 1
        // is a valid index. At least one sprite is needed, as Math.Clamp throws when the maximum
        // is below the minimum.
        int position = Math.Clamp(member.baseData.FamilyPosition, 1, _postSprite.Length);
        _postText.Content = Language.GetText(StringUtils.Format("Clan.MemberView.Position{0}", position), true);
        _postImage.Sprite = _postSprite[position - 1];
        _timeText.Content = Utils.GetTimeStringBeforeNow(member.lasttime);
        _scoreIcon.Sprite = _scoreSprite[type == ClanScoreType.LimitTime ? 1 : 0];
    }
}
