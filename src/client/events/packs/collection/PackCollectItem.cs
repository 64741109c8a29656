/*
 * Holds one place in the list and keeps its door in step with the offer given to SetActivityData.
 * A new offer clears the old door and starts LoadingItem, which takes a special template or the
 * default one and builds the door from it. The same offer in a newer record keeps its door or its
 * running load. The fields for door, clock, request and routine belong together and are reset
 * together in UnloadItemAsset.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A place in the collection: an offer's own door, or nothing.</summary>
public sealed class PackCollectItem : Component
{
    private const ActivityPosition s_position = ActivityPosition.PackCollect;

    [Child("Entrance")] private Node _activityParentTran = null!;
    [Child("Empty")] private Node _emptyGo = null!;
    [Child("Name")] private Text _name = null!;
    [FromTemplate] private Template? _defaultActItemPrefab = null;
    private MainEntranceItem? _entranceItem;
    private Node? _clock;
    private ActivityData? _data;
    private GameAssetRequest? _itemRequest;
    private Routine? _loading;

    protected override void OnDestroy() => _itemRequest?.Unload();

    /// <summary>A door that has no clock bears its name itself.</summary>
    protected override void Update() => _name.Node.SetActive(_clock is { ActiveSelf: true });

    public void SetActivityData(ActivityData? data)
    {
        if (data == null)
        {
            SetEmpty();
            return;
        }
        // Set before the check for the same offer, so a newer record can still change the name.
        _name.Content = data.GetName();
        // The window may have closed before the door was there.
        if (_data?.ID == data.ID && (_entranceItem != null || _loading is { IsDone: false }))
        {
            // A finished door is handed the newer record here; a load still running reads it from
            // _data once its wait is over.
            if (_data != data)
                _entranceItem?.SetItem(data, s_position);
            _data = data;
            return;
        }
        _emptyGo.SetActive(false);
        UnloadItemAsset();
        _data = data;
        _loading = StartRoutine(LoadingItem());
    }

    public void SetEmpty()
    {
        _emptyGo.SetActive(true);
        _name.Content = "";
        UnloadItemAsset();
        _data = null;
    }

    /// <summary>What is still being loaded for an earlier offer is forgotten too.</summary>
    private void UnloadItemAsset()
    {
        // Stopped first, since a load that went on could put its door into a place that has been
        // cleared or given away.
        StopRoutine(_loading);
        _entranceItem?.DestroyItem();
        _entranceItem = null;
        _clock = null;
        _itemRequest?.Unload();
        _itemRequest = null;
    }

    private IEnumerator LoadingItem()
    {
        Template? template = null;
        string path = ActivityDataFactory.GetSpecialEntrancePrefabPath(_data);
        if (path.Length > 0)
        {
            _itemRequest = GameAssetsManager.LoadAsset<Template>(path);
            yield return Wait.Until(_itemRequest.IsLoadComplete);
            template = _itemRequest.GetAsset(0) as Template;
        }
        // An empty path or an asset that is no template leads to the default one. The offer is
        // read only now because _data may have been replaced during the wait.
        var item = (template ?? _defaultActItemPrefab)?.Create<MainEntranceItem>(_activityParentTran);
        if (item == null || _data is not { } data)
            yield break;
        (item.Node.Name, item.Node.LocalPosition) = (data.ID, 0);
        item.SetItem(data, s_position);
        (_entranceItem, _clock) = (item, item.Node.Find("Panel/Time"));
    }
}
