using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A tab of the clan's window. It is shown and hidden by its node, and finds its data itself.</summary>
public abstract class ClanTabView : Component
{
    protected override void OnEnable() => AskForData();

    internal void AskForData()
    {
        bool isDone = false;
        GetData(() => isDone = true);
        UILoading.ShowLoading(this, () => isDone);
    }

    /// <param name="onDone">To be called when the data is on the screen.</param>
    protected abstract void GetData(Action onDone);
}

/// <summary>The clan's own window: a frame with tabs that are loaded when they are first looked at.</summary>
public sealed class UIClanMainPanel : UIWin
{
    private const int ChatTab = 1;

    private static readonly string[] _prefabPaths =
    [
        "Assets/Clan/ClanTaskView", "Assets/Clan/ClanChatRoomView", "Assets/Clan/ClanChampionshipView",
        "Assets/Clan/ClanLeaderboardView", "Assets/Clan/ClanScoreStoreView",
    ];

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/Container")] private Node ContentContainer = null!;
    [Child("Panel/Help")] private Button _helpBtn = null!;

    private readonly Node?[] _contentPrefabs = new Node?[_prefabPaths.Length];
    private readonly bool[] _isLoading = new bool[_prefabPaths.Length];
    private int _tabIndex;

    protected override void OnAwake()
    {
        _tabGroup.onChanged = OnTabGroupChangeHandler;
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
            new UICommonHelpPanelParam(Language.GetText("Clan.Help.Title", true), Language.GetText("Clan.Help.Content", true)));
        base.OnAwake();
        this.Hear(EventNames.ClanInfoChangeEvent, OnClanInfoChangeHandler);
        this.Hear(EventNames.ExitClanMainViewEvent, Close);
    }

    private void OnClanInfoChangeHandler(object? _) => CloseWithoutParam();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (Global.UserData.FamilyId == 0)
        {
            CloseWithoutParam();
            return;
        }
        if (int.TryParse(openParams?.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int index) && index >= 0 && index < _prefabPaths.Length)
            _tabIndex = index;
        StartRoutine(Load());
        _tabGroup.Buttons[ChatTab].SetRedIconStatus(ClanMgr.Instance.HadNewApply);
    }

    /// <summary>The tabs read the clan's own record.</summary>
    protected internal override void OnRenew() => ClanMgr.Instance.GetClanInfo(Global.UserData.FamilyId, _ =>
    {
        if (this.IsAlive() && IsOpened)
            _contentPrefabs.ElementAtOrDefault(_tabIndex)?.Get<ClanTabView>()?.AskForData();
    });

    /// <summary>The tabs read the player's own clan, which may be another than when the window was last open.</summary>
    private IEnumerator Load()
    {
        var clans = ClanMgr.Instance;
        CoroutineProxy.Start(clans.LoadConfig());
        clans.GetClanConfig(null);
        clans.GetClanInfo(Global.UserData.FamilyId, null);
        yield return UILoading.ShowLoading(this, () => clans.SelfClanData?.familyId == Global.UserData.FamilyId);
        _tabGroup.SelectedIndex = _tabIndex;
    }

    private void OnTabGroupChangeHandler(int index)
    {
        _tabIndex = index;
        UILoading.ShowLoading(this, SwitchToContent());
    }

    /// <summary>Several switches can wait for their templates at once; the last chosen tab stays.</summary>
    private IEnumerator SwitchToContent()
    {
        int index = _tabIndex;
        if (index < 0)
            yield break;
        yield return LoadPrefab(index);
        HideOtherContentView();
        if (index != _tabIndex)
            yield break;
        _contentPrefabs[index]?.SetActive(true);
    }

    private IEnumerator LoadPrefab(int index)
    {
        if (_isLoading[index])
            yield return Wait.While(() => _isLoading[index]);
        if (_contentPrefabs[index] != null)
            yield break;
        _isLoading[index] = true;
        try
        {
            var request = GameAssetsManager.LoadAsset<Template>(_prefabPaths[index]);
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template template)
                _contentPrefabs[index] = template.Create(ContentContainer);
        }
        finally
        {
            _isLoading[index] = false;
        }
    }

    private void HideOtherContentView()
    {
        for (int i = 0; i < _contentPrefabs.Length; i++)
            if (i != _tabIndex)
                _contentPrefabs[i]?.SetActive(false);
    }
}
