/*
 * Shows one miner level in one of three states, worked out from its level and the island's current
 * one. SetItemData sets pictures, prices and button in one go, and the item then stays so until it
 * is called again, even if the player's money changes. A miner that can be paid for also plays a
 * two-frame loop, which stops while the item is disabled. Clicks go to a single callback with the
 * item's data.
 */
namespace Snoutkin.Client;

/// <summary>One miner in the shop: at work already, for sale next, or still to come.</summary>
public sealed class MinerUpgradeItem : Component
{
    private const float FrameSeconds = .2f;

    [Child("Hint")] private Node _spineGo = null!;
    [Child("Sketch")] private Image _sketchImage = null!;
    [Child("Snout")] private Image _snoutImage = null!;
    [Child("Complete")] private Node _completeGo = null!;
    [Child("Price")] private Text _priceText = null!;
    [Child("PriceLack")] private Text _priceLackMoneyText = null!;
    [Child("Button")] private Button _button = null!;
    [FromTemplate] private SpriteAtlas? _minerAtlas = null;
    private int _curLevel;
    private MinerUpgradeItemData? _itemData;
    private Action<MinerUpgradeItemData>? _callback;
    private Tween? _animatTween;

    /// <summary>
    /// At current level 2, level 3 is next, 1 and 2 are complete, and 4 and 5 are sketches. Without
    /// data this is false, which is why CanBuyNow may read the price after it.
    /// </summary>
    private bool IsNext => _itemData?.Level == _curLevel + 1;
    private bool CanBuyNow => IsNext && Global.UserData.Money.Value >= _itemData!.Price;

    protected override void Awake() => _button.OnClick += OnButtonClick;

    protected override void OnEnable() => PlayWork();
    protected override void OnDisable() => StopWork();

    public void SetItemClickCallback(Action<MinerUpgradeItemData> callback) => _callback = callback;

    public void SetItemData(MinerUpgradeItemData item, int curLevel)
    {
        // A loop left running would write the former level's frames over the pictures set below.
        StopWork();
        (_itemData, _curLevel) = (item, curLevel);
        SetSprite(_snoutImage, $"miner_{item.Level}_1");
        SetSprite(_sketchImage, $"miner_{item.Level}_2");
        _spineGo.SetActive(CanBuyNow);
        _sketchImage.Node.SetActive(item.Level > curLevel + 1);
        _snoutImage.Node.SetActive(item.Level <= curLevel + 1);
        _completeGo.SetActive(item.Level <= curLevel);
        // The button shows for the next miner even when money is short, so whoever takes the
        // callback has to check the price.
        _button.Node.SetActive(IsNext);
        _priceText.Content = _priceLackMoneyText.Content = StringUtils.FormatBigNumber(item.Price);
        _priceText.Node.SetActive(CanBuyNow);
        _priceLackMoneyText.Node.SetActive(IsNext && !CanBuyNow);
        // An inactive item gets its loop from OnEnable instead.
        if (IsActiveAndEnabled)
            PlayWork();
    }

    private void SetSprite(Image image, string name)
    {
        // Without an atlas or a sprite of that name the image keeps its former picture and size.
        if (_minerAtlas?.Get(name) is not { } sprite)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
    }

    private void PlayWork()
    {
        StopWork();
        // OnEnable can run before any data is set. The level is copied for the loop, so a new
        // level needs a new loop.
        if (_itemData is not { Level: var level } || !CanBuyNow)
            return;
        _animatTween = Tween.Sequence(
            Tween.Call(() => SetSprite(_snoutImage, $"animate_{level}_1")), Tween.Wait(FrameSeconds),
            Tween.Call(() => SetSprite(_snoutImage, $"animate_{level}_2")), Tween.Wait(FrameSeconds)).Loop().Of(this);
    }

    private void StopWork()
    {
        _animatTween?.Kill();
        _animatTween = null;
    }

    private void OnButtonClick()
    {
        StopWork();
        // The loop may have stopped on either work frame, so the still picture is put back.
        SetSprite(_snoutImage, $"miner_{_itemData!.Level}_1");
        _callback?.Invoke(_itemData);
    }
}
