/*
 * Follows one AudioPlayer through entering and leaving places, each identified by an object. The
 * place entered last is heard, while the game's own piece keeps playing unheard until no place is
 * left.
 */
namespace Snoutkin.Client.Tests;

/// <summary>Places bring their own music; behind them the game's piece goes on.</summary>
public sealed class MusicTests : ClientTest
{
    private const string Raid = "Assets/Audio/Music/NightRaid", Mine = "Assets/Audio/Music/CoinMine";

    [Fact]
    public void APlaceBorrowsTheEar()
    {
        DevicePrefs.DeleteAll();
        var player = AudioPlayer.Instance;
        int home = player.PlayMusic(AudioNames.GameBackground);
        Seconds(1);
        // Asking for the piece that is already playing returns the same handle instead of starting
        // it anew.
        Assert.Equal(home, player.PlayMusic(AudioNames.GameBackground));

        object raid = new(), mine = new();
        player.EnterPlace(raid, Raid);
        player.EnterPlace(mine, Mine);
        Seconds(3);
        Assert.Equal((Mine, true), (player.MusicHeard, player.IsPlaying(home)));
        // Leaving the older place changes nothing, as the newer one is being heard.
        player.LeavePlace(raid);
        Assert.Equal(Mine, player.MusicHeard);
        player.LeavePlace(mine);
        // Leaving twice is harmless.
        player.LeavePlace(mine);
        Seconds(3);
        Assert.Equal((AudioNames.GameBackground, true), (player.MusicHeard, player.IsPlaying(home)));

        player.EnterPlace(mine, Mine);
        player.PlayMusic(AudioNames.Dungeon_HOME_BGM);
        Assert.Equal(AudioNames.Dungeon_HOME_BGM, player.MusicHeard);
        home = player.PlayMusic(AudioNames.GameBackground);
        // The dungeon piece drowned out the place, but the ordinary background steps behind it
        // again.
        Assert.Equal(Mine, player.MusicHeard);

        player.StopMusic();
        Assert.Equal(("", false), (player.MusicHeard, player.IsPlaying(home)));
    }
}
