using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Who has done harm, and the warrants that make others hunt them.</summary>
public sealed class BadGuysMgr : MonoSingleton<BadGuysMgr>
{
    public List<BadGuysData> weekList = [], totalList = [];
    private readonly Turn _request = new();

    /// <summary>False until the servers have answered once: an empty list says nothing then.</summary>
    public bool IsKnown { get; private set; }

    /// <summary>The first tab is this week's.</summary>
    public void GetBadguysList(int tabIndex, Action<List<BadGuysData>>? callback) => StartRoutine(_request.Take(() => RequestBadGuys(tabIndex, callback)));

    /// <summary>After a failure the lists stay as they were.</summary>
    public IEnumerator RequestBadGuys(int tabIndex, Action<List<BadGuysData>>? callback) => HTTP.Ask("tongji/list", null, (_, reply) =>
    {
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

    private static List<BadGuysData> Read(JToken lists, string name) => [.. JsonUtils.GetArray(lists, name).Select(static entry => new BadGuysData(entry))];

    /// <summary>Asks which kinds of warrants can be put on somebody.</summary>
    public static IEnumerator WarrantCheck(int puid, Action<JToken?> callback) =>
        HTTP.Ask("tongji/checkTj", new WebForm { { "puid", puid } }, (_, reply) => callback(reply), isTold: false);

    public static IEnumerator WarrantUse(int puid, string propName, Action<bool> callback) =>
        HTTP.Ask("tongji/use", new WebForm { { "puid", puid }, { "tjProps", propName } }, (ret, _) =>
        {
            if (ret == (int)ERROR.ErrWantedTargetFail)
                TopTip.Show(Language.GetText("BadGuys.Warrant.BadGuy.Wanted"));
            callback(ret == 0);
        }, ownCode: (int)ERROR.ErrWantedTargetFail);
}
