namespace Snoutkin.Client;

/// <summary>A friend who can be told about a warrant.</summary>
public sealed class ChooseFriendItemData(int idx, GameFriendData friendData)
{
    public int Idx { get; } = idx;
    public GameFriendData FriendData { get; } = friendData;
    public bool IsSelected { get; set; }
}

/// <summary>Which friends can be told about a warrant, and which are chosen.</summary>
public sealed class ChooseFriendMgr : MonoSingleton<ChooseFriendMgr>
{
    private const string NoAccount = "0";

    /// <summary>Always the same list: windows keep it.</summary>
    public readonly List<ChooseFriendItemData> friendList = [];

    public List<ChooseFriendItemData> GetFriendList(long uid)
    {
        friendList.Clear();
        friendList.AddRange(GameFriendMgr.Instance.GetFriendDataList().Select(static (friend, i) => new ChooseFriendItemData(i, friend))
            .Where(item => item.FriendData.Uid != uid && item.FriendData.Uid != Global.UserData.Uid && item.FriendData.SiteUid is not ("" or NoAccount)));
        return friendList;
    }

    public void SetFriendsItemStatus(bool isSelected) => friendList.ForEach(item => item.IsSelected = isSelected);
    public bool IsSelectedAll() => friendList.TrueForAll(static item => item.IsSelected);
    public List<GameFriendData> GetSendFriendsList() => [.. friendList.Where(static item => item.IsSelected).Select(static item => item.FriendData)];
}
