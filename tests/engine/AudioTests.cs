/*
 * Tests sound in two layers: voices that Audio starts and that advance with the frames, and the
 * samples below them, packed by SoundFormat and read back by SoundReader. Make builds sounds in
 * memory, so no files are needed. Sample arrays hold two channels in turn, which makes them twice
 * as long as their number of frames. The Limiter is tested by itself on plain arrays.
 */
namespace Snoutkin.Engine.Tests;

/// <summary>Sounds live by the game's frames, whether anybody hears them or not.</summary>
public sealed class AudioTests : SceneTest
{
    /// <summary>
    /// 96000 numbers are 48000 pairs, exactly one second at a rate of 48000.
    /// </summary>
    private static readonly Sound Second = Make(new float[96000]);

    private static Sound Make(float[] samples, float beat = 0) =>
        SoundFormat.Read("Sound", SoundFormat.Pack(samples, new SoundHead(48000, samples.Length / 2, beat, false)));

    [Fact]
    public void VoicesBeginPauseAndEndOnTime()
    {
        // The times to expect are 1 second for plain, .5 for fast at double pitch, .5 to 1.5 for
        // late, and no end for loop. Heard lists them in this order.
        int plain = Audio.Play(Second), fast = Audio.Play(Second, pitch: 2), late = Audio.Play(Second, delay: .5f), loop = Audio.Play(Second, loop: true);
        string Heard() => string.Join(" ", new[] { plain, fast, late, loop }.Select(id => Audio.IsPlaying(id) ? "x" : "-"));
        Assert.Equal("x x - x", Heard());
        // At 45 frames a second this is about .53 seconds: fast has just ended and late has just
        // begun.
        Frames(24);
        Assert.Equal("x - x x", Heard());
        Audio.Pause(plain);
        Frames(30);
        Assert.Equal("- - x x", Heard());
        Audio.Pause(plain, false);
        // Plain stood still for 30 frames and has now played 40, about .89 seconds, so it still
        // sounds. Late ended at 1.5 seconds, shortly before.
        Frames(16);
        Assert.Equal("x - - x", Heard());
        Frames(90);
        Assert.Equal("- - - x", Heard());
        Audio.Stop(loop);
        // Stopping a voice that is already gone must do nothing and report no failure.
        Audio.Stop(loop);
        Assert.Equal("- - - -", Heard());
        Assert.Empty(Failures);
    }

    /// <summary>A chord that begins suddenly on one side, with a hiss on the other, and an odd length.</summary>
    [Theory]
    [InlineData(20011, 80)]     // plain
    [InlineData(40011, 20)]     // packed
    public void ASoundComesOutAsItWentIn(int frames, float decibels)
    {
        // The first 4500 frames are silent. After them the even places hold two tones and the odd
        // places a faint noise.
        var random = new Random(1);
        var samples = new float[2 * frames];
        for (int i = 9000; i < samples.Length; i += 2)
            (samples[i], samples[i + 1]) = (.3f * MathF.Sin(i * .02f) + .3f * MathF.Sin(i * .11f), .02f * random.NextSingle());
        // Ten places too many, so that the count returned shows where the sound itself ends.
        var back = new float[samples.Length + 10];
        Assert.Equal(samples.Length, new SoundReader(Make(samples)).Read(back));
        // The strength of the signal against that of the error, in decibels: 80 means that the
        // error has a hundred-millionth of the energy, 20 a hundredth.
        float wrong = samples.Zip(back, (a, b) => (a - b) * (a - b)).Sum(), all = samples.Sum(s => s * s);
        Assert.InRange(10 * MathF.Log10(all / wrong), decibels, 120);

        var reader = new SoundReader(Make(samples), isLooping: true);
        var twice = new float[samples.Length * 2];
        // Two reads of unequal size must join without a seam, and the second round must equal the
        // first number for number.
        reader.Read(twice.AsSpan(0, 5002));
        reader.Read(twice.AsSpan(5002));
        Assert.Equal(back[..samples.Length], twice[samples.Length..]);
    }

