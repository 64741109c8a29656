/*
 * Explains which properties score for the clan, with one row for each entry of ClanMgr's event
 * score list. The rows live only while the view is active: OnEnable builds them and OnDisable
 * destroys them. A tap on the mask merely deactivates the node, which sets off that clean-up.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What scores how much for the clan.</summary>
public sealed class ClanLeaderboardTipsView : Component
{
    [Child("Mask")] private Button _btn = null!;
    [Child("Board/RichText")] private RichText _tipsText = null!;
    [Child("Board/Items")] private Node _tipsItemContainer = null!;
    [Child("Item")] private Template _tipsItemPrefab = null!;

    protected override void Awake()
    {
        _btn.OnClick += () => Node.SetActive(false);
        _tipsText.Content = StringUtils.FormatLanguage("Clan.Score.Tips", ClanMgr.SocialIcon);
    }

    protected override void OnEnable()
    {
        // Rows are added to what the container holds, so a second opening would show them twice if
        // OnDisable didn't empty it.
        foreach (var row in ClanMgr.Instance.GetFamilyEventScoreList())
            _tipsItemPrefab.Create<ClanLeaderboardTipsItem>(_tipsItemContainer).SetData(row);
    }

    protected override void OnDisable() => Utils.DestroyAllChildGo(_tipsItemContainer);
}

public sealed class ClanLeaderboardTipsItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Text")] private Text _desText = null!;
    [Child("Num")] private Text _numText = null!;
    [Child] private ObjectCache _objectCache = null!;

    public void SetData(SnoutkinFamilyEventScoreConfig row)
    {
        // One name serves both as sprite key and as ending of the language key.
        string key = PropertyNames.GetPropertyName((PropertyType)row.PropID);
        _objectCache.Init();
        _icon.Sprite = _objectCache.GetSprite(key);
        _desText.Content = Language.GetText("Store.PropertyName." + key, true);
        _numText.Content = row.Score.ToString(CultureInfo.InvariantCulture);
    }
}
