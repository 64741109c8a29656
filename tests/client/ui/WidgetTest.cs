using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Shows templates that belong to the tests alone.</summary>
public abstract class WidgetTest : PictureTest
{
    protected Node Show(string template)
    {
        var node = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/client/ui/Templates", template + ".xml")).Create(Stage.Root);
        Frame();
        return node;
    }
}
