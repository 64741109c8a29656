using System.Collections;

namespace Snoutkin.Client;

/// <summary>The door to the choice of packs.</summary>
public sealed class ChooseOneEntranceData : ActivityData
{
    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "21");

    public override void HandleEntranceClick() => GameStateUtils.DisableInputUntil(JumpInfoHelper.Lead(Open));

    /// <summary>On a slow line the window would otherwise come over whatever the player does by then.</summary>
    private static IEnumerator Open()
    {
        bool isAnswered = false;
        yield return ChooseOneMgr.Instance.RequestData(0, isDone => isAnswered = isDone);
        if (!isAnswered)
            TopTip.Show(Language.GetText("Common.BadNetwork.Tips1"), 2);
        else if (!ChooseOneMgr.Instance.Data.IsComplete)
            TopTip.Show("activity config had problem!", 2);
        else
            yield return UIManager.Instance.OpenWin(WinID.ChooseOnePopup);
    }
}
