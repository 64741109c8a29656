using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The player's function cards of one kind. Each ends at a time of its own.</summary>
public sealed class FunctionCardData
{
    public const string CoinIcon = "FunctionCardIconCoinX";

    /// <summary>When each card ends, in server seconds, the first one first.</summary>
    private readonly List<long> _expireList = [];

    public FunctionCardData(string key, string iconName, int num, int multiple)
    {
        (this.key, this.iconName, this.num, this.multiple) = (key, iconName, num, multiple);
        if (iconName.Contains(CoinIcon, StringComparison.Ordinal)
            && int.TryParse(iconName.Replace(CoinIcon, ""), NumberStyles.None, CultureInfo.InvariantCulture, out int factor))
            this.multiple = factor;
    }

    /// <summary>The kind, as the player's properties name it.</summary>
    public string key { get; }
    public string iconName { get; }
    public int num { get; private set; }

    /// <summary>How many times over a coin slot pays.</summary>
    public int multiple { get; }

    /// <summary>Seconds until the first card ends; 0 or less without any.</summary>
    public int LeftTime => (int)(GetCurExpire() - Now);

    private static long Now => GameManager.Instance.gameSocket.GetServerTimeSeconds();

    public long GetCurExpire() => _expireList.FirstOrDefault();
    public List<long> GetExpireList() => _expireList;

    public void AddFunctionCard(long expire)
    {
        _expireList.Add(expire);
        _expireList.Sort();
        num = _expireList.Count;
    }

    /// <summary>The server has used up the card that would have ended first.</summary>
    public void UseOne()
    {
        if (_expireList.Count > 0)
            _expireList.RemoveAt(0);
        num = _expireList.Count;
    }

    /// <summary>Drops the cards whose time is over.</summary>
    public void SubFunctionCard()
    {
        long now = Now;
        _expireList.RemoveAll(expire => expire - now < 1);
        num = _expireList.Count;
    }

    public void Clear()
    {
        _expireList.Clear();
        num = 0;
    }
}

/// <summary>A card that the player has tapped.</summary>
/// <param name="data">Its kind.</param>
/// <param name="pos">Where it is, in the world.</param>
/// <param name="callback">Hides it, once its copy is there.</param>
public sealed class FunctionCardUseParams(FunctionCardData data, Vec2 pos, Action? callback)
{
    public FunctionCardData data { get; } = data;
    public Vec2 pos { get; } = pos;
    public Action? callback { get; } = callback;
}
