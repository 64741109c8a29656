using System.Collections.Concurrent;

namespace Snoutkin.Content;

/// <summary>Which assets there are, and in which bundle.</summary>
internal sealed class AssetTable
{
    private readonly Dictionary<(AssetKind Kind, string Path), (string Bundle, string File)> _assets = [];
    private readonly Dictionary<(AssetKind Kind, string Bundle, string Name), string> _names = [];

    public void Add(AssetKind kind, string path, string bundle, string file, ConcurrentBag<SourceProblem> problems)
    {
        if (!_assets.TryAdd((kind, path), (bundle, file)))
            problems.Add(new SourceProblem(file, 0, $"{path} is already in {_assets[(kind, path)].File}"));
        // The client asks a bundle by the last part of the path; pictures of an atlas are asked for through it.
        if (kind != AssetKind.Sprite && !_names.TryAdd((kind, bundle, AssetPathRules.NameOf(path)), file))
            problems.Add(new SourceProblem(file, 0, $"{_names[(kind, bundle, AssetPathRules.NameOf(path))]} has the same name in the same bundle"));
    }

    /// <summary>Throws a <see cref="FormatException"/> that tells what was meant, if that can be guessed.</summary>
    public string BundleOf(Type type, string path)
    {
        if (AssetTypes.KindOf(type) is { } kind)
        {
            if (_assets.TryGetValue((kind, path), out var found))
                return found.Bundle;
            string name = AssetPathRules.NameOf(path);
            string? near = _assets.Keys.Where(a => a.Kind == kind && AssetPathRules.NameOf(a.Path).Equals(name, StringComparison.OrdinalIgnoreCase))
                .Select(a => a.Path).FirstOrDefault();
            if (near != null)
                throw new FormatException($"there is no {type.Name} \"{path}\"; {near} would be one");
        }
        throw new FormatException($"there is no {type.Name} \"{path}\"");
    }
}
