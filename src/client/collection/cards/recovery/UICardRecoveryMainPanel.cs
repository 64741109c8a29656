/*
 * Shows the boxes of the event and the player's star total, and leads on to the help and exchange
 * windows. On opening and on renewal Ask first refreshes the album, then has CardRecoveryMgr load
 * the event data; InitView draws the result, or closes the window if something is missing. Beside
 * this, ShowExpire renews the remaining time each second. A box's button opens the exchange panel
 * with that box as its parameter.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Boxes for spare cards.</summary>
public sealed class UICardRecoveryMainPanel : UIWin
{
    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/Total")] private Text _tailText = null!;
    [Child("Panel/Content/Expire")] private Text _expire = null!;
    [Child("Panel/Content/Boxes")] private Node _content = null!;
    private List<UICardRecoveryBoxItem> _boxs = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _boxs = _content.GetAllInChildren<UICardRecoveryBoxItem>();
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICardRecoveryHelp);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Hidden until InitView has data, so that boxes from an earlier opening don't show while
        // the requests run.
        _boxs.ForEach(static box => box.Node.SetActive(false));
        StartRoutine(ShowExpire());
        Ask();
    }

    protected internal override void OnRenew() => Ask();

    /// <summary>
    /// The album comes first because InitMain builds the card set, and with it the star total, from
    /// the album's cards.
    /// </summary>
    private void Ask() => GuardCardMgr.Instance.GetGuardCardInfo(_ =>
    {
        // The answer can arrive after the window has been closed or destroyed, and then no
        // coroutine may be started on it.
        if (this.IsAlive() && IsActiveAndEnabled)
            StartRoutine(CardRecoveryMgr.Instance.InitMain(new CardRecoveryBoxInfoReq { ChangeRedStatus = true }, InitView));
    }, false);

    private IEnumerator ShowExpire()
    {
        while (true)
        {
            // Before InitMain has run for the first time there is no activity and the text is
            // empty. A later round of this loop picks it up.
            _expire.Content = CardRecoveryMgr.Instance.ActionData?.RemainTimeText ?? "";
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void InitView()
    {
        if (CardRecoveryMgr.Instance is not { IsValid: true, Boxs: { } boxes, Cards: { } cards })
        {
            CloseWithoutParam();
            return;
        }
        _tailText.Content = StringUtils.FormatLanguage("CardRecovery.TotalStar.TailText", cards.StarTotal);
        // The slots in the window set the limit: with 3 boxes and 4 slots the last slot is hidden,
        // and a box beyond the last slot isn't shown.
        for (int i = 0; i < _boxs.Count; i++)
        {
            _boxs[i].Node.SetActive(boxes.GetBoxInfo(i) != null);
            if (boxes.GetBoxInfo(i) is { } box)
                _boxs[i].InitView(box, cards.StarTotal);
        }
    }
}

/// <summary>One box: its price in stars, and how often it was taken.</summary>
public sealed class UICardRecoveryBoxItem : Component
{
    [Child("Icon")] private RewardPreviewItem _icon = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Times")] private Text _exchangeText = null!;
    [Child("Locked")] private Text _starGray = null!;
    [Child("Take")] private Button _button = null!;
    [Child("Take/Text")] private Text _starText = null!;
    private CardRecoveryBoxInfo _box = null!;

    protected override void Awake()
    {
        _icon.DisableClick();
        // _box is read at the tap, not when the handler is added, so the panel gets the box that
        // InitView set last.
        _button.OnClick += () => UIManager.Open(WinID.UICardRecoveryExchangePanel, _box);
    }

    public void InitView(CardRecoveryBoxInfo box, long stars)
    {
        _box = box;
        _nameText.Content = PropertyUtils.GetShopProductName(PropertyNames.LuckyBox, box.BoxID);
        _exchangeText.Content = StringUtils.FormatLanguage("CardRecovery.BoxItem.Exchange.Text", box.Times, box.Limit);
        _starText.Content = StringUtils.Format("{0}", box.Star);
        _icon.SetItem(new RewardItemData(PropertyNames.LuckyBox, 1, 1, box.BoxID));
        // Orbelle is the lowest island id on which the box can be taken. If it is 5, a player on
        // island 4 finds it locked and one on island 5 doesn't.
        bool isLater = Global.UserData.IslandData.IslandId < box.Orbelle;
        _starGray.Node.SetActive(isLater);
        _starGray.Content = StringUtils.FormatLanguage("CardRecovery.BoxItem.Unlock.Text", box.Orbelle);
        // Any one of three reasons locks the button: the island, the stars or the limit. Exactly
        // 10 stars are enough for a price of 10, while 3 exchanges with a limit of 3 are the end.
        Utils.SetButtonLocked(_button, isLater || stars < box.Star || box.Times >= box.Limit);
    }
}

/// <summary>What the event is about.</summary>
public sealed class UICardRecoveryHelp : UIWin
{
}
