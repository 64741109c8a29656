using System.Globalization;

namespace Snoutkin.Client;

public enum SkinUISkinType
{
    None = 0,

    /// <summary>A bundle with pictures and templates.</summary>
    AssetBundle = 1,

    /// <summary>Single pictures from the content server.</summary>
    Image = 2,
}

/// <summary>A row of the skin table: which skin a key wears, and when.</summary>
public sealed record SkinUIConfigDataItem(string SkinKey, string SkinName, string Version, long StartTimeStamp, long EndTimeStamp, int SkinType);

/// <summary>Says which skin is in force for a key.</summary>
public sealed class SkinUIConfigData
{
    private readonly List<SkinUIConfigDataItem> _dataList = [];
    private readonly Dictionary<string, string> _actionSkinDic = [];

    /// <summary>The table has been loaded after the login.</summary>
    public bool IsLoad { get; private set; }

    public void ParseConfig(Pb.CommonSkinKeyNameConfigAry table)
    {
        foreach (var row in table.ary)
            _dataList.Add(new SkinUIConfigDataItem(row.skinkey, row.skinname, row.version, row.startTimestamp, row.endTimestamp, row.skinType));
        IsLoad = true;
    }

    /// <summary>What an activity says about its own key comes before the table.</summary>
    public void SetActSkinNameCfg(string actName, string skinId) => _actionSkinDic[actName] = skinId;

    public string GetSkinName(string skinKey) =>
        _actionSkinDic.GetValueOrDefault(skinKey) is { Length: > 0 } name ? name : FindValid(skinKey)?.SkinName ?? "";

    public bool CheckSkinValid(string skinKey) => FindValid(skinKey) != null;

    /// <summary>When the table's present skin for the key is over, in Unix seconds; 0 without one.</summary>
    public long GetSkinEnd(string skinKey) => FindValid(skinKey)?.EndTimeStamp ?? 0;

    public SkinUISkinType GetSkinType(string skinKey) => (SkinUISkinType)(_dataList.Find(d => d.SkinKey == skinKey)?.SkinType ?? 0);

    private SkinUIConfigDataItem? FindValid(string skinKey)
    {
        long now = NewDays.LocalTimeStamp;
        return _dataList.Find(d => d.SkinKey == skinKey && d.StartTimeStamp <= now && now < d.EndTimeStamp
            && (d.Version.Length == 0 || IsNewer(GameConfig.Version, d.Version)));
    }

    /// <summary>Compares dotted versions. What is none is never older.</summary>
    private static bool IsNewer(string version, string than)
    {
        if (Numbers(version) is not { } mine || Numbers(than) is not { } others)
            return false;
        for (int i = 0; i < Math.Max(mine.Length, others.Length); i++)
            if (mine.ElementAtOrDefault(i) is var own && others.ElementAtOrDefault(i) is var other && own != other)
                return own > other;
        return false;
    }

    private static int[]? Numbers(string version)
    {
        var parts = version.Split('.');
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }
}
