namespace Snoutkin.Client;

/// <summary>The coins under an island, on their plate.</summary>
public sealed class StealTargetMoney : Component
{
    private const float Margin = 12, RollSeconds = 1.5f;

    [Child("Shadow")] private Image _shadowImage = null!;
    [Child("Money")] private Text _money = null!;
    [Child("Multiple")] private Text _multiple = null!;
    private int _multipleValue = 1;
    private long _moneyValue;

    protected override void Awake()
    {
        _shadowImage.Node.SetActive(false);
        _money.Node.SetActive(false);
        _multiple.Node.SetActive(false);
        _shadowImage.Alpha = 0;
    }

    public void SetMoneyAndMultiple(long value, int multiple)
    {
        (_moneyValue, _multipleValue) = (value, multiple);
        _money.Content = StringUtils.FormatNumberWithSplit(value);
        _shadowImage.Node.Width = _money.PreferredWidth + Margin;
        SetMultiple(multiple);
    }

    public void SetMultiple(int multiple)
    {
        if (multiple > 1)
            _multiple.Content = "×" + multiple;
    }

    public void PlayAppearAnimt(bool showMultipleAnimat)
    {
        AudioPlayer.Play(AudioNames.StealResult, .8f);
        Node.LocalPosition += (0, 350);
        Tween.Sequence(Tween.Wait(.5f), Tween.Call(() => _money.Node.SetActive(true)), Node.LocalMoveTo(0, .6f, Ease.OutBounce)).OnEnd(() =>
        {
            if (showMultipleAnimat && _multipleValue > 1)
                ShowMultiple();
        });
        Tween.Sequence(Tween.Wait(.5f), Tween.Call(() => _shadowImage.Node.SetActive(true)), _shadowImage.FadeTo(1, .6f, Ease.OutBounce));
    }

    private void ShowMultiple()
    {
        var tag = _multiple.Node;
        tag.SetActive(true);
        tag.Scale = 1.2f;
        tag.ScaleTo(.6f, .12f, Ease.InSine).After(.01f);
    }

    public void PlayAddMoneyAnim(long toMoney, Action? callback, int multiple)
    {
        if (multiple < 2)
        {
            _money.SplitNumberProgressTo(_moneyValue, toMoney, RollSeconds, callback);
            return;
        }
        SetMultiple(multiple);
        var tag = _multiple.Node;
        tag.SetActive(true);
        var size = tag.Scale;
        Tween.Sequence(Tween.Wait(.12f), tag.ScaleTo(size * 1.16f, .15f, Ease.OutSine), tag.ScaleTo(size * .9f, .12f), tag.ScaleTo(size, .12f));
    }

    public void PlaySubMoneyAnim(long subMoney) => _money.SplitNumberProgressTo(_moneyValue, _moneyValue - subMoney, RollSeconds);
}
