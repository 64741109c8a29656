/*
 * Builds the blocks of Kit.xml, fills in what the template leaves empty and saves a picture for
 * the eye; the only colour check is that a corner differs from a place near the middle.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>Windows built from the kit, to be looked at beside the target pictures.</summary>
public sealed class TemplatePictureTests : PictureTest
{
    private static Template Read(string name) => BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/engine/Templates", name));

    [Fact]
    public void EveryBlockShowsItself()
    {
        var scene = Read("Kit.xml").Create(Stage.Root);
        // A text without content would leave nothing to look at.
        foreach (var text in scene.GetAllInChildren<Text>())
            if (text.Content.Length == 0)
                text.Content = "12,345";
        foreach (var fill in scene.GetAllInChildren<Snoutkin.Client.UIFillSlicedImage>())
            fill.sliceFillAmount = .7f;
        using var picture = Picture("kit");
        Assert.NotEqual(At(picture, 20, 20), At(picture, 320, 560));
    }
}
