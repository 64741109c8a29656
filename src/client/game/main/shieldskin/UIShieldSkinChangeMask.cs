namespace Snoutkin.Client;

/// <summary>Darkens the screen and holds what shows itself in its middle.</summary>
public sealed class UIShieldSkinChangeMask : UIWin
{
    [Child("Items")] private Node _itemRoot = null!;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is Node item && item.IsAlive())
            item.SetParent(_itemRoot, keepWorld: true);
        else
            CloseWithoutParam();
    }
}
