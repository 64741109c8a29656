/*
 * Turns a shortage of some property into an offer on screen. The public entry methods pack it into
 * a QuickStoreInfoData; energy and money first pass StartGiftBagCheck, which may put a gift box in
 * place of the shop window, while other properties go straight to OpenAfterGuide. That waits for a
 * running guide and then opens QuickStorePopup, which in turn calls GetQuickStoreProductItem to
 * find its pack. Waiting steps run on CoroutineProxy, and _isCheckingBox keeps gift box requests
 * from overlapping.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Offers the one thing that the player lacks, the moment it is missing.</summary>
public sealed class QuickStoreMgr : MonoSingleton<QuickStoreMgr>
{
    private const string FromMainLoop = "3";

    /// <summary>
    /// Stands in for a missing report list, because readers index its three places. It is shared
    /// between offers, so it must not be changed.
    /// </summary>
    private static readonly List<string> Nowhere = ["0", "0", "0"];

    private bool _isCheckingBox;

    public void OnPropertyNotEnought(string propertyName, long expectValue, List<string>? reportList = null) =>
        ShowQuickStorePopup(new QuickStoreInfoData(propertyName, expectValue, reportList ?? Nowhere, null));

    public void OnEnergyNotEnought(long expectValue, List<string>? reportList = null)
    {
        if (IsInTutorial())
            return;
        var info = new QuickStoreInfoData(PropertyNames.Energy, expectValue, reportList ?? Nowhere, OnClosePopup);
        // The order matters: Take is called only when newguestShowBind is set. The shop offer
        // follows once the login window reports back, whatever its answer.
        if (Global.UserData.newguestShowBind && AccountOfferMgr.Instance.Take())
            CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, "14", "2", "1"), _ => ShowQuickStorePopup(info)));
        else
            ShowQuickStorePopup(info);
    }

    public void OnMoneyNotEnought(long expectValue, List<string>? reportList = null)
    {
        // Only a report list whose first entry is "3" makes leaving the shop window show the pass;
        // without a list there is no callback. A list that is given must have at least one entry.
        if (!IsInTutorial())
            ShowQuickStorePopup(new QuickStoreInfoData(PropertyNames.Money, expectValue, reportList ?? Nowhere,
                reportList?[0] == FromMainLoop ? PassMgr.Instance.ShowUnlockPass : null));
    }

    /// <summary>
    /// Goes directly to the window, with neither the gift box check nor the wait for a guide.
    /// </summary>
    public void OnMoneyNotEnoughtOnlyStore(long expectValue, List<string>? reportList = null)
    {
        if (!IsInTutorial())
            Open(new QuickStoreInfoData(PropertyNames.Money, expectValue, reportList ?? Nowhere, null));
    }

    private static bool IsInTutorial()
    {
        bool isInTutorial = Global.IsNoviceGuide();
        if (isInTutorial)
            Debug.Log("IsNoviceGuide not popup!");
        return isInTutorial;
    }

    /// <summary>Not while the gift box makes a better offer.</summary>
    private void ShowQuickStorePopup(QuickStoreInfoData info)
    {
        if (info.PropertyName is PropertyNames.Energy or PropertyNames.Money)
            CoroutineProxy.Start(StartGiftBagCheck(info));
        else
            OpenUnlessGiftBox(info);
    }

    private static void OpenUnlessGiftBox(QuickStoreInfoData info) => CoroutineProxy.Start(OpenAfterGuide(info));

    /// <summary>
    /// A guide that has begun meanwhile would lock the player out of a window that covers what it points at.
    /// The tutorial runs on while the player may do as he likes: what he can tap there, he may use.
    /// </summary>
    private static IEnumerator OpenAfterGuide(QuickStoreInfoData info)
    {
        // Looks again each frame until no guide is running; during the novice guide it does not
        // wait at all.
        while (GuideMgr.Instance.IsGuiding() && !Global.IsNoviceGuide())
            yield return null;
        if (UIManager.Instance.GetTopWinID() != WinID.QuickGiftBoxPanel)
            Open(info);
    }

    /// <summary>A gift box goes before the shop when one is due.</summary>
    public IEnumerator StartGiftBagCheck(QuickStoreInfoData info)
    {
        var boxes = QuickGiftBoxMgr.Instance;
        // Who taps again while the server thinks it over gets one answer.
        if (_isCheckingBox)
            yield break;
        if (boxes.IsActOnline() && boxes.NeedCheckPopup())
        {
            // Set before the request yields and cleared in finally, so an exception there cannot
            // leave it set and silence later offers of energy and money.
            _isCheckingBox = true;
            try
            {
                yield return boxes.RequestData((long)Pb.Scene.SceneQuickGiftTrigger);
            }
            finally
            {
                _isCheckingBox = false;
            }
            if (boxes.Data is { NeedPopup: true, ProductId.Length: > 0 })
            {
                // The gift box replaces the shop window: info is not opened, and OnClosePopup goes
                // along instead of its callback.
                FreeScreen.WhenFree(0, TaskPredicate, static () => UIManager.Instance.OpenWin(WinID.QuickGiftBoxPanel, static _ => FreeScreen.BeginPause(), new QuickGiftBoxPanelParams(OnClosePopup)), overPopups: true);
                yield break;
            }
        }
        OpenUnlessGiftBox(info);
    }

    private static bool TaskPredicate() => !GuideMgr.Instance.IsGuiding() && UIManager.Instance.GetTopWinID() is not (WinID.QuickStorePopup or WinID.UIBetCardReadyGoPanel);

    /// <summary>
    /// The callback runs only when the window closes without a result. QuickStorePopup closes with
    /// true after a purchase or on the way to the store, so neither triggers it.
    /// </summary>
    private static void Open(QuickStoreInfoData info) => UIManager.Open(WinID.QuickStorePopup, info, isServed =>
    {
        FreeScreen.BeginPause();
        if (isServed == null)
            info.Callback?.Invoke();
    });

    private static void OnClosePopup()
    {
        EventCenter.Invoke(EventNames.UpdateBetValueEvent);
        EventCenter.Invoke(EventNames.WheelStopAutoRoll);
        PassMgr.Instance.ShowUnlockPass();
    }

    /// <summary>The smallest pack that is enough. The callback gets nothing while nobody sells it.</summary>
    public IEnumerator GetQuickStoreProductItem(QuickStoreInfoData infoData, Action<ProductItemData?> callback)
    {
        // Null means no answer yet, which the loop below waits on. Without a service the list is
        // empty instead, so the wait ends at once and the callback gets null.
        List<ProductItemData>? list = null;
        IPurchaseService? service = null;
        yield return PurchaseMgr.Instance.GetService(found => service = found);
        if (service == null)
            list = [];
        else if (infoData.PropertyName == PropertyNames.Diamond)
            service.GetPayList((_, products) => list = products);
        else
            service.GetExchangeList((_, products) => list = products);
        while (list == null)
            yield return null;
        callback(FindProductItemData(infoData.PropertyName, infoData.ExpectValue, list));
    }

    public static ProductItemData? FindProductItemData(string propertyName, long expectValue, List<ProductItemData> list)
    {
        var candidates = list.FindAll(product => product.IsShowInStore && product.PropertyType == propertyName).OrderBy(static product => product.Num).ToList();
        // With packs of 100, 500 and 1000, a need of 300 finds 500. A need of 5000 is met by none,
        // so the largest, 1000, is offered; null comes back only when no shown pack has this
        // property.
        return candidates.Find(product => product.Num >= expectValue) ?? candidates.LastOrDefault();
    }
}
