namespace Snoutkin.Client;

/// <summary>What the coin miner's cells are, and where.</summary>
public static class CoinMiner
{
    /// <summary>A cell's value on the map. All that is not named here is ice with the find of its row in the cell table.</summary>
    public enum ItemEnum
    {
        Empty = 0,
        Ice = 1,

        /// <summary>No tool breaks it, and no light passes.</summary>
        Rock = 2,

        /// <summary>The lucky box that ends the round.</summary>
        Reward = 3,
        IceCoin = 4,
        IceEnergy = 5,
        IcePrice1 = 6,
        IcePrice2 = 7,
        IcePrice3 = 8,
        IcePrice4 = 9,
        IcePrice5 = 10,
        IcePrice6 = 11,
    }

    /// <param name="x">Column, from the left.</param>
    /// <param name="y">Row, from the top of the round's mine.</param>
    public readonly record struct Point(int x, int y);
}

public enum HandleType { PointerDown = 0, Move = 1, PointerUp = 2 }

/// <summary>What the finger does with a tool.</summary>
public readonly struct HandleParam(string propName, HandleType type, Vec2 mousePos)
{
    public readonly string PropName = propName;
    public readonly HandleType Type = type;

    /// <summary>On the screen.</summary>
    public readonly Vec2 MousePos = mousePos;
}
