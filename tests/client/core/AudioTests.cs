/*
 * Checks the audio player's bookkeeping and the stored sound settings. Play returns a number that
 * grows by one with each sound taken on, so the tests count numbers to learn whether a call in
 * between was accepted.
 */
namespace Snoutkin.Client.Tests;

public sealed class AudioTests : ClientTest
{
    public AudioTests() => DevicePrefs.DeleteAll();

    [Fact]
    public void AMissingSoundLeavesNothingBehind()
    {
        var player = AudioPlayer.Instance;
        player.PlayWithoutCover("Assets/Audio/None");
        int first = AudioPlayer.Play("Assets/Audio/None");
        Seconds(1);
        Assert.False(player.IsPlaying(first));
        player.PlayWithoutCover("Assets/Audio/None");
        // PlayWithoutCover took first + 1, so the missing sound no longer counted as playing.
        Assert.Equal(first + 2, AudioPlayer.Play("Assets/Audio/None"));
    }

    [Fact]
    public void ASoundThatALogoutCutsOffCanBePlayedAgain()
    {
        AudioPlayer.Play(AudioNames.UIClick);
        Seconds(2);
        int lost = AudioPlayer.Play(AudioNames.UIClick);
        AudioPlayer.Instance.PlayWithoutCover(AudioNames.UIClick);
        CoroutineProxy.StopAll();
        Seconds(3);
        AudioPlayer.Instance.PlayWithoutCover(AudioNames.UIClick);
        // Both calls without cover took a number, the second although the coroutines had been
        // stopped.
        Assert.Equal(lost + 3, AudioPlayer.Play(AudioNames.UIClick));
    }

    [Fact]
    public void TwoAtOnceAreHeardAsOne()
    {
        int[] together = [AudioPlayer.Play(AudioNames.PanelShow), AudioPlayer.Play(AudioNames.PanelShow)];
        int later = AudioPlayer.Play(AudioNames.PanelShow, .1f);
        Seconds(.3f);
        // One of the simultaneous pair is left, while the one delayed by 0.1 seconds still plays.
        Assert.Equal((1, true), (together.Count(AudioPlayer.Instance.IsPlaying), AudioPlayer.Instance.IsPlaying(later)));
    }

    [Fact]
    public void SwitchesAreKept()
    {
        AudioPlayer.Instance.SetMusicSwitchValue(false);
        // Makes the next use of Instance build a new player, which has to read the switch from
        // storage.
        AudioPlayer.Instance.Node.DestroyNow();
        Assert.Equal((false, true), (AudioPlayer.Instance.IsMusicOn, AudioPlayer.Instance.IsSoundOn));
    }

    /// <summary>
    /// Too loud becomes 1; zero and less fall back to 0.8, and only soundOff gives silence.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(1.5f, 1)]
    [InlineData(-1, 0.8f)]
    [InlineData(0, 0.8f)]
    public void VolumesStayInRange(float wish, float expected)
    {
        Settings.Forget();
        Settings.sound = wish;
        Assert.Equal(expected, Settings.sound);
        Settings.soundOff = true;
        Assert.Equal(0, Settings.sound);
        Settings.Forget();
    }
}
