namespace Snoutkin.Engine;

/// <summary>Pictures that belong together, asked for by name.</summary>
public sealed class SpriteAtlas(string name, IReadOnlyDictionary<string, Sprite> sprites) : Asset(name)
{
    public IReadOnlyDictionary<string, Sprite> Sprites { get; } = sprites;

    public Sprite? Get(string? name) => name != null && Sprites.TryGetValue(name, out var sprite) && !sprite.IsGone ? sprite : null;
}
