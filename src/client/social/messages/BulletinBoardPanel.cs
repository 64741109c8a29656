/*
 * Fetches the announcements, keeps those valid for the present time and version, and shows them in
 * a window. GetConfig fills the static s_entries, which HasNews and Popup read. QueuePopup waits
 * for a calm screen and runs Show, which loads texts and entries anew and then calls Popup, or
 * queues again if the screen is no longer calm. Show stops when today's date is already stored;
 * Popup makes no such check. One BulletinBoardItem is created for each entry, and it creates one
 * BulletinBoardTextNode for each paragraph.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What the makers have to say. It comes by itself once a day, and whenever the player taps its door.</summary>
public sealed class BulletinBoardPanel : UIWin
{
    private const string Tag = "[BulletinBoardPanel]";
    private const string LastKey = "last_login_time";
    private const int Priority = 100;

    /// <summary>What is valid now.</summary>
    private static List<Pb.BulletinBoardConfig> s_entries = [];

    [Child("Panel/Content/List")] private ScrollView _mVList = null!;
    [Child("Panel/Content/List/Entry")] private Template _entry = null!;

    /// <summary>
    /// The text changes when the local time stamp passes midnight. The invariant culture keeps its
    /// form the same under every device language, which matters because it is compared with a
    /// stored string.
    /// </summary>
    private static string Today => DateTime.UnixEpoch.AddSeconds(NewDays.LocalTimeStamp).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public static IEnumerator GetConfig()
    {
        // Emptied before asking, so entries of an earlier call do not outlive a request that
        // brings nothing; HasNews is then false and the door is hidden.
        s_entries = [];
        // Both ends of the period count: with stime 100 and etime 200, an entry is kept at 100 and
        // at 200 but not at 201. The version has to be equal, not just lower.
        yield return ConfigCenterMgr.Instance.RequestConfig<Pb.BulletinBoardConfigAry>(ConfigKeys.BulletinBoardConfig,
            static table => s_entries = Select(table.ary, NewDays.LocalTimeStamp, GameConfig.Version));
        if (HasNews)
            ActivityCenterMgr.Instance.GetActivityData(ActivityName.Notice)?.SetDoneStatus(false);
        else
            HideNoticeEnterHandle();
    }

    public static bool HasNews => s_entries.Count > 0;

    /// <summary>The table itself stays whole: others get the same one.</summary>
    internal static List<Pb.BulletinBoardConfig> Select(IEnumerable<Pb.BulletinBoardConfig> entries, long now, string version) =>
        [.. entries.Where(entry => now >= entry.stime && now <= entry.etime && entry.ver == version)];

    private static void HideNoticeEnterHandle()
    {
        Debug.Log("[BulletinBoard] HideNoticeEnterHandle");
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.Notice) is not { } notice)
            return;
        // The state changes before the event is raised, so listeners already find the notice done.
        notice.SetDoneStatus(true);
        EventCenter.Invoke(EventNames.RefreshActivityCenter, notice);
    }

    /// <summary>Comes once a day, as soon as the player rests.</summary>
    public static void QueuePopup() => FreeScreen.WhenCalm(Priority, static () => GameStateMgr.Instance.WheelButonEnabled, Show,
        isNews: true, WinID.BulletinBoardPanel);

    public static IEnumerator Show()
    {
        if (UserPrefs.GetString(LastKey) == Today)
            yield break;
        yield return MessageCenterMgr.Instance.LoadLanguageConfig();
        // The day's news are written when the player comes.
        yield return GetConfig();
        // Whoever has tapped a door meanwhile goes there.
        if (FreeScreen.IsCalm)
            yield return Popup();
        else
            QueuePopup();
    }

    public static IEnumerator Popup()
    {
        // Leaves before the day is stored, so a day without entries does not use up the daily
        // showing.
        if (s_entries.Count == 0)
        {
            Debug.Log(Tag, "config is null");
            yield break;
        }
        yield return MessageCenterMgr.Instance.LoadLanguageConfig();
        yield return UIManager.Instance.OpenWin(WinID.BulletinBoardPanel, static _ => UserPrefs.SetString(LastKey, Today), s_entries);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Rows from an earlier opening are removed at once, so the new ones do not pile up behind
        // them.
        _mVList.Content!.DestroyChildren(now: true);
        foreach (var entry in openParams as List<Pb.BulletinBoardConfig> ?? [])
            _entry.Create<BulletinBoardItem>(_mVList.Content)!.SetData(entry);
        // 1 is the upper end of the scroll range, so the window starts at the first announcement.
        _mVList.VerticalNormalizedPosition = 1;
    }
}

/// <summary>One announcement: title, picture, numbered paragraphs.</summary>
public sealed class BulletinBoardItem : Component
{
    [Child("Title/Text")] private Text _titleText = null!;
    [Child("Picture")] private Node _picture = null!;
    [Child("Picture/Image")] private UICdnImage _pic = null!;
    [Child("Paragraph")] private Template _bulletinBoardTextNodePrefab = null!;

    /// <summary>
    /// Meant for one call per item: paragraphs are added to the node, and earlier ones are not
    /// removed.
    /// </summary>
    public void SetData(Pb.BulletinBoardConfig entry)
    {
        var texts = MessageCenterMgr.Instance;
        _titleText.Content = texts.GetLanguageText(entry.title);
        // A backslash followed by n or N, written out in the text, splits it just as a real line
        // break does. Empty parts are kept, so two breaks in a row give an empty paragraph with
        // its own number.
        string[] paragraphs = texts.GetLanguageText(entry.desc).Split(["\\n", "\\N", "\n"], StringSplitOptions.None);
        for (int i = 0; i < paragraphs.Length; i++)
            _bulletinBoardTextNodePrefab.Create<BulletinBoardTextNode>(Node)!.SetData(i + 1, paragraphs[i]);
        // The address comes from a table: nothing but the web is asked.
        bool hasPicture = Host.IsWebAddress(entry.img);
        // Without a web address the whole picture node is hidden and nothing is loaded.
        _picture.SetActive(hasPicture);
        if (!hasPicture)
            return;
        _pic.LoadByRawUrl = true;
        _pic.ForceLoadImage(entry.img);
    }
}

/// <summary>A paragraph; underlined words with an address open it.</summary>
public sealed class BulletinBoardTextNode : Component
{
    [Child("Num/Text")] private Text _num = null!;
    [Child("Text")] private RichText _descText = null!;

    protected override void Awake() => _descText.SetListener(static (_, address) =>
    {
        // The address comes from the announcement's text; whatever is not a web address is
        // ignored, and the tap does nothing.
        if (Host.IsWebAddress(address))
            Host.Current.OpenAddress(address);
    });

    public void SetData(int idx, string desc)
    {
        _num.Content = idx.ToString(CultureInfo.InvariantCulture);
        _descText.Content = desc;
    }
}
