namespace Snoutkin.Client;

/// <summary>The door to the shop in the browser. It is always open, so it shows no time.</summary>
public sealed class WebShopData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("2", "21", "0");
        IsStopDetail = true;
    }

    public override string RemainTimeText => "";
    public override void HandleEntranceClick() => Jump(JumpType.WebShop);
}
