using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>Hops while the very first start builds the content, when there is no picture to show, and says what is being done.</summary>
internal sealed class WaitingDots(Func<string> doing) : Component
{
    /// <summary>Usual starts are over before anybody could see a dot.</summary>
    private const float Patience = 1;

    private static readonly Color[] Colors = [Color.Parse("#FFC52E"), Color.Parse("#5BCB1E"), Color.Parse("#2E9BFF")];

    private Text _words = null!;

    protected override void Awake()
    {
        var white = new Sprite("White", new Texture("White", new Pixels(1, 1, [255, 255, 255, 255])), 0, 0, 1, 1, Vec2.One);
        for (int i = 0; i < Colors.Length; i++)
        {
            var dot = new Node("Dot", Node) { AnchoredPosition = ((i - 1) * 64, 0), SizeDelta = 40, Scale = 0 };
            var image = dot.Add<Image>();
            (image.Sprite, image.Round, image.Color) = (white, true, Colors[i]);
            dot.ScaleTo(1, .3f, Ease.OutBack).After(Patience);
            Tween.Sequence(dot.MoveYTo(34, .25f), dot.MoveYTo(0, .25f, Ease.InQuad), Tween.Wait(.4f)).After(i * .12f).Loop();
        }
        _words = new Node("Words", Node) { AnchoredPosition = (0, -90), SizeDelta = (560, 120) }.Add<Text>();
        (_words.FontSize, _words.Color, _words.Wrap) = (26, Color.Parse("#FFFFFF"), true);
    }

    protected override void Update()
    {
        string now = doing() is [var first, .. var rest] ? char.ToUpperInvariant(first) + rest : "";
        if (now == _words.Content)
            return;
        _words.Content = now;
        // The packages may have brought one by now.
        if (!_words.Font.IsAlive())
            _words.Font = BuiltContent.FirstFont();
    }
}
