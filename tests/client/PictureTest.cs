using Snoutkin.Content;
using Snoutkin.Engine;
using SkiaSharp;

namespace Snoutkin.Client.Tests;

/// <summary>A test with the built content and a window that nobody sees; its pictures lie under artifacts/pictures/client.</summary>
public abstract class PictureTest : ClientTest
{
    protected PictureTest(int width = 640, int height = 1140)
    {
        BuiltContent.UseFonts();
        Window = Window.Hidden(width, height);
    }

    protected Window Window { get; }

    public override void Dispose()
    {
        Window.Dispose();
        base.Dispose();
    }

    /// <summary>Shows a template that belongs to the tests alone.</summary>
    protected Node ShowTemplate(string template)
    {
        var node = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/client/ui/Templates", template + ".xml")).Create(Stage.Root);
        Frame();
        return node;
    }

    protected void SavePicture(string name)
    {
        // Letters are sharp once their text has stood still.
        for (int i = 0; i < 12; i++)
        {
            Frame();
            Window.Prepare();
        }
        Window.SavePicture(PathOf(name));
        CheckLog();
    }

    /// <summary>Tables come from servers, and here are none.</summary>
    protected void CheckLog() => CheckLog("[ConfigCenterMgr]");

    /// <summary>The colour at a place of the canvas, from its lower left corner.</summary>
    protected SKColor ColorIn(string name, float x, float y)
    {
        using var picture = SKBitmap.Decode(PathOf(name));
        return picture.GetPixel((int)(x * Window.Screen.Scale), (int)((Stage.CanvasHeight - y) * Window.Screen.Scale));
    }

    private static string PathOf(string name) => Path.Combine(Folders.Repository, "artifacts", "pictures", "client", name + ".png");
}
