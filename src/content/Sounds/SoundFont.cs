using System.Collections.Concurrent;
using System.Text;
using NVorbis;

namespace Snoutkin.Content;

/// <summary>
/// What a zone of a SoundFont says, by the format's own numbers; what is not here is passed over. SoftCutoff, by which soft notes
/// are duller, has no such number: the file keeps it elsewhere, as a "modulator".
/// </summary>
internal enum Setting
{
    FilterCutoff = 8, Pan = 17, Attack = 34, Hold = 35, Decay = 36, Sustain = 37, Release = 38, Instrument = 41,
    Keys = 43, Velocities = 44, Softening = 48, CoarseTune = 51, FineTune = 52, Sample = 53, Loops = 54, KeyTuning = 56,
    ExclusiveClass = 57, RootKey = 58, SoftCutoff = 100,
}

/// <param name="Data">With one sample more in front, as whoever reads between samples looks one back and two ahead.</param>
internal sealed record Sample(float[] Data, int Rate, int Key, int Cents, int LoopStart, int LoopEnd)
{
    public int Length => Data.Length - 3;
}

/// <summary>
/// The instruments of a SoundFont 2 file whose samples are Ogg Vorbis (SF3). A preset has zones for ranges of keys and
/// velocities, each naming an instrument; that has zones again, each naming a sample, which is decoded when first struck.
/// </summary>
internal sealed class SoundFont
{
    private const int PresetSize = 38, InstrumentSize = 22, SampleSize = 46, LoopGlide = 200;

    private readonly byte[] _file;
    private readonly Dictionary<string, (int Start, int Length)> _chunks = [];
    private readonly Dictionary<string, int> _presets = new(StringComparer.OrdinalIgnoreCase);
    private readonly ConcurrentDictionary<(char Kind, int Index), List<Dictionary<Setting, int>>> _zones = new();
    private readonly ConcurrentDictionary<int, Lazy<Sample>> _samples = new();

    public SoundFont(byte[] file)
    {
        _file = file;
        for (int at = 12; at + 8 <= file.Length;)
        {
            string name = Encoding.ASCII.GetString(file, at, 4);
            int length = BitConverter.ToInt32(file, at + 4);
            _chunks[name] = (at + 8, length);
            // What is in a list simply follows its head.
            at += name == "LIST" ? 12 : 8 + length;
            // Odd chunks should be followed by a 0; some packers leave it out.
            if (name != "LIST" && (length & 1) == 1 && at < file.Length && file[at] == 0)
                at++;
        }
        // The last of each kind only marks the end.
        for (int i = 0; i < _chunks["phdr"].Length / PresetSize - 1; i++)
            _presets.TryAdd(Encoding.ASCII.GetString(file, _chunks["phdr"].Start + i * PresetSize, 20).Split('\0')[0].Trim(), i);
    }

    public IReadOnlyCollection<string> Instruments => _presets.Keys;

    /// <summary>What sounds when a key is struck: mostly one sample, two for a wide sound, none beyond the instrument's range.</summary>
    public IEnumerable<SoundZone> Find(string instrument, int key, int velocity) =>
        from outer in Zones('p', _presets[instrument])
        where IsIn(outer, Setting.Keys, key) && IsIn(outer, Setting.Velocities, velocity)
        from inner in Zones('i', outer[Setting.Instrument])
        where IsIn(inner, Setting.Keys, key) && IsIn(inner, Setting.Velocities, velocity)
        select new SoundZone(_samples.GetOrAdd(inner[Setting.Sample], i => new Lazy<Sample>(() => Decode(i))).Value, inner, outer);

    private static bool IsIn(Dictionary<Setting, int> zone, Setting range, int value) =>
        !zone.TryGetValue(range, out int ends) || (value >= (ends & 255) && value <= ends >> 8);

    private List<Dictionary<Setting, int>> Zones(char kind, int index) => _zones.GetOrAdd((kind, index), _ =>
    {
        var (heads, bagAt, target) = kind == 'p' ? ("phdr", index * PresetSize + 24, Setting.Instrument) : ("inst", index * InstrumentSize + 20, Setting.Sample);
        int end = Number(heads, bagAt + (kind == 'p' ? PresetSize : InstrumentSize));
        var zones = new List<Dictionary<Setting, int>>();
        var common = new Dictionary<Setting, int>();
        for (int bag = Number(heads, bagAt); bag < end; bag++)
        {
            var zone = new Dictionary<Setting, int>(common);
            for (int i = Number(kind + "bag", bag * 4); i < Number(kind + "bag", bag * 4 + 4); i++)
                zone[(Setting)Number(kind + "gen", i * 4)] = (short)Number(kind + "gen", i * 4 + 2);
            for (int i = Number(kind + "bag", bag * 4 + 2); i < Number(kind + "bag", bag * 4 + 6); i++)
                if ((Number(kind + "mod", i * 10) & 255) == 2 && Number(kind + "mod", i * 10 + 2) == (int)Setting.FilterCutoff)
                    zone[Setting.SoftCutoff] = (short)Number(kind + "mod", i * 10 + 4);
            // A first zone that leads nowhere holds what the others have in common.
            if (zone.ContainsKey(target))
                zones.Add(zone);
            else
                common = zone;
        }
        return zones;
    });

    private int Number(string chunk, int at) => BitConverter.ToUInt16(_file, _chunks[chunk].Start + at);

    private Sample Decode(int index)
    {
        int head = _chunks["shdr"].Start + index * SampleSize;
        int At(int place) => BitConverter.ToInt32(_file, head + place);
        using var reader = new VorbisReader(new MemoryStream(_file, _chunks["smpl"].Start + At(20), At(24) - At(20))) { ClipSamples = false };
        var data = new float[reader.TotalSamples + 3];
        for (int at = 1, read; (read = reader.ReadSamples(data, at, data.Length - at)) > 0;)
            at += read;
        data[0] = data[1];
        // Start and end are places in the packed file, but loops are counted in samples from the sample's own start.
        int loopStart = At(28), loopEnd = At(32), glide = Math.Min(loopStart, LoopGlide);
        // Packing has moved the ends of loops apart, which would click: each end glides into what stands before its beginning.
        for (int i = -glide; i < 2; i++)
            data[loopEnd + i + 1] += (data[loopStart + i + 1] - data[loopEnd + i + 1]) * Math.Min(1, 1 + (float)i / glide);
        return new Sample(data, At(36), _file[head + 40], (sbyte)_file[head + 41], loopStart, loopEnd);
    }
}
