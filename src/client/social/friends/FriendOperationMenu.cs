/*
 * Shows a small menu beside a tapped portrait and starts what is chosen in it. Callers pack the
 * player, the place, the source and the message into a FriendOperationMenuParam and pass it to
 * Show, which decides what buttons fit. Awake ties each button once; the handlers read the param
 * of the latest Show at the click, so nothing has to be tied again.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Where the menu was opened.</summary>
public enum OprMenuFromType { None = 0, World = 1, Private = 2, Clan = 3, Friend = 4 }

public sealed class FriendOperationMenuParam(PlayerBaseData baseData, Vec2 position, OprMenuFromType source, string content)
{
    private static readonly OprMenuFromType[] accuseArr = [OprMenuFromType.World, OprMenuFromType.Private, OprMenuFromType.Clan];

    public PlayerBaseData baseData = baseData;
    public Vec2 position = position;
    public OprMenuFromType source = source;

    /// <summary>The message beside the portrait that was tapped.</summary>
    public string content = content;

    public bool isAccuse => accuseArr.Contains(source);
    public bool isPrivateChat => source == OprMenuFromType.Private;
    /// <summary>
    /// The cast needs World, Private and Clan to have the same numbers in TipOffFromType; Friend
    /// has 4 and is passed as Init instead.
    /// </summary>
    public TipOffFromType fromType => source == OprMenuFromType.Friend ? TipOffFromType.Init : (TipOffFromType)source;
}

/// <summary>What can be done with a player whose portrait was tapped.</summary>
public sealed class FriendOperationMenu : Component
{
    [Child("Mask")] private Button _maskBtn = null!;
    [Child("Menu")] private Node _menuTrans = null!;
    [Child("Menu/View")] private Button _viewInfoBtn = null!;
    [Child("Menu/Chat")] private Button _chatFriendBtn = null!;
    [Child("Menu/Chat/RedMark")] private Node _chatRedDot = null!;
    [Child("Menu/Add")] private Button _addFriendBtn = null!;
    [Child("Menu/Accuse")] private Button _accuseBtn = null!;

    private FriendOperationMenuParam? _menuParam;

    protected override void Awake()
    {
        _maskBtn.OnClick += HideMenu;
        Bind(_viewInfoBtn, static param => Open(WinID.OtherUserProfilePanel, param.baseData));
        Bind(_chatFriendBtn, static param =>
        {
            Open(WinID.UIChatPrivate, param.baseData.Uid);
            EventCenter.Invoke(EventNames.HideFreeEnergyListItemRedDot);
        });
        Bind(_addFriendBtn, static param => CoroutineProxy.Start(AddFriendMgr.Instance.SendAddFriendRequest(param.baseData.Uid, static isSent =>
        {
            if (isSent)
                TopTip.Show(Language.GetText("Friend.AddFriend.Apply.Succ"), 2);
        }, handleResultTips: true)));
        // The whole param goes along, so the window also has the message and the source.
        Bind(_accuseBtn, static param => Open(WinID.AccusePanel, param));
    }

    private void Bind(Button button, Action<FriendOperationMenuParam> action) => button.OnClick += () =>
    {
        // Without a param from Show the click only closes the menu.
        var param = _menuParam;
        HideMenu();
        if (param != null)
            action(param);
    };

    private static void Open(WinID id, object param) => UIManager.Open(id, param);

    public void Show(FriendOperationMenuParam menuParam)
    {
        _menuParam = menuParam;
        bool isFriend = GameFriendMgr.Instance.HasFriend(menuParam.baseData.Uid);
        // Chat and Add are never offered together: a friend gets Chat, except in the private chat
        // itself, and a stranger gets Add.
        _chatFriendBtn.Node.SetActive(isFriend && !menuParam.isPrivateChat);
        _chatRedDot.SetActive(MyChatMgr.Instance.PersonalChatHasNewMsg(menuParam.baseData.Uid));
        _addFriendBtn.Node.SetActive(!isFriend);
        _accuseBtn.Node.SetActive(menuParam.isAccuse && IsShowAccuseBtn());
        Node.SetActive(true);
        // The position comes in world coordinates and is turned into those of the menu's parent.
        _menuTrans.LocalPosition = _menuTrans.Parent!.WorldToLocal(menuParam.position);
    }

    public void HideMenu() => Node.SetActive(false);

    /// <summary>
    /// Only a value that reads as 1 shows the button; a missing entry or text that is no number
    /// hides it.
    /// </summary>
    public static bool IsShowAccuseBtn() =>
        int.TryParse(GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("accuseBtnVisiable"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) && value == 1;
}
