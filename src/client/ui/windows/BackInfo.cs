namespace Snoutkin.Client;

/// <summary>What a window tells the back key's stack about itself.</summary>
public sealed class BackInfo(string name)
{
    /// <summary>The window's scene object; the stack knows its entries by it.</summary>
    public string name = name;

    /// <summary>On closing: empty the whole stack.</summary>
    public bool isCleanList;

    /// <summary>The entry is on top again after the back key closed the one above it.</summary>
    public Action? open;

    /// <summary>The back key acts on this entry.</summary>
    public Action? close;
}
