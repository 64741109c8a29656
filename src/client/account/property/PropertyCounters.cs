/*
 * Shows amounts the player owns. UserPropertyDisplayNode sets its number at once when enabled and
 * then runs to each amount its event brings, while StoreUserAssetNode leaves the choice between
 * its two nodes to its callers.
 */
namespace Snoutkin.Client;

/// <summary>A counter that follows one property.</summary>
public sealed class UserPropertyDisplayNode : Component
{
    [FromTemplate] private string _propertyName = "";
    [FromTemplate] private string _eventName = "";
    [FromTemplate] private UserAssetNode _assetNode = null!;

    protected override void Awake() => this.Hear(_eventName, OnValueChanged);

    protected override void OnEnable() => _assetNode.SetValue(Global.UserData.GetUserPropertyData(_propertyName).ValueOnShow);

    private void OnValueChanged(object? value)
    {
        // Only a boxed long matches; an event that carries an int leaves the counter as it is.
        if (value is long amount)
            _assetNode.TweenTo(amount);
    }
}

/// <summary>The shop's head: coins or energy, as the open page needs.</summary>
public sealed class StoreUserAssetNode : Component
{
    [FromTemplate] private Node _moneyGo = null!;
    [FromTemplate] private Node _energyGo = null!;

    protected override void Awake()
    {
        // Both start hidden, so a page has to turn on what it needs.
        SetMoneyVisible(false);
        SetEnergyVisible(false);
    }

    public void SetMoneyVisible(bool visible) => _moneyGo.SetActive(visible);
    public void SetEnergyVisible(bool visible) => _energyGo.SetActive(visible);
}
