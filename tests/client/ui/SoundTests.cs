/*
 * Reads the samples of every sound the game names or ships and measures them, so that no one has
 * to listen for faults. Names and Files supply the sounds, SamplesOf unpacks one, and ProblemsOf
 * and LoudnessOf judge the samples. Loops and music are held to other rules than short effects,
 * while the remaining tests compare sounds with each other: music by its beat, rewards by loudness
 * and length.
 */
using System.Reflection;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>What is wrong with a sound is heard in the game and seen in its samples: silence, clipping, clicks, gaps in a loop.</summary>
public sealed class SoundTests : ClientTest
{
    /// <summary>
    /// These are too short to be taken for music by their length, so they are named here to be
    /// checked at their seam.
    /// </summary>
    private static readonly HashSet<string> Loops = [AudioNames.WheelRollStart, AudioNames.IslandBuildLoop, AudioNames.CoinMinerMapMove];

    private const float LongestWait = .01f, ShortestMusic = 20;

    /// <summary>All pieces find together again after so many seconds: their beats are three, four and four and a half in the same time.</summary>
    private const float CommonTime = 3.84f;

    private static IEnumerable<string> Names => typeof(AudioNames).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(f => f.GetValue(null)).OfType<string>();

    /// <summary>
    /// Turns a path into an asset name: folder/a.sound.xml below the content folder becomes
    /// folder/a, with forward slashes on every system.
    /// </summary>
    private static IEnumerable<string> Files => Directory.EnumerateFiles(Folders.Content, "*.sound.xml", SearchOption.AllDirectories)
        .Select(static file => Path.GetRelativePath(Folders.Content, file)[..^".sound.xml".Length].Replace('\\', '/'));

    [Fact]
    public void SoundsAreThereAndClean()
    {
        var problems = new List<string>();
        // The union finds names without a file as well as faults in files that no constant names,
        // and takes a name found in both once.
        foreach (string name in Names.Union(Files))
        {
            if (AssetPaths.Find<Sound>(name) is { } sound)
                problems.AddRange(ProblemsOf(name, sound).Select(p => $"{name}: {p}"));
            else
                problems.Add($"{name} is missing");
        }
        Assert.Empty(problems);
    }

    [Fact]
    public void MusicIsLongAndOfOneTempo()
    {
        var pieces = Files.Select(AssetPaths.Find<Sound>).OfType<Sound>().Where(static sound => sound.Seconds > ShortestMusic).ToList();
        // Assert.All passes on an empty list, so the count is checked first.
        Assert.InRange(pieces.Count, 11, 99);
        Assert.All(pieces, static piece =>
        {
            Assert.True(piece.Seconds >= 120, $"{piece} lasts {piece.Seconds:0} s");
            // Both quotients must be whole. A beat of .48 s goes 8 times into 3.84 s, one of .64 s
            // 6 times; bars is the length of the piece counted in beats, so that it ends on one.
            float beats = CommonTime / piece.Beat, bars = piece.Seconds / piece.Beat;
            Assert.True(MathF.Abs(beats - MathF.Round(beats)) < .001f && MathF.Abs(bars - MathF.Round(bars)) < .01f, $"{piece} has a beat of {piece.Beat} s");
        });
    }

    /// <summary>A finished island is not a handful of coins.</summary>
    [Theory]
    [InlineData(AudioNames.WheelGoldNormal)]
    [InlineData(AudioNames.RewardDisplayItemShow)]
    [InlineData(AudioNames.TournamentScoreGain)]
    public void GreatMomentsAreLouderAndLongerThanSmallGains(string small)
    {
        (Sound great, Sound little) = (AssetPaths.Find<Sound>(AudioNames.Jubilee)!, AssetPaths.Find<Sound>(small)!);
        Assert.True(great.Seconds > 2 * little.Seconds, $"{great.Seconds:0.0} s, {little.Seconds:0.0} s");
        Assert.True(LoudnessOf(great) > 1.2f * LoudnessOf(little), $"{LoudnessOf(great):0.000}, {LoudnessOf(little):0.000}");
    }

    [Fact]
    public void TheMoreIsWonTheLouderItSounds()
    {
        string[] ladder = [AudioNames.WheelGoldNormal, AudioNames.WheelGoldGood, AudioNames.WheelGoldGreat, AudioNames.WheelGoldExcellent, AudioNames.Jubilee];
        float[] loudness = [.. ladder.Select(static name => LoudnessOf(AssetPaths.Find<Sound>(name)!))];
        // Equal neighbours pass; only a step that is quieter than the one before it fails.
        Assert.Equal(loudness.Order(), loudness);
    }

    private static float[] SamplesOf(Sound sound)
    {
        // Two channels lie interleaved, so a second takes twice Rate samples. That makes a chunk
        // of Rate samples half a second and one of Rate / 5 a tenth.
        var samples = new float[sound.Frames * 2];
        new SoundReader(sound).Read(samples);
        return samples;
    }

    /// <summary>Of the loudest half second.</summary>
    private static float LoudnessOf(Sound sound) => SamplesOf(sound).Chunk(sound.Rate).Max(static half => MathF.Sqrt(half.Average(static s => s * s)));

    private static IEnumerable<string> ProblemsOf(string name, Sound sound)
    {
        float[] samples = SamplesOf(sound);
        float peak = samples.Max(MathF.Abs), loudness = samples.Chunk(sound.Rate / 5).Max(tenth => MathF.Sqrt(tenth.Average(s => s * s)));
        // Packing lifts a peak by up to a tenth.
        if (peak is < .15f or > .99f)
            yield return $"its peak is {peak:0.00}";
        if (loudness is < .03f or > .4f)
            yield return $"the loudest tenth of a second has {loudness:0.000}";
        if (Loops.Contains(name) || sound.Seconds > ShortestMusic)
        {
            // The last frame is followed by the first, so the jumps of both channels are added up:
            // [0] against [^2], [1] against [^1].
            if (MathF.Abs(samples[0] - samples[^2]) + MathF.Abs(samples[1] - samples[^1]) > .05f)
                yield return "its loop clicks";
            yield break;
        }
        if (sound.Seconds is < .03f or > 11)
            yield return $"it lasts {sound.Seconds:0.00} s";
        // The index counts samples of both channels, hence the 2: at a rate of 48000 the first
        // audible one may be at 960 at most. A silent sound gives -1 and passes here, but its peak
        // was reported above.
        if (Array.FindIndex(samples, s => MathF.Abs(s) > .0025f * peak) > sound.Rate * 2 * LongestWait)
            yield return "it begins with silence";
        // Rate / 500 samples of two channels are the last millisecond.
        if (MathF.Abs(samples[0]) > .1f * peak || samples[^(sound.Rate / 500)..].Max(MathF.Abs) > .05f * peak)
            yield return "it begins or ends with a click";
    }
}
