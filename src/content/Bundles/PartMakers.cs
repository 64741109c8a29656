namespace Snoutkin.Content;

/// <summary>What parts of bundles are made with when their own file is not enough.</summary>
internal sealed record PartMakers(FontSource Fonts, SoundMaker Sounds)
{
    /// <summary>Changes when the same file would be made into something else.</summary>
    public string StateFor(AssetKind kind) => kind switch
    {
        AssetKind.Font => Fonts.State,
        AssetKind.Sound => Sounds.State,
        _ => "",
    };
}
