/*
 * Shows the boss prizes that wait for the player and lets them be taken together or opened singly.
 * Opening blanks the window and starts a request; the DungeonReward event then fills the list from
 * the data DungeonMgr holds and shows either the hint or the button. The button starts TakeAll,
 * which asks for the prizes one after another. A row does not take its prize itself but opens the
 * result window with the prize's key.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Prizes of beaten bosses that wait for the player.</summary>
public sealed class DungeonRewardPopup : UIWin
{
    /// <summary>
    /// Static because TakeAll outlives the window: a window opened anew must not start a second run
    /// while the first is still asking.
    /// </summary>
    private static bool s_isTakingAll;

    [Child("Panel/Content/List")] private VirtualList _mVList = null!;
    [Child("Panel/Content/NoDataHint")] private Node empty = null!;
    [Child("Panel/Content/All")] private Button button = null!;

    private static List<DungeonRewardListItemData> Prizes => DungeonMgr.Instance.dungeonData.jiangliListData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _mVList.Fill(static () => Prizes, static (DungeonRewardListItem row, DungeonRewardListItemData prize) => row.Show(prize));
        button.OnClick += GetAllRewards_OnClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _mVList.ClearList();
        empty.SetActive(false);
        button.Node.SetActive(false);
        DungeonMgr.Instance.StartRoutine(DungeonMgr.Instance.DungeonRewards());
    }

    protected override void OnBind()
    {
        base.OnBind();
        AddListener(EventNames.DungeonReward, OnRewards);
    }

    private void OnRewards(object? answer)
    {
        // A null answer leaves the rows alone, while hint and button still follow the count of the
        // prizes held.
        if (answer != null)
            _mVList.Rebuild(Prizes.Count);
        empty.SetActive(Prizes.Count == 0);
        button.Node.SetActive(Prizes.Count > 0);
    }

    private static void GetAllRewards_OnClick()
    {
        // The keys are copied into a list of their own, so a change to Prizes during the run
        // cannot disturb the loop in TakeAll.
        if (!s_isTakingAll)
            CoroutineProxy.Start(TakeAll([.. Prizes.Select(static prize => prize.dungeonKey)]));
    }

    /// <summary>Goes on when the window is closed.</summary>
    private static IEnumerator TakeAll(List<string> keys)
    {
        s_isTakingAll = true;
        try
        {
            foreach (string key in keys)
                yield return DungeonMgr.Instance.GetReward(key, static rewards =>
                {
                    if (rewards != null)
                        rewards.ToDisplay().Display();
                });
        }
        finally
        {
            s_isTakingAll = false;
        }
    }
}

public sealed class DungeonRewardListItem : Component
{
    private const string TimeKey = "MessageCenter.TimeText";
    private static readonly long[] s_steps = [86400, 3600, 60];

    [Child("Avatar")] private PlayerAvatar m_avator = null!;
    [Child("Name")] private Text m_name = null!;
    [Child("Text")] private Text m_content = null!;
    [Child("Time")] private Text m_time = null!;
    [Child("Take")] private Button _take = null!;
    private string m_linqu_tag = "";

    /// <summary>
    /// The key is read at the tap, not when the handler is added, so a row that was filled again
    /// opens the prize it shows now.
    /// </summary>
    protected override void Awake() => _take.OnClick += () => UIManager.Open(WinID.DungeonResultPopup, m_linqu_tag);

    public void Show(DungeonRewardListItemData prize)
    {
        m_linqu_tag = prize.dungeonKey;
        var owner = new PlayerBaseData();
        owner.SetPlayerData(prize.userinfo);
        m_avator.SetPlayerData(owner);
        m_name.Content = owner.Name;
        m_content.Content = Language.GetText(prize.relation switch
        {
            Pb.DungeonShotScene.DungeonShotSceneFriend => "DUNGEON.HELP.BY.FRIEND.INFO",
            Pb.DungeonShotScene.DungeonShotSceneFamily => "DUNGEON.HELP.BY.CLAN.INFO",
            _ => "DUNGEON.KILLED.BOSS",
        });
        m_time.Content = AgeText(prize.time);
    }

    /// <summary>In the largest unit that fits.</summary>
    public static string AgeText(long seconds)
    {
        // The steps run from large to small, so the first match is the largest unit: 7200 fails
        // 86400, meets 3600 at index 1, and gives text 2 with 7200 / 3600 = 2. Below 60 nothing
        // matches, and text 4 gets the bare seconds.
        int step = Array.FindIndex(s_steps, step => seconds >= step);
        return step < 0 ? StringUtils.FormatLanguage(TimeKey + "4", seconds) : StringUtils.FormatLanguage(TimeKey + (step + 1), seconds / s_steps[step]);
    }
}
