namespace Snoutkin.Client;

/// <summary>What the main scene shows.</summary>
public enum GameSceneType
{
    None = 0,
    Wheel = 1,
    Island = 2,
    Steal = 3,
    Attack = 4,

    /// <summary>The world map or the gold mine.</summary>
    Map = 5,
}
