using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A new skin is won; it can be put on at once.</summary>
public sealed class UIGainShieldSkin : UIWin
{
    [Child("Panel/Use")] private Button _useBtn = null!;
    [Child("Panel/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Shield")] private ShieldSkin _shieldSkin = null!;
    [Child("Panel/Name")] private Text _nameText = null!;
    private int _newShieldId;

    public static void Show(int shieldId) => UIManager.Open(WinID.UIGainShieldSkin, shieldId);

    protected override void OnAwake()
    {
        base.OnAwake();
        _useBtn.OnClick += OnUseBtnClickHandle;
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not int id)
        {
            CloseWithoutParam();
            return;
        }
        _newShieldId = id;
        _shieldSkin.SetData(id);
        _nameText.Content = ShieldSkinTexts.NameOf(id);
    }

    /// <summary>The window closes first: with that the reward is shown to its end, and the skin belongs to the player.</summary>
    private void OnUseBtnClickHandle()
    {
        CloseWithoutParam();
        CoroutineProxy.Start(ShieldSkinMgr.Instance.RequestWearSkin(_newShieldId, static _ => EventCenter.Invoke(EventNames.OnShieldSkinChanged)));
    }
}

/// <summary>A skin that the player has already comes as energy.</summary>
public sealed class UIGainShieldSkinTransEnergy : UIWin
{
    [Child("Panel/Confirm")] private Button _btn = null!;
    [Child("Panel/Shield")] private ShieldSkin _shieldSkin = null!;
    [Child("Panel/Exchange/Num")] private Text _exchangeText = null!;
    private long _energy;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btn.OnClick += OnClickHandle;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not List<RewardItemData> { Count: > 0 } list)
        {
            CloseWithoutParam();
            return;
        }
        _energy = list[0].Num;
        _shieldSkin.SetData(list[0].SubKey);
        _exchangeText.Content = _energy.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>What is shown next is the energy itself: the skin once more would lead back here, for ever.</summary>
    private void OnClickHandle()
    {
        CloseWithoutParam();
        if (_energy <= 0)
            return;
        new RewardDisplayInfo { RewardData = new RewardData(new RewardItemData(PropertyNames.Energy, _energy, _energy)) }.SetCompleteCallback(Recount.Amounts).Display();
    }
}
