using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A test with the built content and a window that nobody sees; its pictures lie under artifacts/pictures/client.</summary>
public abstract class PictureTest : ClientTest
{
    protected PictureTest()
    {
        BuiltContent.UseFonts();
        Window = Window.Hidden(640, 1140);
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
            Window.Show();
        }
        Window.SavePicture(Path.Combine(Folders.Repository, "artifacts", "pictures", "client", name + ".png"));
    }
}
