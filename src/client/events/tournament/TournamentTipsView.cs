/*
 * Fills a panel with one row for each entry of TipsConfigItems and shows a text with the social
 * icon above them. TournamentTipsView makes the rows whenever it is enabled and destroys them when
 * it is disabled, so the container must hold nothing but these rows. Each row is a
 * TournamentTipsItem, which gets its data once through SetData.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Tells what scores in the competition, and how much.</summary>
public sealed class TournamentTipsView : Component
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/RichText")] private RichText _text = null!;
    [Child("Panel/Content/Rows")] private Node _container = null!;
    [Child("Row")] private Template _rowTemplate = null!;

    protected override void Awake()
    {
        // Hiding the node also disables the view, which clears the rows through OnDisable.
        _closeBtn.OnClick += () => Node.SetActive(false);
        _text.Content = StringUtils.FormatLanguage("Tournament.socialJoin.Tips", TournamentMgr.SocialIcon);
    }

    protected override void OnEnable()
    {
        // Rows are only added here; without the clearing in OnDisable a second opening would show
        // each entry twice.
        foreach (var way in TournamentMgr.Instance.TData.TipsConfigItems)
            _rowTemplate.Create<TournamentTipsItem>(_container).SetData(way);
    }

    protected override void OnDisable() => _container.DestroyChildren();
}

public sealed class TournamentTipsItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Text")] private Text _descText = null!;
    [Child("Num")] private Text _numText = null!;
    [Child] private ObjectCache _cache = null!;

    public void SetData(TournamentTipsItemData item)
    {
        _icon.Sprite = _cache.GetSprite(item.Key);
        _descText.Content = item.Name;
        // The invariant culture keeps the number's format the same on devices set to other
        // regions.
        _numText.Content = item.Num.ToString(CultureInfo.InvariantCulture);
    }
}
