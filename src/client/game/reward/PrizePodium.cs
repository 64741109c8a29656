namespace Snoutkin.Client;

/// <summary>The snoutkin that carries a single prize on its head. The window moves the prize, the snoutkin tosses it.</summary>
public sealed class PrizePodium : Component
{
    private const float Highest = 30, BurstAfter = .12f;

    [Child("Mascot")] private Node _mascot = null!;
    [Child("Bits")] private Node _bits = null!;
    [Child("Burst")] private Image _burst = null!;
    private readonly List<(Image Image, Vec2 Place, Vec2 Size)> _flying = [];
    private Vec2 _size;

    protected override void Awake()
    {
        _size = _mascot.Scale;
        foreach (var bit in _bits.Children)
            _flying.Add((bit.Get<Image>()!, bit.LocalPosition, bit.Scale));
    }

    /// <summary>The snoutkin ducks and throws the prize up; a ring of light opens, and small ones of the same kind fly out.</summary>
    public void Appear(RewardItemData? prize) => Appear(prize == null ? null : PropertyUtils.GetPropertySprite(prize.PropertyName, prize.SubKey));

    public void Appear(Sprite? sprite)
    {
        _mascot.Scale = _size * (1.12f, .84f);
        Tween.Sequence(
            Tween.Wait(.06f),
            _mascot.ScaleTo(_size * (.95f, 1.06f), .12f, Ease.OutSine),
            _mascot.ScaleTo(_size, .3f, Ease.OutBack)).Of(_mascot);
        _burst.Node.Scale = .3f;
        _burst.Alpha = 0;
        Tween.Sequence(
            Tween.Wait(BurstAfter),
            Tween.Together(_burst.Node.ScaleTo(1, .14f, Ease.OutSine), _burst.FadeTo(.9f, .05f)),
            Tween.Together(_burst.Node.ScaleTo(1.25f, .25f), _burst.FadeTo(0, .25f)));
        _bits.SetActive(sprite != null);
        foreach (var (image, place, size) in _flying)
            FlyOut(image, sprite, place, size);
    }

    private static void FlyOut(Image image, Sprite? sprite, Vec2 place, Vec2 size)
    {
        image.Sprite = sprite;
        image.SetNativeSize();
        var bit = image.Node;
        Tween.KillOf(bit);
        (bit.LocalPosition, bit.Scale) = (0, 0);
        Tween.Sequence(
            Tween.Wait(BurstAfter),
            Tween.Together(bit.LocalMoveTo(place * 1.1f, .16f, Ease.OutSine), bit.ScaleTo(size, .16f)),
            bit.LocalMoveTo(place, .2f, Ease.InOutSine)).OnEnd(() => Hover(bit, place));
    }

    private static void Hover(Node bit, Vec2 place)
    {
        float seconds = 1.1f + Math.Abs(place.Y) % 7 * .1f;
        Tween.Sequence(bit.LocalMoveTo(place + (0, 9), seconds, Ease.InOutSine), bit.LocalMoveTo(place, seconds, Ease.InOutSine)).Loop().Of(bit);
    }

    /// <summary>It ducks when the prize lands on its head, and stretches when that is in the air.</summary>
    public Tween Toss(float height, float seconds, Ease ease)
    {
        float share = height / Highest;
        return _mascot.ScaleTo(_size * (1.03f - .06f * share, .97f + .06f * share), seconds, ease);
    }
}

/// <summary>Whatever a prize is drawn with, its foot stands on the head below, and it is as large as all others. Some pictures come late.</summary>
public sealed class CarriedPrize : Component
{
    private const float Largest = 365, Sunk = 34;

    protected override void LateUpdate()
    {
        foreach (var picture in Node.Children)
        {
            float size = Math.Max(picture.Width, picture.Height);
            if (!picture.ActiveSelf || size < 20)
                continue;
            picture.Scale = Largest / size;
            picture.LocalPosition = (0, picture.Height * picture.Scale.Y / 2 - Sunk);
        }
    }
}
