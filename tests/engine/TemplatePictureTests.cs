using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>Windows built from the kit, to be looked at beside the target pictures.</summary>
public sealed class TemplatePictureTests : PictureTest
{
    private static Template Read(string name) => BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/engine/Templates", name));

    [Fact]
    public void AWindowOfTheKitLooksLikeTheTarget()
    {
        var scene = Read("Popup.xml").Create(Stage.Root);
        foreach (var (row, share, text) in new[] { ("Spin", 1f, "20/20"), ("Attack", .6f, "3/5"), ("Cards", 0, "0/1"), ("Help", 1, "3/3") })
        {
            var bar = scene.FindDeep(row)!.Find("Bar")!;
            bar.Find("Fill")!.Get<Image>()!.FillAmount = share;
            bar.Find("Text")!.Get<Text>()!.Content = text;
        }
        scene.FindDeep("Gauge")!.Find("Fill")!.Get<Image>()!.FillAmount = .63f;
        scene.FindDeep("Daily")!.Find("On")!.SetActive(true);
        using var picture = Picture("popup");

        // The green button beside its word, and the paper below the rows.
        var green = At(picture, 436, 700);
        Assert.True(green.Green > green.Red && green.Green > green.Blue, $"the button is {green}");
        var paper = At(picture, 320, 150);
        Assert.True(paper.Red > 230 && paper.Blue > 180, $"the paper is {paper}");
    }

    [Fact]
    public void EveryBlockShowsItself()
    {
        var scene = Read("Kit.xml").Create(Stage.Root);
        foreach (var text in scene.GetAllInChildren<Text>())
            if (text.Content.Length == 0)
                text.Content = "12,345";
        foreach (var fill in scene.GetAllInChildren<Image>().Where(i => i.Type == ImageType.Filled))
            fill.FillAmount = .7f;
        using var picture = Picture("kit");
        Assert.NotEqual(At(picture, 20, 20), At(picture, 320, 560));
    }
}
