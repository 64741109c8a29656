/*
 * Shows a tab for each theme and the page of the chosen one. OnOpen keeps the parameter, has
 * CheckTabs build the tabs, and starts a loop that calls CheckTabs again after each second.
 * CheckTabs rebuilds when the number of themes or the wanted tab differs, then writes the
 * countdowns. The lists _tabInfoList and _tabList must keep the same order, because countdowns
 * pair them by index.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A tab for each theme, and its packs below.</summary>
public sealed class UIThemePack : UIWin
{
    public sealed record OpenParam(ThemePackActData Data, int SelectedTabId);

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Tab")] private Template _tabTemplate = null!;
    [Child("Panel/Content/Page")] private ThemePackTabContent _tabContent = null!;
    private readonly List<ThemePackTab> _tabList = [];
    private List<ThemePackTabInfo> _tabInfoList = [];
    private OpenParam? _param;
    private int _selectedTabId;

    public static IEnumerator Show(OpenParam param) => UIManager.Instance.OpenWin(WinID.UIThemePack, null, param);

    protected override void OnAwake()
    {
        base.OnAwake();
        _tabGroup.onChanged = OnTabChanged;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _param = openParams as OpenParam;
        ReportExposure("2", "10", "26");
        if (_param == null)
            return;
        // An empty list differs in count from any themes found, so the tabs are built anew at each
        // opening, even if the wanted id is the one selected last.
        _tabInfoList = [];
        CheckTabs(_param.SelectedTabId);
        StartRoutine(CountDown());
    }

    private IEnumerator CountDown()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            CheckTabs(_selectedTabId);
        }
    }

    /// <summary>Themes whose time is over go.</summary>
    private void CheckTabs(int wantedId)
    {
        var tabs = _param!.Data.GetTabInfoList();
        if (tabs.Count == 0)
            return; // the last one goes with the window
        if (tabs.Count != _tabInfoList.Count || wantedId != _selectedTabId)
            Rebuild(tabs, wantedId);
        for (int i = 0; i < _tabList.Count; i++)
            _tabList[i].SetCountdown(_tabInfoList[i].LeftSeconds);
    }

    private void Rebuild(List<ThemePackTabInfo> tabs, int wantedId)
    {
        // OnTabChanged looks up its index in this list, so the new one must be in place before a
        // tab is selected below.
        _tabInfoList = tabs;
        _tabGroup.CleanAllData();
        _tabList.Clear();
        foreach (var info in tabs)
        {
            var tab = _tabTemplate.Create<ThemePackTab>(_tabGroup.Node);
            _tabGroup.AddButton(tab.Get<TabButton>()!);
            tab.SetName(info.Id);
            _tabList.Add(tab);
        }
        // FindIndex gives -1 for an id that is not in the list, such as that of a theme that has
        // ended; Max turns it into 0, the first tab.
        _tabGroup.SelectedIndex = Math.Max(0, tabs.FindIndex(tab => tab.Id == wantedId));
    }

    private void OnTabChanged(int index)
    {
        // An index outside the list, such as -1, leaves the page and the selection as they are.
        if (_tabInfoList.ElementAtOrDefault(index) is not { } tab)
            return;
        _selectedTabId = tab.Id;
        _tabContent.SetContent(tab);
    }
}

public sealed class ThemePackTab : Component
{
    [Child("On/Text")] private Text _openName = null!;
    [Child("Off/Text")] private Text _closedName = null!;
    [Child("Time")] private Text _countdownText = null!;

    public void SetName(int id) => _openName.Content = _closedName.Content = Language.GetText("ThemePack.Tab.Name_" + id);
    public void SetCountdown(long leftSecond) => _countdownText.Content = StringUtils.SecondToHMS(leftSecond);
}
