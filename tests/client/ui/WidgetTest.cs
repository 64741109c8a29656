using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Shows templates that belong to the tests alone.</summary>
public abstract class WidgetTest : PictureTest
{
    protected static Node Show(string template) =>
        BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/client/ui/Templates", template + ".xml")).Create(Stage.Root);
}
