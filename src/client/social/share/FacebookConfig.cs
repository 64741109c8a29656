/*
 * Supplies the pictures, links and words for sharing. FacebookConfig requests two tables, keeps
 * the rows in the current language and finds them by type, while FacebookSocialLanguageItem takes
 * its words from Language. A lookup can itself start the loading and then find nothing yet, so
 * callers must cope with null. The share table is requested once, the Messenger table again
 * whenever a card is missing.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Pictures, links and cards for what is shared, as the tables have them for the player's language.</summary>
public sealed class FacebookConfig : ObjectSingleton<FacebookConfig>
{
    private readonly Dictionary<string, Pb.ShareToFBMessageConfig> _messengerShareConfigDict = [], _messengerQuietConfigDict = [];
    private Dictionary<string, Pb.FbShareConfig>? _fbShareConfigDict;

    public void InitQueryConfig()
    {
        if (_fbShareConfigDict != null)
            return;
        // Set before the request goes out: the check above then stops a second request, and
        // OnLoadFbConfigSuccess has a dictionary to fill. Until the rows arrive, lookups find it
        // empty.
        _fbShareConfigDict = [];
        CoroutineProxy.StartWithoutStop(ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.FBShare, OnLoadFbConfigSuccess, static () => { }));
    }

    public void LoadMessengerConfig() =>
        CoroutineProxy.StartWithoutStop(ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.MessengerShare, OnLoadMessengerConfigSuccess, static () => { }));

    internal void OnLoadFbConfigSuccess(object? table)
    {
        foreach (var row in (table as Pb.FbShareConfigAry)?.ary ?? [])
            if (!string.IsNullOrEmpty(row.type) && row.lang == Language.CurrentLanguage)
                _fbShareConfigDict![row.type] = row;
    }

    /// <summary>
    /// The row's type is a number in text form that picks the dictionary, and subType is the key
    /// within it. Text that is no number becomes None, and rows other than Share and Quiet are left
    /// out. Of two rows with the same subType the later one stays.
    /// </summary>
    internal void OnLoadMessengerConfigSuccess(object? table)
    {
        foreach (var row in (table as Pb.ShareToFBMessageConfigAry)?.ary.Where(static row => row.language == Language.CurrentLanguage) ?? [])
            switch (int.TryParse(row.type, NumberStyles.Integer, CultureInfo.InvariantCulture, out int type) ? (SocialType)type : SocialType.None)
            {
                case SocialType.Share: _messengerShareConfigDict[row.subType] = row; break;
                case SocialType.Quiet: _messengerQuietConfigDict[row.subType] = row; break;
            }
    }

    public Pb.FbShareConfig? GetFbShareConfig(string type)
    {
        InitQueryConfig();
        return _fbShareConfigDict!.GetValueOrDefault(type);
    }

    public Pb.ShareToFBMessageConfig? GetMessengerShareConfig(string type) => Find(_messengerShareConfigDict, type);
    public Pb.ShareToFBMessageConfig? GetMessengerQuietConfig(string type) => Find(_messengerQuietConfigDict, type);

    /// <summary>A card that is missing may be there at the next try.</summary>
    private Pb.ShareToFBMessageConfig? Find(Dictionary<string, Pb.ShareToFBMessageConfig> cards, string type)
    {
        if (cards.TryGetValue(type, out var card))
            return card;
        Debug.LogWarning("Get messenger config fail, with type = " + type);
        LoadMessengerConfig();
        return null;
    }
}

/// <summary>What a page or a request says.</summary>
public sealed class FacebookSocialLanguageItem
{
    public string Title { get; private set; } = "";
    public string Msg { get; private set; } = "";
    public string LinkName { get; private set; } = "";

    // In these the title stands under ".msg".
    public FacebookSocialLanguageItem SetInviteLanguage() => Set("FB.invite.msg", "FB.invite.title");
    public FacebookSocialLanguageItem SetRecallLanguage() => Set("FB.recall.msg", "FB.recall.title");

    public FacebookSocialLanguageItem SetShareLanguage(ShareType type) => Set($"FB.share.{type}.title", $"FB.share.{type}.desc");

    public FacebookSocialLanguageItem SetQuietLanguage(string type)
    {
        // A type without a description of its own falls back to the subtitle of the login; the
        // title has no such fallback.
        string text = $"FB.quiet.{type}.desc";
        return Set($"FB.quiet.{type}.title", Language.ContainsKey(text) ? text : "Login.subtitle");
    }

    /// <summary>
    /// Looks both keys up at once, so the words keep the language of this moment. The link takes
    /// the title's text, and returning the item lets the call follow its constructor directly.
    /// </summary>
    private FacebookSocialLanguageItem Set(string title, string message)
    {
        Title = LinkName = Language.GetText(title);
        Msg = Language.GetText(message);
        return this;
    }
}
