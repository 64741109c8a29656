using System.Text;

namespace Snoutkin.Engine;

/// <summary>A font with its stand-ins: letters that it lacks are taken from the shared fallback fonts.</summary>
public sealed class Font : Asset
{
    private static readonly List<FontFace> Fallbacks = [];
    private static Font? _default;

    private readonly FontFace _face;

    private Font(string name, FontFace face) : base(name) => _face = face;

    /// <summary>For texts that name none. Until there is one, texts have no letters.</summary>
    public static Font? Default
    {
        get => _default;
        set
        {
            _default = value;
            Text.FontsChanged();
        }
    }

    /// <summary>Stands in a bundle for a font that another one has: files of ten megabytes need not be there twice.</summary>
    public static byte[] Link(string path) => Encoding.UTF8.GetBytes("=" + path);

    /// <summary>Null, and a line in the log, when the bytes are no font.</summary>
    public static Font? Load(string name, byte[] bytes)
    {
        if (bytes is [(byte)'=', .. var path] && AssetPaths.Find<Font>(Encoding.UTF8.GetString(path)) is { } same)
            return new Font(name, same._face);
        if (FontFace.Load(bytes) is { } face)
            return new Font(name, face);
        Log.Error($"[Font] {name} is no font that can be read");
        return null;
    }

    /// <summary>Adds a stand-in for what the others lack: other scripts, mostly.</summary>
    public static void AddFallback(Font font)
    {
        if (Fallbacks.Contains(font._face))
            return;
        Fallbacks.Add(font._face);
        Text.FontsChanged();
    }

    /// <summary>The room that one letter takes in a line.</summary>
    public float Advance(char letter, float size)
    {
        var face = FaceFor(letter);
        return face.Shaper.TryGetNominalGlyph(letter, out uint glyph)
            ? face.Shaper.GetHorizontalGlyphAdvance(glyph) * size / FontFace.Em
            : 0;
    }

    /// <summary>Whether anything of the text would be seen.</summary>
    public bool CanShow(string text) => text.EnumerateRunes().Any(rune =>
        (Rune.IsLetterOrDigit(rune) || Rune.IsPunctuation(rune) || Rune.IsSymbol(rune)) && FaceFor(rune.Value).Has(rune.Value));

    internal FontFace Face => _face;

    internal FontFace FaceFor(int codepoint)
    {
        if (_face.Has(codepoint))
            return _face;
        foreach (var face in Fallbacks)
            if (face.Has(codepoint))
                return face;
        return _face;
    }
}
