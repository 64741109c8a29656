/*
 * Shows one step of the recharge ladder and claims its reward. SetData fills the row and sets the
 * status that decides what a click does: a step not reached passes the click to the view's
 * callback, a claimable one asks the server. The answer comes back to OnClaimed, which shows the
 * goods and redraws the buttons.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One step of the ladder: what it takes, what it gives, and whether it has been taken.</summary>
public sealed class ActivityCenter_RechargeItem : Component
{
    private const int NotReached = 0, Claimable = 1, Taken = 2;

    [Child("Title")] private Text _titleText = null!;
    [Child("Items")] private Node _itemsTrans = null!;
    [Child("Item")] private Template _itemPrefab = null!;
    [Child("Claim")] private Button _claimButton = null!;
    [Child] private Button _cellButton = null!;
    [Child("Claimed")] private Node _claimed = null!;

    private readonly List<RewardPreviewItem> _items = [];
    private Action<int>? _cellClickedCallback;
    private int _status, _index;

    protected override void Awake()
    {
        _cellButton.OnClick += OnCellClicked;
        _claimButton.OnClick += OnClaimButtonClicked;
    }

    public void SetCellClickedCallback(Action<int> callback) => _cellClickedCallback = callback;

    public void SetData(JToken tier, string currency, int status, int index)
    {
        (_status, _index) = (status, index);
        _titleText.Content = StringUtils.Format("{0} {1}{2}", Language.GetText("Recharge.TotalPay"), JsonUtils.GetInt(tier, "dollar"), currency);
        new RewardData(PropertyUtils.ParseRewardJson(JsonUtils.GetJson(tier, "reward"))).ShowByAutoLoadPreviewItem(_itemPrefab, _itemsTrans, _items);
        RefreshButtonStatus();
    }

    private void OnCellClicked()
    {
        // Only a step that is not reached reacts to a click on the cell; claiming needs the
        // button.
        if (_status == NotReached)
            _cellClickedCallback?.Invoke(_index);
    }

    private void OnClaimButtonClicked()
    {
        if (_status == NotReached)
        {
            OnCellClicked();
            return;
        }
        // Keeps a second tap from sending a second claim; RefreshButtonStatus frees the button
        // again if the claim failed.
        _claimButton.Interactable = false;
        StartRoutine(ActivityCenterMgr.Instance.RequestActivityReward(ActivityName.Recharge, _index, OnClaimed));
    }

    private void OnClaimed(JToken? reply)
    {
        // The goods are shown before the check for life, so they appear even when the row is gone
        // by then.
        if (reply != null)
            new RewardDisplayInfo(JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "reward")).Display();
        if (!this.IsAlive())
            return;
        _status = reply != null ? Taken : _status;
        RefreshButtonStatus();
    }

    public void RefreshButtonStatus()
    {
        _claimed.SetActive(_status is not (NotReached or Claimable));
        _claimButton.Node.SetActive(_status != Taken);
        // A step not reached keeps a working button, because its click leads to the recharge
        // dialog.
        _claimButton.Interactable = _status != Taken;
        Utils.SetGreyStatusRecursively(_claimButton.Node, _status != NotReached);
    }
}
