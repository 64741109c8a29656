using System.Text;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>Renders recipes and keeps what came out, as minutes of music take seconds to play.</summary>
internal sealed class SoundMaker(string folder, Instruments instruments)
{
    /// <summary>To be raised when the same recipe should sound otherwise.</summary>
    private const string Version = "5";

    public string State => Version + instruments.State;

    public byte[] Make(string file, XElement recipe)
    {
        string text = recipe.ToString(SaveOptions.DisableFormatting), kept = Path.Combine(folder, file.Replace('/', '~'));
        byte[] key = Key(text), before = File.Exists(kept) ? File.ReadAllBytes(kept) : [];
        if (before.AsSpan().StartsWith(key))
            return before[key.Length..];
        byte[] made = SoundRecipe.Render(file, recipe, instruments);
        // The instruments may have been fetched only now.
        SafeFile.Write(kept, [.. Key(text), .. made]);
        return made;
    }

    private byte[] Key(string recipe) => Encoding.ASCII.GetBytes(Hashes.Of([State, recipe]));
}
