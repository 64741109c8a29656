/*
 * Fills islandConfigDict, which maps an island's number to its name data. A login first writes the
 * built-in texts, then GetIslandConfig requests the online table, whose rows only add numbers that
 * are still missing. The same routine then requests the discount table, which starts the
 * discount's own loading.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the islands are called.
public sealed partial class IslandMgr
{
    private const string BaseLanguage = "en-us";
    private const int RowsAtOnce = 51;

    public readonly Dictionary<int, IslandConfigData> islandConfigDict = [];

    private void OnLoginSuccHandler(object? _)
    {
        Debug.Log("[IslandMgr] OnLoginSuccHandler");
        var names = Language.GetArray("Island.Name", 1);
        Debug.Log("names: " + names.Length);
        islandConfigDict.Clear();
        // Island numbers begin at 1 and the array at 0, so names[0] belongs to island 1.
        for (int i = 0; i < names.Length; i++)
            islandConfigDict[i + 1] = new IslandConfigData(i + 1, names[i]);
        StartRoutine(GetIslandConfig());
    }

    public IEnumerator GetIslandConfig()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.IslandNameListConfig, IslandNameConfigHandler);
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinIslandDiscount, IslandDiscountConfigLoadedHandler);
    }

    private void IslandNameConfigHandler(object? table) => StartRoutine(InitNameList(table as Pb.IslandOnlineNameListConfigAry));

    /// <summary>The table knows islands that are newer than the built-in texts.</summary>
    public IEnumerator InitNameList(Pb.IslandOnlineNameListConfigAry? table)
    {
        if (table == null)
            yield break;
        string wanted = NetworkParam.GetReportLang().Replace('_', '-');
        // The comparison is exact, so a code like "pt_BR" has to become "pt-BR" first. A language
        // without any row falls back to the base language.
        string language = table.ary.Exists(row => row.lang == wanted) ? wanted : BaseLanguage;
        Debug.Log("InitNameList targetLang:" + language);
        for (int i = 0; i < table.ary.Count; i++)
        {
            // TryAdd leaves an existing entry alone, so a built-in name wins over an online one.
            if (table.ary[i].lang == language)
                islandConfigDict.TryAdd(table.ary[i].id, new IslandConfigData(table.ary[i]));
            // Spreads the work over time: 120 rows pause after the 51st and the 102nd, about one
            // second in all.
            if ((i + 1) % RowsAtOnce == 0)
                yield return Yielders.GetWaitForSeconds(.5f);
        }
    }
}
