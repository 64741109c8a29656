/*
 * Checks that the window holds back a frame while a picture in it is still missing, yet neither
 * waits forever nor keeps unused pictures. Window.Show returns whether the frame was shown, and
 * ShowFrame steps the engine once before asking it. Textures are made by hand to arrive late, or
 * loaded from bundles that a test builds in a temporary folder.
 */
using System.Runtime.CompilerServices;
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>Pictures come from the disk beside the game, and yet nobody sees a window without them.</summary>
public sealed class PageTests() : PictureTest(160, 285)
{
    private static Texture ShowLate()
    {
        // The request does nothing, so the pixels stay missing until a test calls Set itself.
        var texture = new Texture("Late") { Request = static () => { } };
        Place(320, 570, 100, 100).Add<Image>().Sprite = new Sprite("Late", texture, 0, 0, 1, 1, (100, 100));
        return texture;
    }

    [Fact]
    public void TheLastPictureStaysUntilTheNextIsWhole()
    {
        Assert.True(Window.Show());
        var late = ShowLate();
        Assert.False(Window.Show());
        // Two by two pixels of four bytes each make the 16 bytes.
        late.Set(new Pixels(2, 2, [.. Enumerable.Repeat((byte)255, 16)]));
        Assert.True(Window.Show());
    }

    [Fact]
    public void ALostPictureDoesNotStopTheGame()
    {
        ShowLate();
        // Each call tries to show a frame in which the picture is missing. At least one must be
        // held back, but no more than 20 of the 100, after which the game goes on without it.
        int held = Enumerable.Range(0, 100).Count(_ => !Window.Show());
        Assert.InRange(held, 1, 20);
    }

    [Fact]
    public void APortraitThatNobodyShowsAnyMoreIsForgotten()
    {
        var portrait = ShowPortrait();
        // The texture must be let go within 25 seconds of game time. The weak reference does not
        // keep it alive, so after the collection it shows whether anything else still does.
        for (int i = 0; i < 25 * GameTime.FramesPerSecond; i++)
            ShowFrame();
        GC.Collect();
        Assert.False(portrait.IsAlive);
    }

    /// <summary>By itself, so that no variable of the test holds the picture.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference ShowPortrait()
    {
        var texture = new Texture("Portrait", new Pixels(2, 2, new byte[16]));
        var node = Place(320, 570, 100, 100);
        node.Add<Image>().Sprite = new Sprite("Portrait", texture, 0, 0, 1, 1, (100, 100));
        Assert.True(ShowFrame());
        // The picture has been shown once before its node goes, so whatever the window keeps for
        // drawing it exists by then.
        node.Destroy();
        return new WeakReference(texture);
    }

    [Fact]
    public void AllThatATemplateShowsIsThereInItsFirstPictureAndAfterALongTime()
    {
        string folder = Directory.CreateTempSubdirectory("pages").FullName;
        void Write(string path, string text)
        {
            string file = Path.Combine(folder, "in", path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
        string Svg(string color) => $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" fill="{color}"/></svg>""";
        Write("Assets/Plain/Sky.svg", Svg("#0000FF"));
        Write("Assets/Figure/Ball.svg", Svg("#FF0000"));
        Write("Assets/Later/Sun.svg", Svg("#FFFF00"));
        // The ball is named only by the clip file, not by the template. Its picture must therefore
        // be found through the ClipPlayer's data to be ready in the first frame.
        Write("Assets/Shop/Jump.clip.xml", """<Clips><Figure><Part name="ball" picture="Assets/Figure/Ball"/></Figure><Clip name="idle"><Part name="ball" scale="0: 1 1; 1: 2 2"/></Clip></Clips>""");
        Write("Assets/Shop/Shop.xml", """<Node><Image src="Assets/Plain/Sky"/><ClipPlayer data="Assets/Shop/Jump" startClip="idle"/></Node>""");
        ContentBuilder.Build(Path.Combine(folder, "in"), Path.Combine(folder, "out"));
        // The order of the names matters: index 2 is the bundle with the sun and index 3 the one
        // with the shop. The builder's file names go on after the dash, so each file is searched
        // for by its beginning.
        var bundles = ((string[])["assets_plain", "assets_figure", "assets_later", "assets_shop"])
            .Select(name => AssetBundle.Open(name, Directory.GetFiles(folder, name + "-*", SearchOption.AllDirectories)[0])).ToList();

        // The sun is loaded now but first shown after the long wait, so a sprite that was held
        // unused must still have its picture then.
        var later = bundles[2].Load<Sprite>("Sun");
        var window = bundles[3].Load<Template>("Shop")!.Create(Stage.Root);
        Assert.True(ShowFrame());
        window.SetActive(false);
        // A minute of game time passes with the window hidden, longer than the 25 seconds after
        // which an unused texture has to be gone. The very next frame must still be shown
        // complete.
        for (int i = 0; i < 60 * GameTime.FramesPerSecond; i++)
            ShowFrame();
        window.SetActive(true);
        Place(320, 570, 100, 100).Add<Image>().Sprite = later;
        Assert.True(ShowFrame());
        Assert.Empty(Failures);

        // The bundles are unloaded before the folder with their files is deleted.
        bundles.ForEach(static b => b.Unload());
        Directory.Delete(folder, recursive: true);
    }

    private bool ShowFrame()
    {
        Frames(1);
        return Window.Show();
    }
}
