using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Who has done harm, and the warrants that make others hunt them.</summary>
public sealed class BadGuysMgr : MonoSingleton<BadGuysMgr>
{
    public List<BadGuysData> weekList = [], totalList = [];
    private bool _isRequesting;

    /// <summary>False until the servers have answered once: an empty list says nothing then.</summary>
    public bool IsKnown { get; private set; }

    /// <summary>The first tab is this week's. Whoever asks while the list is on its way shares it: a window that was opened anew waits for it too.</summary>
    public void GetBadguysList(int tabIndex, Action<List<BadGuysData>>? callback)
    {
        StartRoutine(_isRequesting ? Share() : RequestBadGuys(tabIndex, callback));

        IEnumerator Share()
        {
            yield return Wait.While(() => _isRequesting);
            callback?.Invoke(tabIndex == 0 ? weekList : totalList);
        }
    }

    /// <summary>After a failure the lists stay as they were.</summary>
    public IEnumerator RequestBadGuys(int tabIndex, Action<List<BadGuysData>>? callback)
    {
        _isRequesting = true;
        return HTTP.Ask("tongji/list", null, (_, reply) =>
        {
            _isRequesting = false;
            if (JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "list") is { } lists)
            {
                weekList = Read(lists, "week");
                totalList = Read(lists, "total");
                IsKnown = true;
            }
            var wanted = tabIndex == 0 ? weekList : totalList;
            wanted.Sort(static (a, b) => b.Hatred.CompareTo(a.Hatred));
            callback?.Invoke(wanted);
        });
    }

    private static List<BadGuysData> Read(JToken lists, string name) => [.. JsonUtils.GetArray(lists, name).Select(static entry => new BadGuysData(entry))];

    /// <summary>Asks which kinds of warrants can be put on somebody.</summary>
    public static IEnumerator WarrantCheck(int puid, Action<JToken?> callback) =>
        HTTP.Ask("tongji/checkTj", new WebForm { { "puid", puid } }, (_, reply) => callback(reply), isTold: false);

    public static IEnumerator WarrantUse(int puid, string propName, Action<bool> callback) =>
        HTTP.Ask("tongji/use", new WebForm { { "puid", puid }, { "tjProps", propName } }, reply => callback(reply != null), isTold: false);
}
