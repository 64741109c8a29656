/*
 * Shows the Kit and Widgets templates, puts sample state into them and judges the result by the
 * colours of saved pictures. SavePicture has to come before ColorIn, which reads a picture back by
 * the name it was saved under.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>The kit's blocks, to be looked at.</summary>
public sealed class KitPictureTests() : PictureTest(720, 1282)
{
    [Fact]
    public void EveryBlockShowsItself()
    {
        var scene = ShowTemplate("Kit");
        foreach (var text in scene.GetAllInChildren<Text>())
            if (text.Content.Length == 0)
                text.Content = "12,345";
        foreach (var fill in scene.GetAllInChildren<UIFillSlicedImage>())
            fill.sliceFillAmount = .7f;
        SavePicture("kit");
        // Two points of different colour rule out a picture that came out blank.
        Assert.NotEqual(ColorIn("kit", 20, 20), ColorIn("kit", 320, 560));
        Assert.Empty(Failures);
    }

    [Fact]
    public void WidgetsShowTheirState()
    {
        var lines = ShowTemplate("Widgets").Find("Lines")!.Get<InputField>()!;
        lines.Lines = InputLines.Multiple;
        (lines.Text!.Wrap, lines.Text.Alignment) = (true, TextAnchor.UpperLeft);
        lines.Content = "Several lines of text that break where the field ends, and go on below.";
        Frame();

        Tap("Long");
        Type("A rather long text that does not fit into its field");
        // Typing leaves the caret at the end, so three steps by word with shift held select the
        // last words.
        for (int i = 0; i < 3; i++)
            Key(Engine.Key.Left, control: true, shift: true);
        SavePicture("widgets");

        // The end of the text is in sight, and the selection lies behind its last words.
        var selected = ColorIn("widgets", 510, 570 + 370 + 13);
        // White has full red as well as full blue, so the limit on red tells the selection from a
        // white field.
        Assert.True(selected.Blue > 240 && selected.Red < 200, $"the selection is {selected}");
        Assert.True(lines.Text.PreferredHeight > 50);
        Assert.Empty(Failures);
    }
}
