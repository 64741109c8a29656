/*
 * Lets the player build and repair the parts of the island at the present gate. OnOpen takes the
 * island from the voyage's data, fills the part rows and starts CreateIsland, which loads the
 * assets and makes the IslandView. From then on events drive it: money redraws the rows, purchase
 * events start and stop the building on the island, and the update event brings _island up to date
 * before passing it to the view.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The island behind the present gate, and what there is to build on it.</summary>
public sealed class UISnoutAdventureBuildOrbelleView : SnoutAdventureWin
{
    [Child("CloseButton")] private Button _closeBtn = null!;
    [Child("Island")] private Node _orbelleView = null!;
    [Child("Money/Text")] private Text _moneyText = null!;
    [Child("Name/Text")] private Text _orbelleNameText = null!;
    [Child("Parts/Content")] private Node _parts = null!;
    private List<SnoutAdventureBuilViewItem> _buildViewItem = [];
    private IslandView? _islandView;
    private IslandData _island = new();

    protected override void OnAwake()
    {
        base.OnAwake();
        _buildViewItem = _parts.GetAllInChildren<SnoutAdventureBuilViewItem>();
        _closeBtn.OnClick += Leave;
        // Whether a part can be paid for depends on the player's money at the moment of reading: a
        // part for 800 is out of reach at 500 and within it at 900. So the rows are set again, not
        // just the counter.
        this.Hear(EventNames.MoneyChanged, _ =>
        {
            ShowMoney();
            UpdateBuildItems();
        });
        this.Hear(EventNames.SnoutAdventureBuildOrRepairEvent, data =>
        {
            if (data is IslandPartData part)
                _islandView?.StartBuild(part, part.IsBroken);
        });
        // The part comes as it was before the purchase, so its IsBroken still tells a repair from
        // a build.
        this.Hear(EventNames.SnoutAdventureFinishBuildOrRepairEvent, data =>
        {
            if (data is SnoutAdventureFinishBuildOrRepairEventData done)
                _islandView?.StopBuild(done.partData, done.isSucc, done.partData.IsBroken);
        });
        this.Hear(EventNames.SnoutAdventureUpdateIslandEvent, _ => UpdateIsland());
        this.Hear(EventNames.BackToMapViewEvent, _ => Leave());
    }

    protected override void OnOpen(object? openParams)
    {
        if (Adventure.AdventureData is not { BuildPartList.Count: > 0 } adventure)
        {
            CloseWithoutParam();
            return;
        }
        _island = adventure.AdventureIslandData;
        StartRoutine(CreateIsland());
        ShowMoney();
        if (IslandMgr.Instance.islandConfigDict.TryGetValue(_island.IslandId, out var config))
            _orbelleNameText.Content = config.Name;
        UpdateBuildItems();
        base.OnOpen(openParams);
    }

    private void ShowMoney() => _moneyText.Content = StringUtils.FormatNumberWithSplit(Global.UserData.Money.ValueOnShow);

    private IEnumerator CreateIsland()
    {
        var loader = new IslandAssetHelper(_island.IslandId);
        try
        {
            yield return loader.LoadIslandPrefab(null);
            yield return loader.LoadPartsOf(_island);
            _islandView = IslandView.CreateIsland(loader, _island, _orbelleView);
        }
        finally
        {
            // Until a view has been made, the loaded assets belong to this routine, which must
            // unload them itself if none comes.
            if (_islandView == null)
                loader.Unload();
        }
        _islandView?.HideFlag();
        UpdateBuildItems();
    }

    /// <summary>The next island's parts are for the next visit.</summary>
    private bool IsStillHere => Adventure.AdventureData?.AdventureIslandData.IslandId == _island.IslandId;

    private void UpdateBuildItems()
    {
        // Once the voyage's data has moved on, say from island 3 to 4, the rows keep what they
        // last showed.
        if (!IsStillHere)
            return;
        var parts = Adventure.AdventureData!.BuildPartList;
        for (int i = 0; i < Math.Min(parts.Count, _buildViewItem.Count); i++)
            _buildViewItem[i].SetData(parts[i]);
    }

    private void UpdateIsland()
    {
        if (IsStillHere)
        {
            _island = Adventure.AdventureData!.AdventureIslandData;
            // The last part of all is finished before the server's next list comes.
            foreach (var part in Adventure.AdventureData.BuildPartList)
                _island.GetIslandPartData((int)part.PartType).SetState(part.Lv, part.St);
        }
        else
            _island.PartDataList.ForEach(static part => part.SetState(IslandPartData.MaxLevel, IslandPartSt.Normal));
        // While the island is still loading there is no view to tell. Nothing is lost, since
        // CreateIsland reads _island again when it makes the view.
        _islandView?.SetIslandData(_island);
        UpdateBuildItems();
    }
}
