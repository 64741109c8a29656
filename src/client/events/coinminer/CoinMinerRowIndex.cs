using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Says how many rows still lie below the part of the mine that is seen.</summary>
public sealed class CoinMinerRowIndex : Component
{
    [Child("Go")] private Node _btnFinalRewardGo = null!;
    [Child("Digits")] private Node _digits = null!;

    /// <summary>One digit each; the last one holds the units.</summary>
    private List<Text> _txtList = [];

    protected override void Awake()
    {
        _btnFinalRewardGo.SetActive(false);
        _txtList = _digits.GetAllInChildren<Text>();
    }

    public void Refresh(int showRow)
    {
        for (int i = _txtList.Count - 1; i >= 0; i--, showRow /= 10)
            _txtList[i].Content = showRow < 1 ? "" : (showRow % 10).ToString(CultureInfo.InvariantCulture);
    }
}
