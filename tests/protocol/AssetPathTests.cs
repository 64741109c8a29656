/*
 * Pins how AssetPathRules turns a path into a bundle and an asset name, and how a file name is
 * signed.
 */
namespace Snoutkin.Protocol.Tests;

public sealed class AssetPathTests
{
    /// <summary>
    /// Folders are joined by underscores in lower case, and a language moves behind a dot:
    /// English/Fonts becomes fonts.english. A localization path without a language has no bundle.
    /// Atlas counts only with its capital: atlas/Common/Icons is an ordinary file in a folder.
    /// </summary>
    [Theory]
    [InlineData("TopTip", "TopTip", "TopTip")]                                                    // no folder: a bundle's own name
    [InlineData("Assets/Common/TopTip", "assets_common", "TopTip")]
    [InlineData("Atlas/Common/Icons", "atlas_common_icons", "Icons")]
    [InlineData("atlas/Common/Icons", "atlas_common", "Icons")]
    [InlineData("Variants/Localization/English/Fonts/Font", "variants_localization_fonts.english", "Font")]
    [InlineData("Variants/Localization/Fonts", null, "Fonts")]
    [InlineData("Remote/Island/3/Sea/Rock", "remote_island_3", "Rock")]                           // an island is one download
    [InlineData("Remote/HeadFrame/12/AvatarFrame", "remote_headframe_12", "AvatarFrame")]
    public void APathLeadsToItsBundleAndName(string path, string? bundle, string name) =>
        Assert.Equal((bundle, name), (AssetPathRules.BundleOf(path), AssetPathRules.NameOf(path)));

    [Theory]
    [InlineData("Remote/Island/3", "remote_island_3")]
    [InlineData("Remote/Island/3/", "remote_island_3")]
    [InlineData("remote_island_3", "remote_island_3")]
    public void AFolderOrABundleLeadsToTheBundle(string folder, string bundle) =>
        Assert.Equal(bundle, AssetPathRules.BundleOfFolder(folder));

    /// <summary>
    /// Of the 32 digits the middle sixteen are used, from the ninth to the twenty-fourth.
    /// </summary>
    [Fact]
    public void TheSignStandsBeforeTheEnding() => Assert.Equal("AssetBundleFiles-89abcdef01234567.txt",
        AssetBundleConst.SignedName("AssetBundleFiles.txt", "0123456789abcdef0123456789abcdef"));
}
