using System.Collections;

namespace Snoutkin.Client;

// What the server hears of the novice guide.
public sealed partial class GuideMgr
{
    private const int SkipStep = 57;

    public void ReportGuide(int step, int isComplete) => StartRoutine(ReportGuideFinish(step, isComplete));

    public static IEnumerator ReportGuideFinish(int step, int isComplete) => SendReport(GuideReport.Now().ToForm(step, isComplete == 1), null);

    /// <param name="onEnd">Told whether the server has taken the report.</param>
    public static IEnumerator SendReport(WebForm form, Action<bool>? onEnd, bool tellsPlayer = true)
    {
        Debug.Log("ReportGuideFinish:" + form.First().Value);
        return HTTP.Ask("guideV2/report", form, reply => onEnd?.Invoke(reply != null), tellsPlayer);
    }

    public static string GetBuildingSt() =>
        string.Join(',', Global.UserData.IslandData.PartDataList.Select(static part => $"{part.Lv}_{(int)part.St}_0"));

    public void ShowSkipPopup() => StartRoutine(SkipStepReport());

    /// <summary>For testers: the next start of the game begins behind the novice guide.</summary>
    public static IEnumerator SkipStepReport()
    {
        var report = GuideReport.Now() with { Island = 2, Money = 1_365_000, Energy = 40 };
        yield return SendReport(report.ToForm(SkipStep, isComplete: true), null);
        Utils.QuitGame();
    }
}
