/*
 * Shows the name, avatar, coins and bet multiple of the raid target above the wheel, amid
 * twinkling stars. InitView has to run first: it finds the nodes under the wheel, and until then
 * avatarGo is null, which makes the other public methods return at once. New data comes through
 * SetCashkingData, directly or in the middle of PlayChangeCashkingAnimat. Both that and a change
 * of the bet end in SetMultiple, which lays out amount and multiple together.
 */
namespace Snoutkin.Client;

/// <summary>The panel above the wheel: whose coins the next raid is after, and how many times over.</summary>
public sealed class WheelCashking : Component
{
    private const float StarPeriod = 4.8f;

    private static readonly (float X, float Y, float Offset, float Scale)[] Stars =
    [
        (-58, 267, 6, 0.6f), (89, 248, 7, 0.6f), (-89, 329, 9, 0.45f), (-23, 338, 21, 1), (-6, 321, 25, 0.45f), (79, 318, 44, 0.6f), (70, 311, 46, 0.42f),
    ];

    [FromTemplate] private Template? _avatarTemplate = null;
    [FromTemplate] private Template? _starTemplate = null;
    private Text _nameText = null!, _moneyText = null!, _multipleText = null!;
    private PlayerAvatar? _playerAvatar;
    private Node _cashkingNodeTrans = null!;
    private Node _starContainer = null!;
    private Tween? _change;

    /// <summary>Where raids aim.</summary>
    public Node? avatarGo { get; private set; }

    /// <summary>
    /// The event can come before InitView has found any nodes; the check of avatarGo in SetMultiple
    /// catches that.
    /// </summary>
    protected override void Awake() => this.Hear(EventNames.BetMutileChanged, OnBetMultipleChanged);

    public void InitView(Node wheel)
    {
        _cashkingNodeTrans = wheel.Find("CashkingNode")!;
        _nameText = _cashkingNodeTrans.Find("Name")!.Get<Text>()!;
        _moneyText = _cashkingNodeTrans.Find("Money")!.Get<Text>()!;
        _multipleText = _cashkingNodeTrans.Find("Multiple")!.Get<Text>()!;
        avatarGo = _cashkingNodeTrans.Find("Avatar")!;
        _starContainer = _cashkingNodeTrans.Find("wheel_cashking_star")!;
        _playerAvatar = _avatarTemplate?.Create(avatarGo).Get<PlayerAvatar>();
        _cashkingNodeTrans.Find("Cashking")?.Get<Image>()?.SetNativeSize();
        // Hidden until SetMultiple knows the bet; a multiple of 1 stays hidden there as well.
        _multipleText.Node.SetActive(false);
        CreateStars();
    }

    private void CreateStars()
    {
        if (_starTemplate == null)
            return;
        Twinkle(_starTemplate.Create(_starContainer), StarPeriod);
        foreach (var (x, y, offset, scale) in Stars)
        {
            // These stars become siblings of the container, not its children, so their positions
            // count from its parent.
            var star = _starTemplate.Create(_starContainer.Parent!);
            (star.LocalPosition, star.Scale) = ((x, y), scale);
            // The offset shortens the period: 6 gives 4.8 - 0.3 = 4.5 seconds, 46 gives 2.5. As
            // the offsets all differ, the stars do not keep step.
            Twinkle(star, StarPeriod - offset / 20);
        }
    }

    private static void Twinkle(Node star, float period)
    {
        if (star.Get<ClipPlayer>() is { } player)
            Tween.Wait(period).Of(star).Loop().OnPass(() => player.Play("twinkle"));
    }

    private void OnBetMultipleChanged(object? _) => SetMultiple();

    public void SetCashkingData(WheelCashkingData? data)
    {
        // Null data leaves the present king on show.
        if (data == null || avatarGo == null)
            return;
        _nameText.Content = Utils.ShortenNick(data.Name, 8);
        _moneyText.Content = StringUtils.FormatNumberWithSplit(data.Money);
        _playerAvatar?.SetPlayerData(data);
        // Has to follow the new amount, because SetMultiple measures the width of that text.
        SetMultiple();
    }

    /// <summary>The old king sinks behind the wheel, the new one comes up.</summary>
    public void PlayChangeCashkingAnimat(WheelCashkingData? data)
    {
        if (avatarGo == null)
            return;
        AudioPlayer.Play(AudioNames.WheelCashkingChange, 0.7f);
        _change?.Kill();
        // The data changes at the lowest point, between the two moves. With null data the panel
        // still sinks and rises, but with the same king.
        _change = Tween.Sequence(
            _cashkingNodeTrans.MoveYTo(-130, 0.5f).OnGone(() => SetCashkingData(data)),
            _cashkingNodeTrans.MoveYTo(0, 0.5f));
    }

    /// <summary>The multiple stands right behind the amount and is as large as that.</summary>
    public void SetMultiple()
    {
        if (avatarGo == null || Global.UserData.BetData is not { } bet)
            return;
        _multipleText.Node.SetActive(bet.CurMultiple > 1);
        _multipleText.Content = "×" + bet.CurMultiple;
        var (money, multiple) = (_moneyText.Node, _multipleText.Node);
        float width = _moneyText.PreferredWidth, ownWidth = bet.CurMultiple > 1 ? _multipleText.PreferredWidth + Gap : 0;
        // Both together fill the plate at most, and stay in its middle.
        float shrink = Math.Min(1, PlateWidth / Math.Max(1, width + ownWidth));
        float start = MoneyX - (width + ownWidth) * 0.5f * shrink;
        money.SizeDelta = (width, money.SizeDelta.Y);
        money.Scale = shrink;
        money.LocalPosition = (start + width * 0.5f * shrink, money.LocalPosition.Y);
        multiple.LocalPosition = (start + (width + (ownWidth + Gap) * 0.5f) * shrink, money.LocalPosition.Y);
        // The multiple pops in large and settles at the amount's scale. An older tween still
        // running would pull at the same scale, so it goes first.
        Tween.KillOf(multiple);
        multiple.Scale = 2.16f;
        multiple.ScaleTo(shrink, 0.12f, Ease.InSine);
    }

    private const float MoneyX = 52, PlateWidth = 170, Gap = 6;
}
