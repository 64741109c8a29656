using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>Renders recipes and keeps what came out, as minutes of music take seconds to play and to pack.</summary>
internal sealed class SoundMaker(string cache, Instruments instruments)
{
    /// <summary>To be raised when the same recipe should sound otherwise.</summary>
    private const string Version = "6";

    private readonly Kept _kept = new(Path.Combine(cache, "sounds"));

    public string State => Version + instruments.State;

    public byte[] Make(string file, XElement recipe) =>
        _kept.Get(file, () => State + recipe.ToString(SaveOptions.DisableFormatting), () => SoundRecipe.Render(file, recipe, instruments));
}
