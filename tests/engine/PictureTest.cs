using Snoutkin.Content;
using SkiaSharp;

namespace Snoutkin.Engine.Tests;

/// <summary>Gives a test a window that nobody sees, and keeps its pictures under artifacts/pictures for the eye.</summary>
public abstract class PictureTest : SceneTest
{
    protected Window Window { get; }

    protected PictureTest(int width = 720, int height = 1282)
    {
        BuiltContent.UseFonts();
        Window = Window.Hidden(width, height);
    }

    protected override void End()
    {
        Window.Dispose();
        base.End();
    }

    /// <summary>Saves the scene as it stands and returns its pixels.</summary>
    protected SKBitmap Picture(string name)
    {
        // Letters are sharp once their text has stood still.
        for (int i = 0; i < 12; i++)
        {
            Stage.Step();
            Window.Show();
        }
        string path = Path.Combine(Folders.Repository, "artifacts", "pictures", "engine", name + ".png");
        Window.SavePicture(path);
        Assert.Empty(Failures);
        return SKBitmap.Decode(path);
    }

    /// <summary>The colour at a place of the canvas, from its lower left corner.</summary>
    protected SKColor At(SKBitmap picture, float x, float y) =>
        picture.GetPixel((int)(x * Window.Screen.Scale), (int)((Stage.CanvasHeight - y) * Window.Screen.Scale));

    /// <param name="x">The middle, from the canvas's lower left corner.</param>
    protected static Node Place(float x, float y, float width, float height, Node? parent = null) => new("Node", parent ?? Stage.Root)
    {
        AnchorMin = Vec2.Zero, AnchorMax = Vec2.Zero, AnchoredPosition = (x, y), SizeDelta = (width, height),
    };

    protected static Text Write(Node node, string content, float size, string color = "#2A3670")
    {
        var text = node.Add<Text>();
        (text.Content, text.FontSize, text.Color) = (content, size, Color.Parse(color));
        return text;
    }

    /// <summary>A sprite painted on the spot.</summary>
    protected static Sprite Paint(int width, int height, Action<SKCanvas> paint, Border border = default, float pixelsPerUnit = 1)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            paint(canvas);
        }
        var texture = new Texture("Painted", new Pixels(width, height, bitmap.Bytes));
        return new Sprite("Painted", texture, 0, 0, 1, 1, new Vec2(width, height) / pixelsPerUnit) { Border = border };
    }
}
