/*
 * Loads the extra bet button into the play button's container and decides when it shows.
 * CreatePlayButtonView runs CreateSVIPUpBetBtn last, once the container exists; after that, bet,
 * premium and activity events lead to RefreshSVIPUpBetBtn, which asks IsSVIPBetShow afresh. A tap
 * announces SVIPBetEvent and then hides the button until a later refresh.
 */
using System.Collections;

namespace Snoutkin.Client;

// The button with which premium players go beyond the highest bet.
public sealed partial class UIPlayButton
{
    private const string BetBlast = "betBlast";

    private Button? _svipUpBetBtn;
    private SnoutkinSvipSwitchConfigAry? _svipSwitchConfigAry;

    private IEnumerator CreateSVIPUpBetBtn()
    {
        var request = GameAssetsManager.LoadAsset<Template>("Assets/PlayButton/SVIPUpBetBtn");
        yield return Wait.Until(request.IsLoadComplete);
        _svipUpBetBtn = (request.GetAsset(0) as Template)?.Create(_containerTrans).Get<Button>();
        if (_svipUpBetBtn == null)
            yield break;
        _svipUpBetBtn.OnClick += OnSVIPUpBetHandle;
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinSvipSwitchConfigAry>("SnoutkinSvipSwitch.bytes", table => _svipSwitchConfigAry = table);
        RefreshSVIPUpBetBtn();
    }

    private void RefreshSVIPUpBetBtn()
    {
        if (_svipUpBetBtn.IsAlive())
            _svipUpBetBtn.Node.SetActive(IsSVIPBetShow());
    }

    /// <summary>
    /// Asks 0.1 seconds after the event, so the answer reflects the activity data as it stands
    /// then.
    /// </summary>
    private void RefreshSVIPUpBetBtnSoon() => Utils.DelayCall(RefreshSVIPUpBetBtn, 0.1f);

    private void OnBetChangeEvent()
    {
        if (Global.UserData.IsSVIP)
            RefreshSVIPUpBetBtn();
        else
            Debug.Log("[UIPlayButton] OnBetChangeEvent isSVIP is False");
    }

    /// <summary>Not during a bet blast, which has multipliers of its own.</summary>
    private bool IsSVIPBetShow()
    {
        // One row with Bet off is enough to hide the button; a table that has not arrived gives
        // null, which hides nothing.
        if (!Global.UserData.IsSVIP || _svipSwitchConfigAry?.Ary.Any(static row => !row.Bet) == true)
            return false;
        var activities = ActivityCenterMgr.Instance;
        // A blast counts as running while it has seconds left or is in the trigger list.
        return activities.GetActivityData(BetBlast) is not { LeftSecond: > 0 } && !activities.triggerActivityList.Exists(static a => a.ID == BetBlast);
    }

    private void OnSVIPUpBetHandle()
    {
        Debug.Log("OnSVIPUpBetHandle");
        EventCenter.Invoke(EventNames.SVIPBetEvent);
        Utils.DelayCall(() => _svipUpBetBtn?.Node.SetActive(false), 0.1f);
    }
}
