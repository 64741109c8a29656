/*
 * Turns a bundle's pictures into packed pages and sprite places, or reads them back when nothing
 * has changed. Get hashes the pictures into a key and takes the stored file if it carries the same
 * key; otherwise Bake draws, packs and paints, and Write stores the result. Sizes, pixels and
 * places are tied together by a picture's position in one sorted list, so that order must hold
 * from drawing to the sprites.
 */
using System.Globalization;
using System.IO.Compression;

namespace Snoutkin.Content;

/// <summary>The pages of a bundle, packed, with the place of each picture.</summary>
internal sealed record BakedPages(List<byte[]> Pages, List<(string Path, SpriteEntry Sprite)> Sprites);

/// <summary>Bakes pictures onto pages. The pages are kept, as drawing is most of a build's work.</summary>
internal sealed class PageCache(string folder)
{
    /// <summary>To be raised when the same sources should give other pixels.</summary>
    private const string Version = "1";

    /// <summary>
    /// Sorted, so the order in which pictures arrive does not change the key. Width and Height are
    /// not listed, since Picture.Make writes both into the Svg.
    /// </summary>
    public static string KeyOf(List<Picture> pictures) => Hashes.Of(pictures.OrderBy(p => p.AssetPath, StringComparer.Ordinal)
        .SelectMany(p => (string[])[p.AssetPath, p.Svg, p.Unit.ToString(CultureInfo.InvariantCulture), p.Border.ToString(), p.Pivot.ToString()]).Prepend(Version));

    /// <param name="bundle">Its name.</param>
    public BakedPages Get(string bundle, List<Picture> pictures, Action<Picture, Exception> fail)
    {
        string file = Path.Combine(folder, $"{bundle}.pages"), key = KeyOf(pictures);
        if (Read(file, key) is { } known)
            return known;
        var baked = Bake([.. pictures.OrderBy(p => p.AssetPath, StringComparer.Ordinal)], fail);
        Write(file, key, baked);
        return baked;
    }

    private static BakedPages Bake(List<Picture> pictures, Action<Picture, Exception> fail)
    {
        var pixels = new Pixels[pictures.Count];
        // The bodies run on several threads. Each writes only its own slot, but fail may be called
        // by several at once.
        Parallel.For(0, pictures.Count, i =>
        {
            try
            {
                pixels[i] = Baker.Bake(pictures[i]);
            }
            catch (Exception e)
            {
                fail(pictures[i], e);
                // Blank, 2 by 2 pixels of 4 bytes, so that the slot is filled: packing and
                // painting read it like any other.
                pixels[i] = new Pixels(2, 2, new byte[16]);
            }
        });
        var pages = Packer.Pack([.. pixels.Select(p => (p.Width, p.Height))]);
        var sprites = new List<(string, SpriteEntry)>();
        for (int n = 0; n < pages.Count; n++)
        {
            var page = pages[n];
            foreach (var (i, x, y) in page.Places)
            {
                var (picture, size) = (pictures[i], pixels[i]);
                // Places are fractions of the page: x 10 and width 20 on a page 100 wide give .1
                // and .3.
                sprites.Add((picture.AssetPath, new SpriteEntry(n, (float)x / page.Width, (float)y / page.Height,
                    (float)(x + size.Width) / page.Width, (float)(y + size.Height) / page.Height, picture.Size, picture.Border, picture.Pivot)));
            }
        }
        // Slot n has to hold page n, since the sprites name their page by number.
        var packed = new byte[pages.Count][];
        Parallel.For(0, pages.Count, i =>
        {
            using var page = PagePainter.Paint(pages[i], pixels);
            packed[i] = PageFormat.Pack(page, CompressionLevel.Fastest);
        });
        foreach (var picture in pixels)
            picture.Dispose();
        return new BakedPages([.. packed], sprites);
    }

    /// <summary>A bundle file of its own serves as the cache's format.</summary>
    private static void Write(string file, string key, BakedPages baked)
    {
        var writer = new BundleWriter();
        foreach (byte[] page in baked.Pages)
            writer.AddPage(page);
        foreach (var (path, sprite) in baked.Sprites)
            writer.AddSprite(path, sprite);
        // An empty text whose path is the key: by it Read tells whether the file still fits the
        // pictures.
        writer.Add(key, AssetKind.Text, []);
        SafeFile.Write(file, writer.ToBytes());
    }

    private static BakedPages? Read(string file, string key)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            using var index = new BundleIndex(file);
            if (!index.Entries.Exists(e => e.Kind == AssetKind.Text && e.Path == key))
                return null;
            // Both lists are filled here, while the index is still open.
            return new BakedPages(
                [.. index.Entries.Where(e => e.Kind == AssetKind.Page).Select(index.ReadPacked)],
                [.. index.Entries.Where(e => e.Kind == AssetKind.Sprite).Select(e => (e.Path, e.Sprite!))]);
        }
        catch (BundleException)
        {
            return null;
        }
    }
}
