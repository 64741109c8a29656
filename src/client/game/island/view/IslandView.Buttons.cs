/*
 * Shows, prices, animates and hides the buttons over the parts and answers taps on them. On the
 * player's own island a tap leads to a build request or an offer of coins; on another's it
 * announces the chosen target through EventCenter. ShowButton gives a button its wobble, held by
 * part type in _btnsIdleTweenDict. PlayHideButtonAnimat ends the wobbles, whereas HideAllButton
 * only deactivates the nodes and leaves the entries.
 */
namespace Snoutkin.Client;

// The buttons over the parts.
public sealed partial class IslandView
{
    /// <summary>
    /// Seconds between two accepted taps on a target.
    /// </summary>
    private const double ClickPause = 3;
    private static readonly Vec2 Wide = new(1.03f, .97f), High = new(.97f, 1.03f);

    private readonly Dictionary<IslandPartType, Tween> _btnsIdleTweenDict = [];
    /// <summary>
    /// Minus infinity lets the first tap through, however early it comes.
    /// </summary>
    private double _lastClickTime = double.NegativeInfinity;

    public void SetButtonsRepairStatus()
    {
        var icon = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, "IslandIconRepair");
        foreach (var button in _islandPartButtonList)
            button.SetIcon(icon);
    }

    public void ShowRepairButtons()
    {
        // Without data there are no parts, and the buttons stay as they are.
        foreach (var part in _islandData?.PartDataList ?? [])
        {
            if (part.IsBroken || part.IsDestroyed)
                ShowRepairButton(part);
            else
                PartButton(part.Type).Node.SetActive(false);
        }
    }

    public void ShowRepairButton(IslandPartData part)
    {
        ShowPrice(part);
        ShowButton(part.Type);
    }

    /// <summary>
    /// Only the player's own island has prices; elsewhere, or without an IslandMgr, the button is
    /// given 0.
    /// </summary>
    private void ShowPrice(IslandPartData part) =>
        PartButton(part.Type).ShowPrice(_islandData?.IsSelf == true && IslandMgr.Instance is { } island ? island.PriceOf(part) : 0);

    /// <summary>A sale has begun or ended.</summary>
    public void RefreshPrices() => _islandData?.PartDataList.FindAll(static part => part.IsBroken || part.IsDestroyed).ForEach(ShowPrice);

    public void HideRepairButtons() => HideAllButton();

    public void HideAllButton()
    {
        foreach (var button in _islandPartButtonList)
            button.Node.SetActive(false);
    }

    /// <summary>For an attack: everything that stands can be aimed at.</summary>
    public void ShowButtonsWithAnimat()
    {
        if (_islandData == null)
        {
            Debug.LogWarning("show island button fail! island data not set.");
            return;
        }
        foreach (var part in _islandData.PartDataList)
        {
            // The button of a part that does not stand is left as it was, not hidden.
            if (!part.IsStanding)
                continue;
            // A target lies on its part; only the spanner hangs above.
            PartButton(part.Type).Node.Position = PartView(part.Type).MarkPosition;
            ShowButton(part.Type);
        }
        Utils.DelayCall(static () => GuideMgr.Instance.InvokeEvent(GuideEvent.AttackBtnShow), 1.2f);
    }

    private void ShowButton(IslandPartType type)
    {
        var button = PartButton(type).Node;
        button.SetActive(true);
        PlayIdleAnimat(type, button);
    }

    /// <summary>The chosen target's button goes at once, the others a little later.</summary>
    public void PlayHideButtonAnimat(IslandPartType type)
    {
        // The wobbles go first, since they would keep setting the scale while the buttons shrink
        // to zero. With the dictionary cleared, the next ShowButton starts a new wobble, which
        // also gives the button its size back.
        foreach (var wobble in _btnsIdleTweenDict.Values)
            wobble.Kill();
        _btnsIdleTweenDict.Clear();
        foreach (var part in Enum.GetValues<IslandPartType>())
        {
            var button = PartButton(part).Node;
            if (part == type)
                button.ScaleTo(Vec2.Zero, .35f);
            else
                button.ScaleTo(Vec2.Zero, .6f, Ease.InBack);
        }
    }

    public void PlayIdleAnimat(IslandPartType type, Node btnTrans)
    {
        // A button that is shown twice keeps its first wobble, so two tweens never fight over one
        // scale.
        if (_btnsIdleTweenDict.ContainsKey(type))
            return;
        (btnTrans.Scale, btnTrans.Rotation) = (Wide, 0);
        // Starts and ends at Wide, so the loop closes without a jump; one round takes 1.2 seconds.
        _btnsIdleTweenDict[type] = Tween.Sequence(btnTrans.ScaleTo(High, .6f), btnTrans.ScaleTo(Wide, .6f)).Loop();
    }

    public void OnPartButtonClick(IslandPartData part)
    {
        AudioPlayer.Play(AudioNames.UIClick);
        if (_islandData?.IsSelf == true)
        {
            long missing = GetBuildLackMoney(part);
            // With a price of 500 and 450 coins 50 are missing and coins are offered. With 500
            // coins nothing is missing and the build is requested.
            if (missing >= 1)
                IslandMgr.OfferCoins(missing);
            else if (IslandMgr.Instance.RequestBuild(part))
                // A second tap would ask again.
                PartButton(part.Type).Node.SetActive(false);
            // Own parts never reach the pause below; it holds for targets only.
            return;
        }
        // Measured from the last accepted tap, so taps that are turned down do not make the pause
        // longer. Unscaled time keeps it the same when the game's time is slowed.
        if (GameTime.UnscaledNow - _lastClickTime < ClickPause)
            return;
        _lastClickTime = GameTime.UnscaledNow;
        Debug.Log("island part button clcked....");
        EventCenter.Invoke(EventNames.OnIslandPartSelected, part);
    }

    /// <summary>Below 1 when the player can pay what stands on the button.</summary>
    public static long GetBuildLackMoney(IslandPartData part)
    {
        long price = IslandMgr.Instance.PriceOf(part);
        Debug.Log($"--------> GetBuildLackMoney lv: {part.Lv} IsBroken: {part.IsBroken} price: {price}");
        return price - Global.UserData.Money.Value;
    }
}
