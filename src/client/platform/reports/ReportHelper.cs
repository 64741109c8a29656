using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sends what players do to the data centre: one request for each record, and a lost one is lost.</summary>
public static class ReportHelper
{
    private const string logTag = "[ReportHelper]";
    private const string FormType = "application/x-www-form-urlencoded";

    public static void ReportUserAction(ReportData_UserAction data) => ReportToDataCenter(data);

    public static void ReportToDataCenter(ReportDataBase data)
    {
        if (GameConfig.ReportCgi.Length > 0)
            CoroutineProxy.Start(Report(data.TableName, data.GetReportString()));
    }

    private static IEnumerator Report(string tableName, string infoStr)
    {
        var form = new WebForm { { "type", tableName }, { "info", infoStr } };
        // The record names player and device, so the log gets its table alone.
        Debug.Log($"{logTag} url: {GameConfig.ReportCgi}: {tableName}");
        using var call = WebCall.Send(new WebPost(GameConfig.ReportCgi, form.ToBytes(), FormType, [], (int)GameConfig.DefaultTimeout));
        yield return Wait.Until(() => call.IsDone);
        Debug.Log(NetworkUtils.IsWebRequestSuccess(call) ? $"{logTag} report success!" : $"{logTag} {call.Error}");
    }
}
