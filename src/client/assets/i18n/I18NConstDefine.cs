namespace Snoutkin.Client;

public static class I18NConstDefine
{
    /// <summary>In the version table: what follows is an expression.</summary>
    public const string VersionRegexPrefix = "RegEx|";

    public const int HttpRetryTimes = 2;
    public const int HttpRetryTimesForNotLoginRequireType = 5;

    public const string I18NConfParserType_Json = "json";
    public const string I18NConfParserType_Xml = "xml";
    public const string I18NRetrieverType_Http = "http";
    public const string I18NUnpackerType_StringTable = "stringtable";
    public const string I18NUnpackerType_AssetBundle = "assetbundle";
}

/// <summary>The resources that the game itself asks for.</summary>
public static class I18NGameResType
{
    public const string Language = nameof(Language);
    public const string CdnImageUrl = nameof(CdnImageUrl);
    public const string AssetBundleTable = nameof(AssetBundleTable);
}

/// <summary>Where the list of one language's resources lies.</summary>
public sealed record I18NLocalizeLanguageConfig(string Name, string RetrieverType, string ResourcePath)
{
    public static I18NLocalizeLanguageConfig? CopyFromProtobuf(Pb.I18NLocalConfig? row) =>
        row == null ? null : new I18NLocalizeLanguageConfig(row.name, row.retrieverType, row.resourcePath);
}
