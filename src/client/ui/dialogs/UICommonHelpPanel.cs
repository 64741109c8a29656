/*
 * Fills a help window from the UICommonHelpPanelParam passed on opening: OnOpen checks the type,
 * and InitView writes the title, the text, the frame size and the sprites. With any other
 * parameter InitView does not run and the window stays as it was.
 */
namespace Snoutkin.Client;

/// <summary>A help text to scroll through, in a small or a big frame.</summary>
public sealed class UICommonHelpPanel : UIWin
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/List/Content/Text")] private Text _contentText = null!;
    [Child("Panel")] private Image _backgroundImg = null!;
    [Child("Panel/Ribbon")] private Image _topImg = null!;
    [Child("Panel/Content/List")] private ScrollView _scrollView = null!;
    [FromTemplate] private Sprite? _smallBg, _bigBg, _smallTitleBg, _bigTitleBg;
    [FromTemplate] private Vec2 _smallSize = (565, 684);
    [FromTemplate] private Vec2 _bigSize = (602, 808);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is UICommonHelpPanelParam param)
            InitView(param);
    }

    private void InitView(UICommonHelpPanelParam param)
    {
        _titleText.Content = param.Title;
        _contentText.Content = param.Content;
        _backgroundImg.Node.SetSize(param.IsSmall ? _smallSize : _bigSize);
        // A sprite that the template leaves empty keeps the picture already there; the size
        // changes all the same.
        _backgroundImg.Sprite = (param.IsSmall ? _smallBg : _bigBg) ?? _backgroundImg.Sprite;
        _topImg.Sprite = (param.IsSmall ? _smallTitleBg : _bigTitleBg) ?? _topImg.Sprite;
        // 1 is the top of the list, so the new text starts at its first line.
        _scrollView.VerticalNormalizedPosition = 1;
    }
}
