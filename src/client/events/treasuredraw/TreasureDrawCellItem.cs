namespace Snoutkin.Client;

/// <summary>One cell of the treasure draw's board. Its name is its number.</summary>
public sealed class TreasureDrawCellItem : Component
{
    private const float GlowSeconds = .5f, IconScale = .72f, GateIconScale = .5f;

    [Child("Reward")] private RewardPreviewItem _rewardItem = null!;
    [Child("Light")] private Image _lightGo = null!;
    [Child("Done")] private Node _doneMaskGo = null!;
    [Child("Gate")] private Node _gate = null!;

    public TreasureDrawCellInfo? Info { get; private set; }

    public void SetItem(TreasureDrawCellInfo? info)
    {
        Info = info;
        SetDoneMask();
        _rewardItem.ChangeNormalScale(info?.IsEntry == true ? GateIconScale : IconScale);
        _rewardItem.SetItem(info?.Reward);
        _gate.SetActive(info?.IsEntry == true);
        _lightGo.Node.SetActive(false);
    }

    public void SetDoneMask() => _doneMaskGo.SetActive(Info?.IsExplored == true);

    /// <summary>Flashes up and fades, also when it still glows from the last time.</summary>
    public void ShowLight()
    {
        Tween.KillOf(_lightGo.Node);
        _lightGo.Node.SetActive(true);
        _lightGo.Alpha = 1;
        _lightGo.FadeTo(0, GlowSeconds, Ease.InQuad);
    }
}
