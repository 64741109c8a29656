/*
 * Lists what friends did, newly requested on each opening. Load first waits for the atlas and then
 * for the news, and the list asks for rows by index from the stored news. Each row turns its type
 * into a sentence and its age in seconds into the largest fitting unit.
 */
namespace Snoutkin.Client;

/// <summary>What a friend has done, and how long ago.</summary>
public sealed class MagicTreeNewsItem : Component
{
    /// <summary>
    /// Seconds in a day, an hour and a minute. They must run from large to small, since the first
    /// that fits is taken, and each place belongs to a numbered text.
    /// </summary>
    private static readonly int[] Spans = [86400, 3600, 60];

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Piece")] private Image _pieceImg = null!;
    [Child("Gift")] private Node _giftImg = null!;
    [Child("Text")] private Text _contentText = null!;
    [Child("Time")] private Text _timeText = null!;

    public void SetData(MagicTreeNewsItemData news, SpriteAtlas? atlas)
    {
        _avatar.SetPlayerData(news.UserData);
        string key = news.Type switch
        {
            MagicTreeNewsItemType.SendProp => "MagicTree.News.SendProp",
            MagicTreeNewsItemType.GetProp => "MagicTree.News.GetProp",
            MagicTreeNewsItemType.StealProp => "MagicTree.News.StealProp",
            _ => "",
        };
        // An unknown type has no key, so its row keeps the avatar and the time but has an empty
        // sentence instead of a failed lookup.
        _contentText.Content = key.Length == 0 ? "" : StringUtils.FormatLanguage(key, news.UserData.Name, Language.GetText("MagicTree.Prop.Name." + news.Id));
        // A StealProp entry shows the present in place of the piece. The piece's sprite is set all
        // the same, but stays hidden.
        bool isPresent = news.Type == MagicTreeNewsItemType.StealProp;
        _giftImg.SetActive(isPresent);
        _pieceImg.Node.SetActive(!isPresent);
        _pieceImg.Sprite = atlas?.Get("exchange_prop_" + news.Id);
        // An age of 7200 fits the hour at place 1 and gives TimeText2 with 2; parts of a unit are
        // dropped, so 7199 gives 1. Below 60 nothing fits, and TimeText4 takes the bare seconds.
        int at = Array.FindIndex(Spans, span => news.Span >= span);
        _timeText.Content = at < 0 ? StringUtils.FormatLanguage("MessageCenter.TimeText4", news.Span)
            : StringUtils.FormatLanguage("MessageCenter.TimeText" + (at + 1), news.Span / Spans[at]);
    }
}

/// <summary>What has happened between the player's tree and those of friends.</summary>
public sealed class MagicTreeNewsUI : UIWin
{
    [Child("Panel/Content/NoDataHint")] private Node _noMsgData = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    private List<MagicTreeNewsItemData> _dataSource = [];
    private SpriteAtlas? _atlas;

    protected override void OnAwake()
    {
        base.OnAwake();
        _vList.OnRequestItem = item => item.gameObject.Get<MagicTreeNewsItem>()!.SetData(_dataSource[item.Index], _atlas);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _noMsgData.SetActive(false);
        StartRoutine(Load());
    }

    private System.Collections.IEnumerator Load()
    {
        // Comes before the news because rows read _atlas when they are drawn. If it stays null,
        // rows appear without a piece picture.
        yield return MagicTreeAssetsMgr.Instance.LoadMagicTreeSpriteatlas(atlas => _atlas = atlas);
        yield return MagicTreeMgr.Instance.RequestNewsData(news =>
        {
            // Filled before Rebuild, which makes the list ask for rows by index from it.
            _dataSource = [.. news];
            _vList.Rebuild(news.Count);
            _noMsgData.SetActive(news.Count == 0);
        });
    }
}
