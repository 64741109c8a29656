using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What is kept of the guide, here and on the server.
public sealed partial class NoviceGuideMgr
{
    private const int FirstMilestone = 2;
    private const float RetrySeconds = 5;

    private static string ProgressKey => "NoviceGuideData_" + Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
    private static string BindKey => "newguest_showbind" + Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);

    private int reportStep;
    private bool _isHandingOver;

    public void SaveGuideProgress(bool isComplete)
    {
        // The last report must arrive, so it has a way of its own.
        if (!isComplete)
            GuideMgr.Instance.ReportGuide(GuideStep, 0);
        reportStep = GetReportStep();
        isStarGuide = true;
        if (!isComplete && IsMilestone(GetCurrentStepData()))
            ActionReport(reportStep.ToString(CultureInfo.InvariantCulture));
        KeepProgress(isComplete);
    }

    /// <summary>Written at every step, and while the player plays freely.</summary>
    public void KeepProgress(bool isComplete = false)
    {
        var player = Global.UserData;
        var record = new JObject
        {
            ["step"] = GuideStep,
            ["money"] = player.Money.realValue,
            ["star"] = player.Star.realValue,
            ["energy"] = player.Energy.realValue,
            ["shield"] = player.Shield.realValue,
            ["cur_orbelle"] = player.IslandData.IslandId,
            ["isComplete"] = isComplete,
            ["building"] = string.Join(',', player.IslandData.PartDataList.Select(static part => $"{(int)part.Type}_{part.Lv}_{(int)part.St}")),
        };
        UserPrefs.SetString(ProgressKey, record.ToString(Formatting.None));
        if (isComplete)
            UserPrefs.SetString(BindKey, "2");
        UserPrefs.Save();
    }

    private static bool IsMilestone(JToken? step) => JsonUtils.GetInt(step, "guideStep") == 1;

    /// <summary>The pages of the comic are the first two milestones.</summary>
    public int GetReportStep() => FirstMilestone + GuideConfig.Instance.GetGuideInfos().Take(GuideStep).Count(IsMilestone);

    public static void ActionReport(string step) => ReportHelper.ReportToDataCenter(new ReportDataBase("t_novice_step", DescribeLogin(), step));

    private static string DescribeLogin() => Global.loginType switch
    {
        LoginType.Apple => "2",
        LoginType.Facebook => "1",
        _ => "0",
    };

    /// <summary>Puts the player back to where the guide was left.</summary>
    public void RestoreGuideProgress()
    {
        BelongTo(Global.UserData.Uid);
        if (JsonUtils.Parse(UserPrefs.GetString(ProgressKey)) is not JObject record)
            return;
        if (JsonUtils.GetBool(record, "isComplete"))
        {
            // The server says otherwise: the last report was lost, and with it all that the player has won.
            RestoreAmounts(record);
            RestoreIsland(SavedIsland(record));
            Global.UserData.Guide = 1;
            HandOver();
            return;
        }
        _step = FindResumeStep(JsonUtils.GetInt(record, "step"));
        Debug.Log("[NoviceGuide] goes on at step " + _step);
        RestoreAmounts(record);
        var parameters = ParametersOf(GetCurrentStepData());
        if (JsonUtils.GetInt(parameters, "energy") is > 0 and var energy)
            Global.UserData.Energy.Value = energy;
        bool hasIsland = JsonUtils.GetJson(parameters, "orbelle") is JObject;
        RestoreIsland(hasIsland ? (JObject)JsonUtils.GetJson(parameters, "orbelle")! : SavedIsland(record));
        isIslandComplete = hasIsland || Global.UserData.IslandData.IsComplete;
    }

    /// <summary>Steps that cannot begin anew lead to a neighbour that can.</summary>
    private int FindResumeStep(int step)
    {
        step = Math.Max(1, step);
        while (step > 1 && JsonUtils.GetBool(GetStepDataByIdx(step), "backStep"))
            step--;
        while (JsonUtils.GetBool(GetStepDataByIdx(step), "nextStep"))
            step++;
        return step;
    }

    /// <summary>The guide counts these itself until the server has heard of them: what the server says before is out of date.</summary>
    public HashSet<string> GetOwnAmounts() => Global.IsNoviceGuide() || _isHandingOver
        ? [PropertyNames.Money, PropertyNames.Star, PropertyNames.Energy, PropertyNames.Shiled]
        : [];

    private static void RestoreAmounts(JObject record)
    {
        var player = Global.UserData;
        player.Money.Value = JsonUtils.GetLong(record, "money");
        player.Star.Value = JsonUtils.GetLong(record, "star");
        player.Energy.Value = JsonUtils.GetLong(record, "energy");
        player.Shield.Value = JsonUtils.GetLong(record, "shield");
    }

    /// <summary>The island's view may have its data already, and follows only those.</summary>
    private static void RestoreIsland(JObject record)
    {
        if (JsonUtils.GetInt(record, "cur_orbelle") == Global.UserData.IslandData.IslandId)
            Global.UserData.IslandData.RefreshWithJsonData(record);
        else
            Global.UserData.SetIsland(record);
    }

    private static JObject SavedIsland(JObject record)
    {
        string[] parts = JsonUtils.GetString(record, "building").Split(',');
        return new JObject
        {
            ["cur_orbelle"] = JsonUtils.GetInt(record, "cur_orbelle", 1),
            ["star"] = Global.UserData.Star.Value,
            ["shield"] = Global.UserData.Shield.Value,
            ["building"] = new JArray(Enumerable.Range(0, IslandData.PartCount).Select(i => ReadPart(parts.ElementAtOrDefault(i)))),
        };
    }

    private static JObject ReadPart(string? text)
    {
        string[] fields = text?.Split('_') ?? [];
        int Field(int at) => int.TryParse(fields.ElementAtOrDefault(at), NumberStyles.None, CultureInfo.InvariantCulture, out int value) ? value : 0;
        return new JObject { ["lv"] = Math.Min(Field(1), IslandPartData.MaxLevel), ["st"] = Math.Min(Field(2), (int)IslandPartSt.Destroyed) };
    }

    /// <summary>Tells the server what the player has won, until it has heard: from then on its amounts count.</summary>
    public Routine HandOver() => CoroutineProxy.Start(SendUntilTaken(GuideStep, GuideReport.Now()));

    private IEnumerator SendUntilTaken(int step, GuideReport report)
    {
        _isHandingOver = true;
        try
        {
            for (bool isTaken = false; !isTaken;)
            {
                // Two reports of one moment would be taken for one that was sent twice.
                yield return null;
                yield return GuideMgr.SendReport(report.ToForm(step, isComplete: true), taken => isTaken = taken, tellsPlayer: false);
                if (!isTaken)
                    yield return Yielders.GetWaitForSeconds(RetrySeconds);
            }
            // Only now does the server know what is open on the new island.
            CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
            // The welcome letter waits: the menu's mark says so.
            CoroutineProxy.Start(MessageCenterMgr.Instance.RequestMailList(null));
        }
        finally
        {
            _isHandingOver = false;
        }
    }
}
