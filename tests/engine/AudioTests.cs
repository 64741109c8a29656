namespace Snoutkin.Engine.Tests;

/// <summary>Sounds live by the game's frames, whether anybody hears them or not.</summary>
public sealed class AudioTests : SceneTest
{
    private static readonly Sound Second = new("Second", new float[48000], 48000);

    [Fact]
    public void VoicesBeginPauseAndEndOnTime()
    {
        int plain = Audio.Play(Second), fast = Audio.Play(Second, pitch: 2), late = Audio.Play(Second, delay: .5f), loop = Audio.Play(Second, loop: true);
        string Heard() => string.Join(" ", new[] { plain, fast, late, loop }.Select(id => Audio.IsPlaying(id) ? "x" : "-"));
        Assert.Equal("x x - x", Heard());
        Frames(24);
        Assert.Equal("x - x x", Heard());
        Audio.Pause(plain);
        Frames(30);
        Assert.Equal("- - x x", Heard());
        Audio.Pause(plain, false);
        Frames(16);
        Assert.Equal("x - - x", Heard());
        Frames(90);
        Assert.Equal("- - - x", Heard());
        Audio.Stop(loop);
        Audio.Stop(loop);
        Assert.Equal("- - - -", Heard());
        Assert.Empty(Failures);
    }
}
