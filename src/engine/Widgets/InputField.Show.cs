/*
 * Shows the editor's text in the Text component and, while the field has focus, lays caret and
 * selection images behind it. Show is the way in, called after each edit or caret move: it writes
 * the text first, because the marks are placed by asking that Text where its letters stand. Mark
 * images are made on demand, then hidden and used again. Update only blinks the caret.
 */
namespace Snoutkin.Engine;

// How a text field shows its letters, the caret and the selection.
public partial class InputField
{
    private const float BlinkSeconds = .5f, CaretWidth = 2.5f;

    private readonly List<Image> _marks = [];
    private Image? _caretMark;
    private double _shownAt;
    private Vec2? _textPlace;

    public Color SelectionColor { get; set; } = new(.42f, .82f, 1, .6f);

    private string ShownText
    {
        get
        {
            // The composition stands at the caret, and a password gets one dot per UTF-16 unit, so
            // indices into the shown text still match the editor's.
            string text = _composition.Length > 0 ? _editor.Text.Insert(_editor.Caret, _composition) : _editor.Text;
            return IsPassword ? new string('•', text.Length) : text;
        }
    }

    private void Show()
    {
        if (Text == null)
            return;
        Text.RichText = false;
        Text.Content = ShownText;
        Placeholder?.SetActive(Text.Content.Length == 0);
        // Restarts the blinking, so the caret is visible right after each change.
        _shownAt = GameTime.UnscaledNow;
        if (_isFocused)
            ShowMarks(Text);
        else
            HideMarks();
    }

    private void HideMarks()
    {
        _caretMark?.Node.SetActive(false);
        foreach (var mark in _marks)
            mark.Node.SetActive(false);
        if (_textPlace is { } place)
            Text!.Node.AnchoredPosition = place;
    }

    private void ShowMarks(Text text)
    {
        _caretMark ??= NewMark("Caret", text);
        int caret = _editor.Caret + _composition.Length;
        var (foot, height) = text.CaretAt(caret);
        // Must come before any Place, which reads the text's position after this shift.
        KeepInSight(text, foot, height);
        Place(_caretMark, text, foot - (CaretWidth / 2, 0), new Vec2(CaretWidth, height), text.Color);
        ShowSelection(text);
        var mark = _caretMark.Node;
        Host.Current.PlaceTyping(Rect.Between(Screens.LocalToScreen(mark, mark.Rect.Min), Screens.LocalToScreen(mark, mark.Rect.Max)));
    }

    /// <summary>A mark for each line behind the letters; what is being composed is underlined.</summary>
    private void ShowSelection(Text text)
    {
        bool isComposing = _composition.Length > 0;
        var (start, end) = isComposing ? (_editor.Caret, _editor.Caret + _composition.Length) : (_editor.Start, _editor.End);
        int used = 0;
        for (int from = start; from < end;)
        {
            var (left, height) = text.CaretAt(from);
            int to = from;
            var right = left;
            // Stretches the mark while the next caret place is on the same line. With "ab\ncd" all
            // selected, the first mark covers 0 to 2 and stops, as place 3 lies lower.
            while (to < end && text.CaretAt(to + 1).Foot is var next && next.Y == left.Y)
                (to, right) = (to + 1, next);
            if (used == _marks.Count)
                _marks.Add(NewMark("Selection", text));
            Place(_marks[used++], text, left, new Vec2(right.X - left.X, isComposing ? 2 : height), isComposing ? text.Color : SelectionColor);
            // At a line's end "to" has not moved; the step of one gets past the break instead of
            // looping for ever.
            from = Math.Max(to, from + 1);
        }
        for (int i = used; i < _marks.Count; i++)
            _marks[i].Node.SetActive(false);
    }

    private static Image NewMark(string name, Text text)
    {
        var node = new Node(name, text.Node.Parent) { Pivot = Vec2.Zero, SiblingIndex = text.Node.SiblingIndex };
        node.Add<LayoutElement>().IgnoreLayout = true;
        var image = node.Add<Image>();
        image.RaycastTarget = false;
        return image;
    }

    private static void Place(Image mark, Text text, Vec2 corner, Vec2 size, Color color)
    {
        mark.Color = color;
        mark.Node.SetActive(true);
        mark.Node.SizeDelta = size;
        // Mark and text share a parent, and the mark's pivot is its lower left corner, so the sum
        // is that corner.
        mark.Node.LocalPosition = text.Node.LocalPosition + corner;
    }

    /// <summary>A text longer than its field moves under the caret; the template clips it.</summary>
    private void KeepInSight(Text text, Vec2 foot, float height)
    {
        if (text.Node.Parent is not { } frame)
            return;
        // Kept once, before the first shift; HideMarks returns the text there.
        _textPlace ??= text.Node.AnchoredPosition;
        if (text.PreferredWidth <= text.Node.Width && text.PreferredHeight <= text.Node.Height)
        {
            text.Node.AnchoredPosition = _textPlace.Value;
            return;
        }
        var (at, rect) = (text.Node.LocalPosition + foot, frame.Rect);
        // The text's left inset at rest: inset now -20, shifted by -30, gives 10.
        float margin = Math.Max(0, text.Node.LocalPosition.X + text.Node.Rect.X - rect.X - (text.Node.AnchoredPosition.X - _textPlace.Value.X));
        // With the right edge at 200 and margin 10, a caret at 215 moves the text by -25.
        float x = at.X > rect.Right - margin ? rect.Right - margin - at.X : at.X < rect.X + margin ? rect.X + margin - at.X : 0;
        float y = _editor.IsMultiLine ? at.Y < rect.Y ? rect.Y - at.Y : at.Y + height > rect.Top ? rect.Top - at.Y - height : 0 : 0;
        text.Node.AnchoredPosition += new Vec2(x, y);
    }

    protected internal override void Update()
    {
        if (_isFocused && _caretMark != null)
            _caretMark.Enabled = (GameTime.UnscaledNow - _shownAt) % (2 * BlinkSeconds) < BlinkSeconds;
    }
}
