/*
 * Feeds single lines to the bundle list's parser and counts the entries, as a name or digest that
 * holds a path must not get in.
 */
namespace Snoutkin.Client.Tests;

public sealed class BundleListTests
{
    private const string Digest = "0123456789abcdef0123456789abcdef";

    [Theory]
    [InlineData($"remote_island_6|{Digest}|12", true)]
    [InlineData($"remote_island_6|{Digest}|many", false)]
    [InlineData($"remote_island_6|{Digest}", false)]
    [InlineData("remote_island_6|0123|12", false)]
    [InlineData($"../settings|{Digest}|12", false)]
    [InlineData($"C:settings|{Digest}|12", false)]
    [InlineData("remote_island_6|01234567/../../../cdef0123456789abcdef|12", false)]
    public void OnlyFilesOfTheBundleFolderCanBeListed(string line, bool isListed)
    {
        var list = new AssetBundleFileManifest();
        // The empty line in front and the Windows line end must neither add an entry nor spoil a
        // good one.
        list.Parse($"\n{line}\r\n");
        Assert.Equal(isListed ? 1 : 0, list.fileInfoDict.Count);
    }
}
