/*
 * Shows the player's new rank on a banner for two seconds, then shrinks and fades it and closes
 * the window, all started by OnOpen through Leave.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A short word about a better place. It goes by itself.</summary>
public sealed class TournamentRankUpPanel : UIWin
{
    private const float StaySeconds = 2;

    [Child("Banner")] private Node _image = null!;
    [Child("Banner")] private Group _group = null!;
    [Child("Banner/Title")] private Text _text = null!;

    private Vec2 _rest;

    protected override void OnAwake()
    {
        base.OnAwake();
        _rest = _image.LocalPosition;
    }

    protected override void OnOpen(object? openParams)
    {
        // Leave ends with the banner moved, small and almost invisible, so an instance that opens
        // again must first get back its place from OnAwake.
        base.OnOpen(openParams);
        (_image.LocalPosition, _image.Scale, _group.Alpha) = (_rest, 1, 1);
        _text.Content = StringUtils.FormatLanguage("Tournament.RankPanel.RankUp", TournamentMgr.Instance.TData.SelfRank);
        StartRoutine(Leave());
    }

    private IEnumerator Leave()
    {
        yield return Yielders.GetWaitForSeconds(StaySeconds);
        // The move takes .5 s, then the shrinking .4 s; the fade starts .36 s into that, so both
        // end together.
        yield return Tween.Sequence(
            _image.LocalMoveTo((_rest.X, 20), .5f),
            Tween.Together(_image.ScaleTo(.4f, .4f, Ease.InBack), _group.FadeTo(.04f, .04f).After(.36f)));
        CloseWithoutParam();
    }
}