    /// <summary>The beginning lies where it was, and the end goes on into it.</summary>
    [Fact]
    public void MusicGoesRoundWithoutAGap()
    {
        // Both tones make whole numbers of waves in a second, so after 21 seconds the end fits the
        // beginning and any gap in the loop shows as an error.
        const int seconds = 21, rate = 32000;
        float Tone(double at) => .4f * (float)Math.Sin(at * 2 * Math.PI * 440) + .2f * (float)Math.Sin(at * 2 * Math.PI * 1000);
        var samples = new float[2 * seconds * rate];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = Tone(i / 2 / (double)rate);
        var music = SoundFormat.Read("Music", SoundFormat.Pack(samples, new SoundHead(rate, samples.Length / 2, .5f, false), isLoop: true));
        Assert.Equal((seconds, .5f), (music.Seconds, music.Beat));
        var reader = new SoundReader(music, isLooping: true);
        // One second longer than the music, so the reading passes the seam. It goes by music.Rate,
        // not by the rate put in.
        var heard = new float[2 * (seconds + 1) * music.Rate];
        Assert.Equal(heard.Length, reader.Read(heard));
        float worst = 0;
        for (int i = 0; i < heard.Length; i++)
            worst = Math.Max(worst, Math.Abs(heard[i] - Tone(i / 2 / (double)music.Rate)));
        Assert.InRange(worst, 0, .08f);
    }

    [Fact]
    public void MusicGoesOnFromALaterMoment()
    {
        const int seconds = 32, rate = 48000;
        var samples = new float[2 * seconds * rate];
        // The whole division i / 2 / rate is the current second, so each second has its own pitch:
        // 200 in the first, 280 at second 8. A jump to the wrong second cannot pass unnoticed.
        for (int i = 0; i < samples.Length; i++)
            samples[i] = .5f * MathF.Sin(i / 2 / (float)rate * 2 * MathF.PI * (200 + i / 2 / rate * 10));
        var music = SoundFormat.Read("Music", SoundFormat.Pack(samples, new SoundHead(rate, samples.Length / 2, .5f, false), isLoop: true));
        float[] whole = new float[samples.Length], later = new float[2 * rate];
        new SoundReader(music, isLooping: true).Read(whole);
        var reader = new SoundReader(music, isLooping: true);
        reader.GoTo(8);
        reader.Read(later);
        Assert.InRange(later.Zip(whole[(8 * 2 * rate)..], static (a, b) => MathF.Abs(a - b)).Max(), 0, .01f);

        int id = Audio.Play(music, loop: true, isMusic: true, from: 8);
        Frames(1);
        Assert.Equal(16, Audio.NextSection(id), 3);
        Audio.Stop(id);
    }

    [Fact]
    public void TwentyLoudSoundsDoNotTear()
    {
        // One limiter takes all three arrays, and their order counts. The quiet one passes
        // unchanged, the loud one is pressed from 16 to at most 1, and the last still starts under
        // that pressure, near .5 / 16 = .03, and recovers within its two seconds.
        var limiter = new Limiter();
        float[] quiet = [.5f, -.5f, .9f, 0], loud = [.. Enumerable.Range(0, 4800).Select(i => 16 * MathF.Sin(i * .05f))];
        limiter.Hold(quiet, 2, 48000);
        Assert.Equal([.5f, -.5f, .9f, 0], quiet);
        limiter.Hold(loud, 2, 48000);
        Assert.InRange(loud.Max(MathF.Abs), .9f, 1);
        float[] after = [.. Enumerable.Repeat(.5f, 2 * 96000)];
        limiter.Hold(after, 2, 48000);
        Assert.True(after[0] < .1f && after[^1] > .49f, "it comes back slowly");
    }

    [Fact]
    public void MusicTellsItsBeat()
    {
        int music = Audio.Play(Make(new float[96000], beat: .5f), loop: true);
        Frames(1);
        float wait = Audio.SecondsToBeat(music);
        // One frame of the half-second beat has passed, which leaves about .48.
        Assert.InRange(wait, .4f, .5f);
        Frames(3);
        Assert.Equal(wait - 3 * GameTime.FrameSeconds, Audio.SecondsToBeat(music), 3);
        Audio.Stop(music);
    }
}
