/*
 * Draws one cell of a build row as complete, buyable or locked. SetComplete, SetCanBuild and
 * SetLockState all go through SetItemActiveState, which picks the visible nodes; the latter two
 * then fill in the prices. The picture comes separately through SetSprite, so both paths call
 * PlacePicture and either may come first. A click only plays a sound and calls the callback, which
 * has to do the buying.
 */
namespace Snoutkin.Client;

/// <summary>One level of a part: done, to be had now, or still to come.</summary>
public sealed class IslandBuildItem : Component
{
    private static readonly Color RichColor = Color.Parse("FFEF47"), PoorColor = Color.Parse("1364A9");
    private static readonly Vec2 PictureBox = new(104, 92), BesideCoin = new(12, -53), Alone = new(0, -43), Picture = new(0, 11), AboveOldPrice = new(0, 20);
    private const float BesideOldPrice = .74f;

    [Child("Complete")] private Node _iconComplete = null!;
    [Child("Image")] private Image _image = null!;
    [Child("Button")] private Button _button = null!;
    [Child("Button/Repair")] private Node _repairFrame = null!;
    [Child("Price")] private Text _price = null!;
    [Child("OriginPrice")] private Text _originPrice = null!;
    [Child("Old")] private Node _oldPriceGround = null!;
    [Child("Coins")] private Node _coins = null!;
    private Outline _priceOutline = null!;
    private Action? _clickCallback;
    /// <summary>
    /// The price before discount, set only by SetCanBuild; IsMoneyEnough takes the discount off
    /// itself.
    /// </summary>
    private long _priceValue;

    protected override void Awake()
    {
        _priceOutline = _price.Node.GetOrAdd<Outline>();
        (_priceOutline.Enabled, _priceOutline.Color) = (false, Color.Parse("1C2A5E"));
        _image.Node.SetActive(false);
        SetItemActiveState(false, false, false);
        _button.OnClick += OnButtonClick;
    }

    public void SetButtonClickHandle(Action callback) => _clickCallback = callback;

    public void SetSprite(Sprite? sprite)
    {
        // Without a sprite the image is hidden and no guide target is registered.
        _image.Node.SetActive(sprite != null);
        if (sprite == null)
            return;
        _image.Sprite = sprite;
        _image.SetNativeSize();
        PlacePicture();
        // The row names the node with a number before it calls this, such as 203 for type 2 at
        // level 3. That number is the guide target; any other name registers none.
        if (int.TryParse(Node.Name, out int target))
            GuideMgr.Instance.SetTarget((GuideTargetID)target, _button.Node, GuideTargetType.UI);
    }

    /// <summary>An old price takes the room at its feet.</summary>
    private void PlacePicture()
    {
        if (_image.Sprite is not { } sprite)
            return;
        bool hasOldPrice = _oldPriceGround.ActiveSelf;
        // Shrinks to fit the box but does not enlarge: a 208 by 92 sprite gets min(1, min(.5, 1))
        // = .5, and .37 when an old price stands below it.
        _image.Node.Scale = MathF.Min(1, MathF.Min(PictureBox.X / sprite.Size.X, PictureBox.Y / sprite.Size.Y)) * (hasOldPrice ? BesideOldPrice : 1);
        _image.Node.AnchoredPosition = hasOldPrice ? AboveOldPrice : Picture;
    }

    public void SetLook(Look look) => _image.Look = look;

    public void SetComplete() => SetItemActiveState(false, false, true);

    public void SetCanBuild(long buyPrice, long repairPrice, bool isRepair)
    {
        _priceValue = isRepair ? repairPrice : buyPrice;
        _repairFrame.SetActive(isRepair);
        // Comes before SetPrices, which alone can switch the coins on.
        SetItemActiveState(true, true, false);
        SetPrices(_priceValue, IsMoneyEnough());
    }

    public void SetLockState(long buyPrice)
    {
        SetItemActiveState(false, true, false);
        // A locked cell shows its price as not affordable, without coins or outline, however much
        // money there is.
        SetPrices(buyPrice, false);
    }

    private void SetPrices(long price, bool isAffordable)
    {
        _originPrice.Content = StringUtils.FormatBigNumber(price, 1);
        // Both texts start from the same price: this one is reduced, the other is not and is
        // visible only during a discount.
        _price.Content = StringUtils.FormatBigNumber(IslandMgr.Instance.CalcDiscountPrice(price), 1);
        _price.Color = isAffordable ? RichColor : PoorColor;
        _price.Node.AnchoredPosition = isAffordable ? BesideCoin : Alone;
        _priceOutline.Enabled = isAffordable;
        _coins.SetActive(isAffordable);
    }

    public void SetItemActiveState(bool button, bool price, bool complete)
    {
        _button.Node.SetActive(button);
        _price.Node.SetActive(price);
        // On every cell it would be noise: it stands where something can be bought now.
        bool hasOldPrice = price && button && IslandMgr.Instance.IsIslandDiscount();
        _originPrice.Node.SetActive(hasOldPrice);
        _oldPriceGround.SetActive(hasOldPrice);
        // Has to follow the switching of the old price ground, because PlacePicture reads from it
        // whether room is needed.
        PlacePicture();
        _iconComplete.SetActive(complete);
        if (!price)
            _coins.SetActive(false);
    }

    public bool IsMoneyEnough() => Global.UserData.Money.Value >= IslandMgr.Instance.CalcDiscountPrice(_priceValue);

    private void OnButtonClick()
    {
        // Money is compared anew at the click, as it may have changed since the cell was drawn.
        AudioPlayer.Play(IsMoneyEnough() ? "Assets/Audio/IslandBuild/IslandBuy" : AudioNames.UIClick);
        _clickCallback?.Invoke();
    }
}
