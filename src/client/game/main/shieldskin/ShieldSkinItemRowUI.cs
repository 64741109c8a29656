/*
 * Fills and animates the cells of the skin collection. A row hands each of its cells an item or
 * null, and ShowAni starts the entrance of the visible ones. A cell loads its shield through
 * ShieldSkin, applies the status marks when that is done, and listens for red point changes only
 * from the time it finds its skin new.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Three skins side by side.</summary>
public sealed class ShieldSkinItemRowUI : Component
{
    private readonly List<ShieldSkinItemUI> _shieldItems = [];

    protected override void Awake() => Node.GetAllInChildren(_shieldItems);

    public void SetItemRow(List<ShieldSkinItem> items, bool firstSet)
    {
        // Cells without an item get null and hide. With three cells and 7 skins, the last row has
        // one item, so its cells 1 and 2 are hidden.
        for (int i = 0; i < _shieldItems.Count; i++)
            _shieldItems[i].SetData(i < items.Count ? items[i] : null, i);
    }

    public void ShowAni()
    {
        // Cell i waits i times 0.1 seconds, so three cells start at 0, 0.1 and 0.2. The index is
        // the cell's place, hidden cells included.
        for (int i = 0; i < _shieldItems.Count; i++)
            if (_shieldItems[i].Node.ActiveSelf)
                StartRoutine(_shieldItems[i].PlayEnter(i));
    }
}

/// <summary>A skin in the collection.</summary>
public sealed class ShieldSkinItemUI : Component
{
    private const string EnterClip = "Enter";
    private const float EnterGap = 0.1f;

    /// <summary>The frame of a normal skin and that of a rare one.</summary>
    [FromTemplate] private Sprite[] _bottomSpAry = [];
    [Child("Body/Name")] private Text _nameText = null!;
    [Child("Body/Frame")] private Image _bottomImg = null!;
    [Child("Body/Frame")] private Button _clickArea = null!;
    [Child("Body/Shield")] private ShieldSkin _shieldSkin = null!;
    [Child("Body/WearMark")] private Node _wearMarkGo = null!;
    [Child("Body/LockMark")] private Node _lockMardGo = null!;
    [Child("Body/WearEffect")] private Node _wearEffect = null!;
    [Child("Body/New")] private Node _newFlag = null!;
    private ClipPlayer _ani = null!;
    /// <summary>
    /// Keeps adding and removing in pairs: SetData may run many times on one cell, and the listener
    /// must not be added twice.
    /// </summary>
    private bool _isListening;

    public ShieldSkinItem? ItemData { get; private set; }

    protected override void Awake()
    {
        _ani = Get<ClipPlayer>()!;
        _clickArea.OnClick += OnItemClick;
    }

    protected override void OnDestroy() => StopListening();

    public void SetData(ShieldSkinItem? data, int index)
    {
        ItemData = data;
        Node.SetActive(data != null);
        if (data == null)
            return;
        // The status waits for the callback because greying has to reach the shield's nodes, which
        // exist only after the load.
        _shieldSkin.SetData(data.ID, isOk =>
        {
            if (isOk && this.IsAlive())
                CheckStatus();
        });
        // Quality 1 or less takes frame 0, anything higher frame 1, so the template must supply
        // two frames.
        _bottomImg.Sprite = _bottomSpAry[data.Quality > 1 ? 1 : 0];
        _nameText.Content = ShieldSkinTexts.NameOf(data.ID);
        CheckTabRedPoint();
    }

    /// <summary>The row stands still at the size at which it enters until its turn comes.</summary>
    public IEnumerator PlayEnter(int index)
    {
        yield return Yielders.GetWaitForSeconds(index * EnterGap);
        _ani.Enabled = true;
        _ani.PlayWithCallback(EnterClip, () => _ani.Enabled = false);
    }

    public void CheckStatus()
    {
        // Can be null here: emptying a cell does not cancel the load in ShieldSkin, whose callback
        // may still come.
        if (ItemData == null)
            return;
        bool isLocked = ItemData.Has(ShieldSkinStatus.Locked), isWorn = ItemData.Has(ShieldSkinStatus.Wearing);
        _shieldSkin.SetStatus(!isLocked);
        _lockMardGo.SetActive(isLocked);
        _wearMarkGo.SetActive(isWorn);
        _wearEffect.SetActive(isWorn);
    }

    public void CheckTabRedPoint()
    {
        // An emptied cell may still be listening, since SetData returns early for null. The next
        // event then finds no item here and ends the listening.
        bool isNew = ItemData != null && ShieldSkinMgr.Instance.IsShowRedPointById(ItemData.ID);
        _newFlag.SetActive(isNew);
        if (!isNew)
        {
            StopListening();
        }
        else if (!_isListening)
        {
            _isListening = true;
            EventCenter.AddListener(EventNames.OnShieldSkinRefreshRedPoint, RefreshRedPoint);
        }
    }

    private void StopListening()
    {
        if (_isListening)
            EventCenter.RemoveListener(EventNames.OnShieldSkinRefreshRedPoint, RefreshRedPoint);
        _isListening = false;
    }

    public void RefreshRedPoint(object? _) => CheckTabRedPoint();

    public void OnItemClick()
    {
        if (ItemData != null)
            UIShieldSkinInfo.Show(ItemData.ID);
    }
}
