namespace Snoutkin.Client;

/// <summary>The door to the choice of packs.</summary>
public sealed class ChooseOneEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "21");

    public override void HandleEntranceClick() => CoroutineProxy.Start(ChooseOneMgr.Instance.RequestData(0, static isDone =>
    {
        if (!isDone)
            TopTip.Show(Language.GetText("Common.BadNetwork.Tips1"), 2);
        else if (!ChooseOneMgr.Instance.Data.IsComplete)
            TopTip.Show("activity config had problem!", 2);
        else
            UIManager.Open(WinID.ChooseOnePopup);
    }));
}
