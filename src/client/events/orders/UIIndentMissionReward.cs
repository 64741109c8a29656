/*
 * Lets the player finish one order, and holds the short window that celebrates a whole batch.
 * UIIndentMissionReward.Refresh offers the claim at Reach or the purchase while Collecting; for
 * the latter LoadProduct finds the matching shop product. OnPay then checks the diamonds and asks
 * for consent, and Buy makes the exchange, after which the counts are requested and the order is
 * drawn again. IndentMissionEffect stands apart and closes itself.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One order: take its reward, or buy the fruits that are missing.</summary>
public sealed class UIIndentMissionReward : UIWin
{
    private const float PayAgainAfter = .5f;
    private static readonly List<string> s_report = ["3", "7", "0"];
    private static readonly Color s_missing = Color.Parse("#F30A0A"), s_enough = Color.Parse("#0268B2");

    [Child("Panel/Content/Num")] private Text _txtNum = null!;
    [Child("Panel/Content/Diamonds/Text")] private Text _txtOnedDiamond = null!;
    [Child("Panel/Content/Claim")] private Button _btnClaim = null!;
    [Child("Panel/Content/BtnBuy")] private Button _btnPay = null!;
    [Child("Panel/Content/BtnBuy/Price/Text")] private Text _txtPay = null!;
    [Child("Panel/Content/Icon")] private Image _imgIcon = null!;
    [Child("Panel/Content/RewardRow")] private RewardTipsView _rewards = null!;
    private IndentMissionData _data = new();
    private ProductItemData? _prop;
    private bool _isClick;

    private int Missing => _data.NeedNum - _data.OwnNum;

    /// <summary>How often the product must be bought.</summary>
    private int Times => _prop is { Num: > 0 } product ? (int)Math.Ceiling((double)Missing / product.Num) : 0;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnClaim.OnClick += OnClaim;
        _btnPay.OnClick += OnPay;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AddListener(EventNames.DiamondChanged, _ => ShowDiamonds());
        _isClick = false;
        Refresh(openParams as IndentMissionData ?? new IndentMissionData());
    }

    private void ShowDiamonds() => _txtOnedDiamond.Content = Global.UserData.Diamond.ValueText;

    public void Refresh(IndentMissionData order)
    {
        _data = order;
        ShowDiamonds();
        bool isMissing = order.MissionStatus == IndentMissionStatus.Collecting;
        (_txtNum.Content, _txtNum.Color) = (order.StringSchedule, isMissing ? s_missing : s_enough);
        CoroutineProxy.Start(PropertyUtils.SetPropertyIcon(_imgIcon, PropertyNames.IndentProp, order.SubKey));
        _rewards.SetData(order.Reward.GetRewardItemList());
        _btnClaim.Node.SetActive(order.MissionStatus == IndentMissionStatus.Reach);
        _btnPay.Node.SetActive(isMissing);
        if (isMissing)
            LoadProduct();
    }

    private void LoadProduct()
    {
        // The product of an earlier order must not be sold for this one, so it is forgotten and
        // the button stays locked until the shop answers.
        _prop = null;
        _txtPay.Content = "";
        Utils.SetButtonLocked(_btnPay, true);
        CoroutineProxy.Start(PurchaseMgr.Instance.GetService(service => service?.GetExchangeList((isSucc, products) =>
        {
            // The answer may come when the window is closed or gone.
            if (!isSucc || !this.IsAlive() || !IsOpened)
                return;
            // A product fits when its first reward is the fruit of this order; if several fit, the
            // last one counts.
            _prop = products.FindLast(product => product.ProductItemType == ProductItemType.IndentProp
                && product.Reward?.GetRewardByIndex(0) is { } fruit && PropertyUtils.GetSubKey(fruit) == _data.SubKey);
            // Missing 5 fruits at 2 per product makes 3 purchases, as 2.5 is rounded up. Without a
            // fitting product it is 0, and the button stays locked without a price.
            if (Times < 1)
                return;
            _txtPay.Content = StringUtils.Format("{0}", Times * _prop!.Price);
            Utils.SetButtonLocked(_btnPay, false);
        })));
    }

    /// <summary>
    /// A failed claim leaves the window open, so the player can press again.
    /// </summary>
    private void OnClaim() => IndentMissionMgr.Instance.RequestMissionReward(_data, isSucc =>
    {
        if (isSucc && this.IsAlive())
            CloseWithoutParam();
    });

    private void OnPay()
    {
        // The flag keeps a second press from opening another dialog while the first purchase is
        // under way.
        if (_isClick || _prop is not { } product || Times < 1)
            return;
        // Three purchases at 20 cost 60; a player with 45 lacks 15 and is led to the store for
        // those instead of to the dialog.
        long cost = Times * product.Price, lacking = cost - Global.UserData.Diamond.Value;
        if (lacking > 0)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, lacking, s_report);
            return;
        }
        _isClick = true;
        var dialog = new UICommonDialogDiamondParam((int)cost, callback: () => Buy(product, Times));
        UIManager.Open(WinID.UICommonDialogDiamond, dialog, _ => Utils.DelayCall(() => _isClick = false, PayAgainAfter));
    }

    private void Buy(ProductItemData product, int times) =>
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakeExchange(product.Pid, times, (isSucc, _) =>
        {
            // Cleared on failure too, so that the player can try again.
            _isClick = false;
            if (isSucc && this.IsAlive() && IsOpened)
                StartRoutine(RefreshWhenCounted());
        }));

    /// <summary>The fruits count once the player has seen them arrive.</summary>
    private IEnumerator RefreshWhenCounted()
    {
        // The manager adds bought fruits when the reward display completes, so asking or drawing
        // earlier could show the old count.
        yield return Wait.While(static () => RewardMgr.Instance.IsPlayingReward || RewardMgr.Instance.IsDisplayingReward);
        // Those whose answer was lost never arrive.
        yield return IndentMissionMgr.Instance.RequestData(true);
        // Looked up again by id, so the window shows the order as the manager holds it now.
        Refresh(IndentMissionMgr.Instance.GetDataById(_data.MissionId));
    }
}

/// <summary>All orders are done: a moment of glory.</summary>
public sealed class IndentMissionEffect : UIWin
{
    private const float ShownSeconds = 3;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        AudioPlayer.Play(AudioNames.OpenNextComplete);
        // Input is blocked for as long as the window is meant to stay.
        GameStateUtils.DisableInputUntil(ShownSeconds);
        StartRoutine(AutoClose());
    }

    private IEnumerator AutoClose()
    {
        yield return Yielders.GetWaitForSeconds(ShownSeconds);
        CloseWithoutParam();
    }
}
