namespace Snoutkin.Client;

// The sum falls before the island with the sheet that tells of it. Its coins fly to the counter, which comes back with the wheel.
public sealed partial class UIAttackView
{
    [Child("Sum")] private Node _sumNode = null!;
    [Child("SumPrefab")] private Template _sumPrefab = null!;
    private StealTargetMoney? _sum;

    private void ShowSum(AttackResultData result)
    {
        if (result.Haul <= 0)
            return;
        _sum = _sumPrefab.Create<StealTargetMoney>(_sumNode);
        _sum.SetMoneyAndMultiple(result.Haul, result.Multiple);
        if (!result.IsBlocked)
            _sum.ShowHeap();
        _sum.PlayGain();
    }

    private void ThrowCoins()
    {
        if (_sum is not { } sum)
            return;
        sum.PlayHaul(0);
        _sumNode.ScaleTo(0, .3f, Ease.InBack).After(.4f);
        if (CommonAnimationHelper.Instance.GetTarget(PropertyNames.Money) is { } counter)
            CoinHaul.Throw(Global.Canvas.Top.Node, sum.Node.Position, counter);
    }
}
