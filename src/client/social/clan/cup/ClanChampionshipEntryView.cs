/*
 * Explains the championship in a window and leads the player on from there. Opening fills the two
 * texts and a row for each kind of result, taken from ClanChampionshipMgr, and labels the button
 * by the match's status. A click reads the status anew, so what it does follows the state at that
 * moment and not the label. The window then closes, whichever case was met.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>How the championship works, and what scores how much.</summary>
public sealed class ClanChampionshipEntryView : UIWin
{
    private const string Texts = "Clan.ChampionShip.EntryView.";

    [Child("Panel/Content/Entry")] private Button _entryBtn = null!;
    [Child("Panel/Content/Entry/Text")] private Text _btnText = null!;
    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/RichText")] private RichText _explainText = null!;
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [Child("Panel/Content/Rows")] private Node _content = null!;
    [Child("Panel/Content/Row")] private Template _tipsItemPrefab = null!;

    private static ClanChampionshipMgr Championship => ClanChampionshipMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _entryBtn.OnClick += OnEntryBtnClickHandler;
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
            new UICommonHelpPanelParam(Language.GetText("Clan.ChampionShip.Rule", true)));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _explainText.Content = StringUtils.FormatLanguage(Texts + "Tips1", ClanChampionshipMgr.ScoreIcon);
        _descText.Content = StringUtils.FormatLanguage(Texts + "Tips2", Championship.data.EnterScore);
        // Rows of an earlier opening must go at once, before the new ones are added, or both would
        // stand in the list.
        _content.DestroyChildren(now: true);
        // A kind can hold several scores, and the first stands for it: Fire with 5 and 10 gives a
        // single row with +5. The filter keeps kind[0] from failing on an empty kind.
        foreach (var kind in Championship.tipsItemDatas.Where(static kind => kind.Count > 0))
            _tipsItemPrefab.Create<ClanChampionshipTipsItem>(_content).SetData(kind[0]);
        bool isRunning = Championship.Status is ClanChampionshipStatus.Open or ClanChampionshipStatus.Join;
        _btnText.Content = Language.GetText(isRunning ? Texts + "Btn.GO" : "Common.ButtonText.OK", true);
    }

    private void OnEntryBtnClickHandler()
    {
        // The guarded Open case must stand before the plain one, which also takes a player without
        // a clan whose Family module is still locked. NotOpen, and Join without match data, meet
        // no case and just close the window.
        switch (Championship.Status)
        {
            // Without a clan no point counts.
            case ClanChampionshipStatus.Open when Global.UserData.FamilyId == 0 && ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Family):
                TopTip.Show(Language.GetText("Leaderboard.Tip.NoClan", true), 2);
                WayBack.Forget();
                CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, null));
                break;
            // The clan plays already; the player's own points are missing.
            case ClanChampionshipStatus.Open:
                TopTip.Show(Language.GetText(Texts + "NotJoinTips", true), 2);
                WayBack.Forget();
                JumpInfoHelper.CloseActivityCenterPanel();
                break;
            case ClanChampionshipStatus.Close:
                TopTip.Show(Language.GetText("CClan.ChampionShip.Activity.Close", true), 2);
                break;
            case ClanChampionshipStatus.Join when Championship.actData is { } match:
                UIManager.Open(WinID.ClanChampionshipInfoPanel, new ClanChampionshipInfoPanelParams((int)match.SID, true));
                break;
        }
        CloseWithoutParam();
    }
}

public sealed class ClanChampionshipTipsItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Name")] private Text _desText = null!;
    [Child("Num")] private Text _numText = null!;
    [Child] private ObjectCache _objectCache = null!;

    public void SetData(ClanChampionshipTipsItemData item)
    {
        _objectCache.Init();
        _icon.Sprite = _objectCache.GetSprite(item.Group);
        _desText.Content = item.Name;
        _numText.Content = "+" + item.Num.ToString(CultureInfo.InvariantCulture);
    }
}
