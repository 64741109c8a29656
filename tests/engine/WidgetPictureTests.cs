/*
 * Creates a scene from a template, types into one field and selects from its end, then looks for
 * the selection's colour in the picture. A second field shows wrapped lines. EngineRun supplies
 * the frames, taps and keys.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

public sealed class WidgetPictureTests : PictureTest
{
    [Fact]
    public void WidgetsShowTheirState()
    {
        var template = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/engine/Templates/Widgets.xml"));
        using var run = new EngineRun();
        var scene = template.Create(Stage.Root);
        var lines = scene.Find("Lines")!.Get<InputField>()!;
        lines.Lines = InputLines.Multiple;
        (lines.Text!.Wrap, lines.Text.Alignment) = (true, TextAnchor.UpperLeft);
        lines.Content = "Several lines of text that break where the field ends, and go on below.";
        run.Frame();

        run.Tap("Long");
        run.Type("A rather long text that does not fit into its field");
        // Typing leaves the caret at the end, so each stroke widens the selection to the left.
        for (int i = 0; i < 3; i++)
            run.Key(Key.Left, control: true, shift: true);
        using var picture = Picture("widgets");

        // The end of the text is in sight, and the selection lies behind its last words.
        var selected = At(picture, 510, 570 + 370 + 13);
        // White paper would have full red as well, so low red with high blue means the selection.
        Assert.True(selected.Blue > 240 && selected.Red < 200, $"the selection is {selected}");
        Assert.True(lines.Text.PreferredHeight > 50);
    }
}
