/*
 * Holds the player's own tree and the news, and leads the player to a tree. Entering the own tree
 * loads its data into the shared MagicTreeData, chooses a skin and opens the view, all behind a
 * loading screen. A friend's tree becomes a separate MagicTreeData that is put into the view
 * already open. Server pushes and clan messages come in here too, and set the news flag, drop
 * snowballs or ask for a refresh.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Snowballs are shot at the presents on the player's own tree and on those of friends.</summary>
public sealed partial class MagicTreeMgr : MonoSingleton<MagicTreeMgr>
{
    /// <summary>The player's own tree; the same object for the whole login.</summary>
    public MagicTreeData MagicTreeData { get; private set; } = new(true, null);
    public List<MagicTreeNewsItemData> NewsData { get; } = [];
    public bool HasNewMsg { get => MagicTreeData.HasNewMsg; set => MagicTreeData.HasNewMsg = value; }

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.ClanDonateMsgUpdate, OnClanDonate)];

    protected override void OnAwake()
    {
        base.OnAwake();
        // Gives the tree its owner: RequestShot sends the owner's Uid as the target, and 0 without
        // one.
        MagicTreeData = new MagicTreeData(true, Global.UserData);
    }

    private void OnClanDonate(object? message)
    {
        if (JsonUtils.GetInt(message as JToken, "module") != (int)ModuleType.MagicTree)
            return;
        HasNewMsg = true;
        // The answer also carries pieces and locks, and setting the piece counts raises
        // MagicTreePieceNumChanged, so no callback is needed.
        StartRoutine(RequestRefreshBox(null));
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.MagicTree)?.SetNoticeStatus(true);
    }

    public long GetActionEndTimeLift() => MagicTreeData.ActionEndTimeLeft;

    public void OnReceiveServerMsg(JToken push)
    {
        string type = JsonUtils.GetString(push, "type");
        int add = JsonUtils.GetInt(push, "add");
        if (type == "receive")
            HasNewMsg = true;
        else if (type == PropertyNames.SnowBall && add > 0)
        {
            IslandMgr.DropSnowBalls(add);
        }
    }

    public IEnumerator EnterMagicTree()
    {
        yield return LoadingFullScreen.Show();
        // Decides who hides the loading screen: the finally block while this is false, otherwise
        // the callback handed to the view.
        bool isOpen = false;
        try
        {
            JToken? data = null;
            yield return RequestMagicTreeData(Global.UserData.Uid, json => data = json);
            if (data == null)
                yield break;
            Global.UserData.SnowBall.Value = JsonUtils.GetInt(data, "snowBall");
            Global.UserData.MagicBottle.Value = JsonUtils.GetInt(data, "magicBottle");
            MagicTreeData.InitWithJson(data);
            bool hasSkin = false;
            yield return MagicTreeAssetsMgr.Instance.ChooseSkin(ok => hasSkin = ok);
            if (!hasSkin)
                yield break;
            // Closed only when data and skin are there, so that a failure before this leaves the
            // activity centre open.
            UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
            yield return UIManager.Instance.OpenWin(WinID.MagicTreeView, null, new MagicTreeViewParams(MagicTreeData, static () => CoroutineProxy.Start(LoadingFullScreen.Hide())));
            isOpen = UIManager.Instance.GetWinInstance(WinID.MagicTreeView) != null;
        }
        finally
        {
            // Reached on each early exit as well. The hiding runs as its own coroutine because a
            // finally block cannot yield.
            if (!isOpen)
                CoroutineProxy.Start(LoadingFullScreen.Hide());
        }
    }

    /// <summary>The view is open already and shows the friend's tree behind a cloud.</summary>
    public IEnumerator EnterFriendMagicTree(GameFriendData friend)
    {
        bool isCovered = false;
        ScreenTransitionCloud.ShowCloud(() => isCovered = true);
        JToken? data = null;
        yield return RequestMagicTreeData(friend.Uid, json => data = json);
        // The answer may come before the cloud has closed; the tree must not change in plain
        // sight.
        yield return Wait.Until(() => isCovered);
        // The view may have been closed during the wait, so it is looked up only now.
        if (data == null || UIManager.Instance.GetWinInstance(WinID.MagicTreeView) is not MagicTreeView view)
        {
            ScreenTransitionCloud.HideCloud();
            yield break;
        }
        // A new object, so that the friend's data does not overwrite the player's own tree.
        var tree = new MagicTreeData(false, friend);
        tree.InitWithJson(data);
        view.SetMagicTreeData(tree, static () => ScreenTransitionCloud.HideCloud());
    }
}
