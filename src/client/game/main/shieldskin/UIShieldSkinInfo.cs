/*
 * Shows one skin in detail, steps through a list and asks to wear the skin shown. OnOpen picks the
 * list, finds the given ID in it and sets the index. From then on the index and CurShowShield move
 * together, index first, because the refresh reads the skin through the index. The wear button
 * sends a request, and its success raises an event on which this window and the collection window
 * close.
 */
namespace Snoutkin.Client;

/// <summary>One skin of the collection at full size; here it is put on.</summary>
public sealed class UIShieldSkinInfo : UIWin
{
    [Child("Panel/Content/Left")] private Button _leftBtn = null!;
    [Child("Panel/Content/Right")] private Button _rightBtn = null!;
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [Child("Panel/Content/Origin")] private Text _acquisitionText = null!;
    [Child("Panel/Ribbon/Title")] private Text _nameText = null!;
    [Child("Panel/Content/Wear")] private Button _wearBtn = null!;
    [Child("Panel/Content/Wear/Text")] private Text _wearText = null!;
    [Child("Panel/Content/Shield")] private ShieldSkin _shieldSkin = null!;
    private int _curShowShieldIndex, _curShowShield;

    public List<ShieldSkinItem> CurrentShowList { get; private set; } = [];

    private ShieldSkinItem Shown => CurrentShowList[_curShowShieldIndex];

    public int CurShowShield
    {
        get => _curShowShield;
        set
        {
            // An equal ID redraws nothing, which is why OnOpen sets the field to 0 first; that
            // works as long as no skin has the ID 0.
            if (_curShowShield == value)
                return;
            _curShowShield = value;
            OnShowShieldChanged(value);
        }
    }

    public static void Show(int shieldId) => UIManager.Open(WinID.UIShieldSkinInfo, shieldId);

    protected override void OnAwake()
    {
        base.OnAwake();
        _leftBtn.OnClick += OnLeftBtnClick;
        _rightBtn.OnClick += OnRightBtnClick;
        _wearBtn.OnClick += OnWearBtnClick;
        // Whichever skin is looked at by then: the answer may have taken its time.
        this.Hear(EventNames.OnShieldSkinChanged, _ => CloseWithoutParam());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // If the collection window exists, its current tab and order are used, so the arrows
        // follow what the player sees there; otherwise they step through all skins.
        CurrentShowList = (UIManager.Instance.GetWinInstance(WinID.UIShieldSkin) as UIShieldSkin)?.CurShowItemsList
            ?? ShieldSkinMgr.Instance.Data.SkinItemDataList;
        _curShowShieldIndex = openParams is int shieldId ? CurrentShowList.FindIndex(skin => skin.ID == shieldId) : -1;
        if (_curShowShieldIndex < 0)
        {
            CloseWithoutParam();
            return;
        }
        // The window is kept: the same skin may have another status by now.
        _curShowShield = 0;
        CurShowShield = Shown.ID;
        // Reported for the skin the window opens on; stepping with the arrows does not report
        // again.
        ShieldSkinMgr.Instance.OnOpenInfoWin(Shown.ID);
    }

    private void OnShowShieldChanged(int id)
    {
        _shieldSkin.SetData(id);
        _descText.Content = ShieldSkinTexts.DescriptionOf(id);
        _acquisitionText.Content = ShieldSkinTexts.OriginOf(Shown);
        _nameText.Content = ShieldSkinTexts.NameOf(id);
        RefreshWearButton();
    }

    private void RefreshWearButton()
    {
        Utils.SetButtonLocked(_wearBtn, Shown.Has(ShieldSkinStatus.Locked) || Shown.Has(ShieldSkinStatus.Wearing));
        _wearText.Content = Language.GetText((ShieldSkinStatus)Shown.Status switch
        {
            ShieldSkinStatus.Locked => "ShieldSkin.WinInfo.UnlockDesc",
            ShieldSkinStatus.Wearing => "ShieldSkin.Main.Wearing",
            _ => "ShieldSkin.GainSkin.BtnWear",
        }, true);
    }

    private void OnLeftBtnClick() => Step(-1);
    private void OnRightBtnClick() => Step(1);

    private void Step(int by)
    {
        // The count is added because % keeps the sign in C#: of 5 skins, index 0 with -1 gives 4,
        // and index 4 with 1 gives 0.
        _curShowShieldIndex = (_curShowShieldIndex + by + CurrentShowList.Count) % CurrentShowList.Count;
        CurShowShield = Shown.ID;
    }

    private void OnWearBtnClick()
    {
        // A skin without the UnLocked status sends nothing. When the answer is no, no event is
        // raised and the window stays as it is.
        if (Shown.Has(ShieldSkinStatus.UnLocked))
            StartRoutine(ShieldSkinMgr.Instance.RequestWearSkin(Shown.ID, isWorn =>
            {
                if (isWorn)
                    EventCenter.Invoke(EventNames.OnShieldSkinChanged);
            }));
    }
}
