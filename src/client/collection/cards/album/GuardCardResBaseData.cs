namespace Snoutkin.Client;

/// <summary>What a card and a set have in common: a name and a picture on the content server.</summary>
public abstract class GuardCardResBaseData
{
    private const string PictureFolder = "app/cocos/varnholt/guard/guardCard{0}/{1}";

    public string Name { get; protected set; } = "";
    public string FileName { get; protected set; } = "";

    public virtual void InitWithConfig(Pb.GuardCardResConfig row)
    {
        FileName = FileNames.IsPlain(row.fileName) ? row.fileName : "";
        Name = ParseName(row);
    }

    public static string ParseName(Pb.GuardCardResConfig row) => Language.CurrentLanguage switch
    {
        "ChineseTraditional" => row.zhTw,
        "Chinese" or "ChineseSimplified" => row.zhCn,
        _ => row.enUs,
    };

    protected string PathOf(long group) => StringUtils.Format(PictureFolder, group, FileName);
}
