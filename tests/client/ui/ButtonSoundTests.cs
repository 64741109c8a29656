/*
 * Goes through the templates in the content folder and names the buttons that would make no sound
 * at a tap. A button passes if it has a UIClickAudio, if its own code plays the sound, or if it is
 * listed as silent. PathOf gives the path that the lists are compared with and that a failure
 * shows.
 */
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A button that says nothing seems broken. Only what merely closes something at a tap beside it stays silent.</summary>
public sealed class ButtonSoundTests : ClientTest
{
    /// <summary>They have sounds of their own, played by the code that hears the tap.</summary>
    private static readonly Type[] OwnSounds = [typeof(GuardCardItem), typeof(IslandPartButton)];
    /// <summary>
    /// Looked for anywhere in a button's path, so "StealView/Slots/" covers whatever lies below the
    /// slots.
    /// </summary>
    private static readonly string[] OwnSoundPlaces =
    [
        "PlayButton/Container/BetNode/Bet", "PlayButton/Container/SuperBet", "UIMainMenuPanel/Panel/MenuButton", "StealView/Slots/", "UIPetHatchView/Egg/Touch", "UIPetToyView/Panel/Content/Stage/Balls/Ball",
    ];

    /// <summary>
    /// Compared with the button's own name, wherever it stands. The places below must match the
    /// whole path from the root.
    /// </summary>
    private static readonly string[] Silent = ["Mask", "MaskButton", "NormalMask", "TipMask", "Dimmer", "Outside", "CloseArea", "Around", "MenuLayer"];
    private static readonly string[] SilentPlaces = ["UIPassEventIntroduce/Back", "DungeonXieZhuPopup/Info/Back"];

    [Fact]
    public void EveryButtonIsHeard()
    {
        // Turns files into asset paths: "Assets/Some/Window.xml" becomes "Assets/Some/Window",
        // with forward slashes on any system.
        string[] templates = [.. Directory.EnumerateFiles(Path.Combine(Folders.Content, "Assets"), "*.xml", SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(Folders.Content, file)[..^".xml".Length].Replace('\\', '/'))
            .Where(static path => !path.StartsWith("Assets/Debuger/", StringComparison.Ordinal))];
        var buttons = templates.Select(AssetPaths.Find<Template>).OfType<Template>()
            .SelectMany(static template => template.Original.GetAllInChildren<Button>(), static (template, button) => (Path: PathOf(template.Original, button.Node), Button: button)).ToList();
        // Templates that aren't found are dropped by OfType without a word, and an empty list
        // would pass the check below. The lower bound catches that.
        Assert.InRange(buttons.Count, 600, 9999);
        Assert.Empty(buttons.Where(static b => !IsHeard(b.Path, b.Button.Node)).Select(static b => b.Path));
    }

    private static bool IsHeard(string path, Node node) => node.Get<UIClickAudio>() != null || Silent.Contains(node.Name) || SilentPlaces.Contains(path)
        || OwnSounds.Any(type => node.Components.Any(type.IsInstanceOfType)) || OwnSoundPlaces.Any(path.Contains);

    /// <summary>
    /// Climbs from the node to the root, so the node must lie in the root's tree; otherwise the
    /// parent runs out.
    /// </summary>
    private static string PathOf(Node root, Node node) => node == root ? root.Name : $"{PathOf(root, node.Parent!)}/{node.Name}";
}
