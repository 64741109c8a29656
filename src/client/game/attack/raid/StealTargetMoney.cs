/*
 * Shows an amount of money on a plate that fits its width, with a tag for the multiple.
 * SetMoneyAndMultiple comes first, as it stores the amount from which the later rolls count;
 * PlayAppearAnimt or PlayGain then lets the coins fall. PlayHaul, PlayAddMoneyAnim and
 * PlaySubMoneyAnim change what is already lying there.
 */
namespace Snoutkin.Client;

/// <summary>The coins under an island, on their plate.</summary>
public sealed class StealTargetMoney : Component
{
    private const float Margin = 12, TagDistance = 30, RollSeconds = 1.5f;

    [Child("Heap")] private Image _heap = null!;
    [Child("Money/Pile")] private Image _pile = null!;
    [Child("Shadow")] private Image _shadowImage = null!;
    [Child("Money")] private Text _money = null!;
    [Child("Multiple")] private Text _multiple = null!;
    private int _multipleValue = 1;
    private long _moneyValue;
    /// <summary>
    /// Read by ShowMoney when the fall begins, so ShowHeap has to be called before PlayGain or
    /// PlayAppearAnimt.
    /// </summary>
    private bool _isHaul;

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
        ShowAmount(value);
        SetMultiple(multiple);
    }

    private void ShowAmount(long value)
    {
        _money.Content = StringUtils.FormatNumberWithSplit(value);
        var plate = _shadowImage.Node;
        plate.Width = _money.PreferredWidth + Margin;
        // Measured from the plate's right edge: at X 0, width 200 and scale 1 the tag stands at
        // 100 - 30 = 70, and at -48 in height.
        _multiple.Node.LocalPosition = (plate.LocalPosition.X + plate.Width * plate.Scale.X / 2 - TagDistance, -1.6f * TagDistance);
    }

    /// <summary>These coins are the player's: a whole heap of them lies there.</summary>
    public void ShowHeap()
    {
        _isHaul = true;
        _pile.Node.SetActive(false);
    }

    /// <summary>The heap throws its coins into the air, and sinks when they reach the counter. What the multiple has made of them is counted up.</summary>
    public void PlayHaul(long total)
    {
        // A total of 0, as the attack passes, skips the counting. Otherwise the plate first takes
        // the width of the final number, then the text rolls up to it.
        if (total > _moneyValue)
        {
            ShowAmount(total);
            _money.SplitNumberProgressTo(_moneyValue, total, .5f);
            _multiple.Node.ScaleTo(0, .2f, Ease.InBack);
        }
        var (heap, size) = (_heap.Node, _heap.Node.Scale);
        // The first three steps take .5 seconds, which the wait subtracts, so the heap starts to
        // sink just when the first coin lands.
        Tween.Sequence(
            heap.ScaleTo(size * (1.16f, .72f), .1f, Ease.OutSine),
            heap.ScaleTo(size * (.93f, 1.12f), .1f, Ease.OutSine),
            heap.ScaleTo(size, .3f, Ease.OutBack),
            Tween.Wait(CoinHaul.FirstLanding - .5f),
            heap.ScaleTo(size * (.86f, .8f), CoinHaul.LandingSeconds, Ease.OutSine));
        size = Node.Scale;
        Tween.Sequence(Tween.Wait(.1f), Node.ScaleTo(size * 1.14f, .1f, Ease.OutSine), Node.ScaleTo(size, .3f, Ease.OutBack));
    }

    /// <summary>
    /// At 1 or less the tag keeps its old text.
    /// </summary>
    public void SetMultiple(int multiple)
    {
        if (multiple > 1)
            _multiple.Content = "×" + multiple;
    }

    public void PlayAppearAnimt(bool showMultipleAnimat)
    {
        AudioPlayer.Play(AudioNames.StealResult, .8f);
        // The tag waits for the landing, 1.1 seconds after the call (.5 + .6).
        Fall(.5f).OnEnd(() =>
        {
            if (showMultipleAnimat && _multipleValue > 1)
                ShowMultiple();
        });
    }

    /// <summary>Counted up while they fall.</summary>
    public void PlayGain()
    {
        Fall(0);
        _money.SplitNumberProgressTo(0, _moneyValue, .8f);
    }

    /// <summary>
    /// Lifts the node by 350 and drops it to the parent's origin, which is its resting place
    /// wherever it stood before. Only the falling tween is returned, so an OnEnd on it means the
    /// landing.
    /// </summary>
    private Tween Fall(float wait)
    {
        Node.LocalPosition += (0, 350);
        Tween.Sequence(Tween.Wait(wait), Tween.Call(() => _shadowImage.Node.SetActive(true)), _shadowImage.FadeTo(1, .6f, Ease.OutBounce));
        return Tween.Sequence(Tween.Wait(wait), Tween.Call(ShowMoney), Node.LocalMoveTo(0, .6f, Ease.OutBounce));
    }

    private void ShowMoney()
    {
        _money.Node.SetActive(true);
        _heap.Node.SetActive(_isHaul);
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
        // Below 2 there is no tag to show, and the number rolls to its new value instead.
        if (multiple < 2)
        {
            _money.SplitNumberProgressTo(_moneyValue, toMoney, RollSeconds, callback);
            return;
        }
        SetMultiple(multiple);
        var tag = _multiple.Node;
        tag.SetActive(true);
        // Read before the pulse, so that it ends where it began: .6 goes to .696, .54 and back to
        // .6.
        var size = tag.Scale;
        Tween.Sequence(Tween.Wait(.12f), tag.ScaleTo(size * 1.16f, .15f, Ease.OutSine), tag.ScaleTo(size * .9f, .12f), tag.ScaleTo(size, .12f));
    }

    /// <summary>
    /// 1000 with 300 taken back rolls down to 700.
    /// </summary>
    public void PlaySubMoneyAnim(long subMoney) => _money.SplitNumberProgressTo(_moneyValue, _moneyValue - subMoney, RollSeconds);
}
