/*
 * Reads and writes the text lists that say which bundles there are. AssetBundleFileManifest.Parse
 * splits a list into lines, has AssetBundleFileInfo.Parse check them and files the good ones by
 * name. The sign, cut from the middle of the hash, goes into the stored file name, so a bundle
 * with another sign gets another file. AssetBundleBuildInfo stands apart and holds one line of
 * three fields.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One line of a bundle list: name, content hash and size. Files are stored under a name that carries part of the hash.</summary>
public sealed class AssetBundleFileInfo
{
    private const char PropertySeparator = '|';
    private const char FileNameSplit = '-';
    private const int SignStart = 8, SignLength = 16;

    public AssetBundleFileInfo(string fileName, string hash128, ulong size)
    {
        this.fileName = fileName;
        // A bare 16-character sign is padded to 32, with 8 zeros on either side, so that cutting
        // from position 8 gives it back.
        this.hash128 = hash128.Length == SignLength ? $"00000000{hash128}00000000" : hash128;
        this.size = size;
    }

    public string fileName { get; }
    public string hash128 { get; }
    public ulong size { get; }
    public string sign => hash128.Substring(SignStart, SignLength);
    public string signedFileName => GetSignedFileName(fileName, sign);

    /// <summary>None for a line that is not whole, or that names something outside the folder of the bundles.</summary>
    public static AssetBundleFileInfo? Parse(string line)
    {
        var fields = line.Trim().Split(PropertySeparator);
        // The hash needs 8 + 16 = 24 characters, or taking the sign would throw. NumberStyles.None
        // lets through digits alone, and fields after the third are ignored.
        return fields.Length >= 3 && fields[1].Length >= SignStart + SignLength && FileNames.IsPlain(fields[0]) && FileNames.IsPlain(fields[1])
            && ulong.TryParse(fields[2], NumberStyles.None, CultureInfo.InvariantCulture, out ulong size)
            ? new AssetBundleFileInfo(fields[0], fields[1], size)
            : null;
    }

    public static string GetSignedFileName(string name, string sign)
    {
        string extension = Path.GetExtension(name);
        // With the sign 89abcdef01234567, "map.bytes" becomes "map-89abcdef01234567.bytes"; a name
        // without an extension gets the sign at its end.
        return name[..^extension.Length] + FileNameSplit + sign + extension;
    }

    public static string GetUnsignedFileName(string name)
    {
        string extension = Path.GetExtension(name);
        // Cuts at the first hyphen, so this undoes GetSignedFileName for names that hold none
        // themselves.
        return name[..^extension.Length].Split(FileNameSplit)[0] + extension;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{fileName}{PropertySeparator}{hash128}{PropertySeparator}{size}");
}

/// <summary>A bundle list: what there is, by name.</summary>
public sealed class AssetBundleFileManifest
{
    public Dictionary<string, AssetBundleFileInfo> fileInfoDict { get; } = [];

    public void Parse(string text)
    {
        // A new list replaces the old one. Broken lines are passed over, and of two lines with one
        // name the later wins.
        fileInfoDict.Clear();
        foreach (string line in text.Split('\n'))
            if (AssetBundleFileInfo.Parse(line) is { } info)
                fileInfoDict[info.fileName] = info;
    }

    public AssetBundleFileInfo? Find(string name) => fileInfoDict.GetValueOrDefault(name);
}

/// <summary>Which lists the program was shipped with.</summary>
public sealed class AssetBundleBuildInfo
{
    public string timestamp { get; } = "";
    public string configSign { get; } = "";
    public string remoteConfigSign { get; } = "";

    public AssetBundleBuildInfo(string text)
    {
        var fields = text.Trim().Split('|');
        // With fewer than three fields the properties stay empty.
        if (fields.Length >= 3)
            (timestamp, configSign, remoteConfigSign) = (fields[0], fields[1], fields[2]);
    }

    public override string ToString() => string.Join('|', timestamp, configSign, remoteConfigSign);
}
