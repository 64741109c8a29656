using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Who has done harm, and the warrants that make others hunt them.</summary>
public sealed class BadGuysMgr : MonoSingleton<BadGuysMgr>
{
    private const float Timeout = 10;

    public List<BadGuysData> weekList = [], totalList = [];
    private bool _isRequesting;

    /// <summary>The first tab is this week's. While the list is on its way, another wish for it is dropped.</summary>
    public void GetBadguysList(int tabIndex, Action<List<BadGuysData>>? callback)
    {
        if (!_isRequesting)
            StartRoutine(RequestBadGuys(tabIndex, callback));
    }

    /// <summary>After a failure the lists stay as they were.</summary>
    public IEnumerator RequestBadGuys(int tabIndex, Action<List<BadGuysData>>? callback)
    {
        JToken? reply = null;
        _isRequesting = true;
        try
        {
            yield return Post("tongji/list", null, answer => reply = answer);
        }
        finally
        {
            _isRequesting = false;
        }
        if (JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "list") is { } lists)
        {
            weekList = Read(lists, "week");
            totalList = Read(lists, "total");
        }
        var wanted = tabIndex == 0 ? weekList : totalList;
        wanted.Sort(static (a, b) => b.Hatred.CompareTo(a.Hatred));
        callback?.Invoke(wanted);
    }

    private static List<BadGuysData> Read(JToken lists, string name) => [.. JsonUtils.GetArray(lists, name).Select(static entry => new BadGuysData(entry))];

    /// <summary>Asks which kinds of warrants can be put on somebody.</summary>
    public static IEnumerator WarrantCheck(int puid, Action<JToken?> callback) => Post("tongji/checkTj", new WebForm { { "puid", puid } }, callback);

    public static IEnumerator WarrantUse(int puid, string propName, Action<bool> callback) =>
        Post("tongji/use", new WebForm { { "puid", puid }, { "tjProps", propName } }, reply => callback(JsonUtils.GetRequestRet(reply) == 0));

    private static IEnumerator Post(string path, WebForm? form, Action<JToken?> callback)
    {
        var operation = HTTP.SendRequest(path, form, false, Timeout);
        yield return operation;
        callback(operation.GetJsonData());
    }
}
