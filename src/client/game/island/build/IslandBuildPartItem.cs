/*
 * Keeps one row of the build panel in step with its part. SetContent stores the part and redraws
 * the row: prices and marks at once, pictures one after another in a routine. The owner supplies
 * the asset helper and the click handlers, and Tell passes them the part now shown. The helper
 * should be set before SetContent, or the cells get no pictures.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A row of the build panel: one part with its five levels.</summary>
public sealed class IslandBuildPartItem : Component
{
    private const float ItemDistance = 110, FirstItem = -220;

    [Child("Protect")] private Button _btnProtect = null!;
    [Child("Repair")] private Node _iconRepairTrans = null!;
    [Child("Protected")] private Node _protectedBgGo = null!;
    [Child("Shield")] private Node _miniShield = null!;
    [Child("Items")] private Node _items = null!;
    private List<IslandBuildItem> _buildItems = [];
    private IslandAssetHelper? _assetHelper;
    private IslandPartData? _islandPartData;
    private Action<IslandPartData>? _buildItemClickHandle, _miniShieldUseHandle;

    protected override void Awake()
    {
        _buildItems = _items.GetAllInChildren<IslandBuildItem>();
        _protectedBgGo.SetActive(false);
        _miniShield.SetActive(false);
        _iconRepairTrans.SetActive(false);
        // The lambda reads the handler field at the click, so a handler set after Awake still
        // works.
        foreach (var item in _buildItems)
            item.SetButtonClickHandle(() => Tell(_buildItemClickHandle));
        _btnProtect.OnClick += () => Tell(_miniShieldUseHandle);
    }

    private void Tell(Action<IslandPartData>? handle)
    {
        // Clicks before the first SetContent have no part to report and are dropped.
        if (_islandPartData != null)
            handle?.Invoke(_islandPartData);
    }

    public void SetAssetHelper(IslandAssetHelper? loader) => _assetHelper = loader;
    public void SetBuildItemClickHandle(Action<IslandPartData> callback) => _buildItemClickHandle = callback;
    public void SetMiniBtnClickHandle(Action<IslandPartData> callback) => _miniShieldUseHandle = callback;

    public Vec2 GetBtnProtectPosition() => _btnProtect.Node.Position;

    public void SetContent(IslandPartData part)
    {
        _islandPartData = part;
        StartRoutine(SetItemsSprite());
        SetPrice();
        SetRepairIcon();
        SetMiniShield();
    }

    /// <summary>
    /// Type 2 at level 3 gives "2_3_0"; without a part the type counts as 0.
    /// </summary>
    public string GetPartName(int level) => $"{(int)(_islandPartData?.Type ?? 0)}_{level}_0";

    /// <summary>What stands and what comes next is in colour, the rest a sketch.</summary>
    public IEnumerator SetItemsSprite()
    {
        if (_islandPartData is not { } part)
            yield break;
        // The highest cell index in colour. An intact part at level 3 colours indices 0 to 3,
        // levels 1 to 4; a broken one stops at index 2, the level to be repaired.
        int inColour = part.IsBroken ? Math.Max(part.Lv - 1, 0) : part.Lv;
        for (int i = 0; i < _buildItems.Count; i++)
        {
            Sprite? picture = null;
            if (_assetHelper != null)
                yield return _assetHelper.LoadIslandPart(GetPartName(i + 1), sprite => picture = sprite);
            // Must be set before SetSprite, which reads the guide target from this name.
            _buildItems[i].Node.Name = ((int)part.Type * 100 + i + 1).ToString();
            _buildItems[i].SetSprite(picture);
            _buildItems[i].SetLook(i > inColour ? Look.Sketch : Look.Normal);
        }
    }

    public void SetPrice()
    {
        if (_islandPartData is not { } part)
            return;
        // Being broken moves the offer back by one cell. At level 3 an intact part has three
        // complete cells and sells the fourth; a broken one has two complete cells and offers the
        // third for repair.
        int broken = part.IsBroken ? 1 : 0;
        for (int i = 0; i < _buildItems.Count; i++)
        {
            // Broken at level 0 would put the offer at index -1, so the first cell takes it, with
            // the repair price of level 0.
            bool isBrokenGround = part is { IsBroken: true, Lv: 0 };
            if (i <= part.Lv - 1 - broken)
                _buildItems[i].SetComplete();
            else if (i == part.Lv - broken || i == 0 && isBrokenGround)
                _buildItems[i].SetCanBuild(part.GetLevelBuyPrice(i + 1), part.GetLevelRepairPrice(isBrokenGround ? 0 : i + 1), part.IsBroken);
            else
                _buildItems[i].SetLockState(part.GetLevelBuyPrice(i + 1));
        }
    }

    public void SetRepairIcon()
    {
        _iconRepairTrans.SetActive(_islandPartData?.IsBroken == true);
        // Stands on the cell of the current level: level 3 gives 2 * 110 - 220 = 0. Levels 0 and 1
        // both give -220, the first cell.
        _iconRepairTrans.LocalPosition = new Vec2(Math.Max((_islandPartData?.Lv ?? 0) - 1, 0) * ItemDistance + FirstItem, 0);
    }

    public void SetMiniShield()
    {
        // No part counts as unprotected, so the protect button shows.
        bool isProtected = _islandPartData?.IsMiProtected == true;
        _protectedBgGo.SetActive(isProtected);
        _miniShield.SetActive(isProtected);
        _btnProtect.Node.SetActive(!isProtected);
    }
}
