/*
 * Opens the map for a player on island 24 and waits for the pictures around it: a portrait for the
 * player's own island and thumbs for the two before it, which may come later.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class MapTests
{
    [Fact]
    public void IslandsAroundThePlayerHaveTheirPictures()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.Record<IslandRecord>().Id = 24);
        game.Key(Key.Up);
        game.Until("the map is there", () => game.Sees("IslandNode24/Portrait"), seconds: 20);
        game.Until("the last islands are seen", () => game.Sees("IslandNode23/Thumb") && game.Sees("IslandNode22/Thumb"), seconds: 10);
        game.Seconds(1);
        game.SavePicture("map-far");
        game.CheckLog();
    }
}
