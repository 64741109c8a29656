/*
 * Shows one page of chests and runs the bar towards the player's score. SetData fills the page and
 * sets the bar; after a gain, or with a chest waiting, it starts PlayProgress, otherwise the bar
 * stands at the score at once. PlayProgress runs to the next reached chest, has TournamentMgr
 * claim it, turns the page after its last one, and in the end tells the callback. _data is shared
 * with TournamentMgr, while _page keeps the chests that ShowPage last took from it. SetData must
 * come first, since the other steps read _data.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Three chests and the bar that leads to them. It runs to the player's score, opens what was reached, and turns the page.</summary>
public sealed class TournamentStageView : Component
{
    private const int Slots = TournamentStageData.PageCount;
    private const float FillSeconds = .3f, BoxSeconds = .15f, BoxGap = .12f, offsetX = 27;
    private const string TurnClip = "ProgressChange", TurnEvent = "restProgress";

    [Child("Bar/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Bar/Marker")] private Node _marker = null!;
    [Child("Bar/Marker/Text")] private Text _scoreText = null!;
    [Child("Needs")] private Node _needs = null!;
    [Child("Boxes")] private Node _boxNodes = null!;
    [Child("ScoreIcon")] private Button _scoreIcon = null!;
    [Child("FinalReward")] private FinalRewardTips _finalReward = null!;
    [Child] private ClipPlayer _animator = null!;

    /// <summary>
    /// Both lists are indexed by slot, so Needs and Boxes must each hold at least three of these
    /// children, in the same order.
    /// </summary>
    private List<Text> _needTexts = [];
    private List<TournamentTreasureBoxItem> _boxes = [];
    private TournamentStageData? _data;
    private List<TournamentStageRewardItemData> _page = [];
    private bool _isScoreShow, _isTurned;
    private Action? _callback;

    protected override void Awake()
    {
        _needTexts = _needs.GetAllInChildren<Text>();
        _boxes = _boxNodes.GetAllInChildren<TournamentTreasureBoxItem>();
        _scoreIcon.OnClick += () =>
        {
            if (!_isScoreShow)
                _finalReward.Show();
        };
        _animator.OnEvent = (name, _) =>
        {
            Debug.Log("OnAnimCallback " + name);
            _isTurned |= name == TurnEvent;
        };
        this.Hear(EventNames.TournamentGetStageReward, OnStageReward);
    }

    protected override void OnDisable()
    {
        Place(0, "0");
        // Place has just switched the marker on, because a fill of 0 is below 1, so hiding it must
        // come second.
        _marker.SetActive(false);
        _callback = null;
    }

    /// <param name="isScoreShow">After a gain; otherwise inside the ranking.</param>
    /// <param name="callback">Hears when all has been shown and opened.</param>
    public void SetData(TournamentStageData data, bool isScoreShow, Action? callback)
    {
        (_data, _isScoreShow, _callback) = (data, isScoreShow, callback);
        _finalReward.SetData(data);
        if (isScoreShow && SkinUIMgr.Instance.GetSpriteFromImages(ActivityName.StarComp, "ScoreIcon") is { } icon && _scoreIcon.Get<Image>() is { } image)
        {
            image.Sprite = icon;
            image.SetNativeSize();
        }
        ShowPage();
        // When PlayProgress follows, the bar starts at the last opened chest, so that the way to
        // the next one can be seen.
        Place(isScoreShow || data.HadReward() ? ShareOfClaimed : ShareOfScore, Text(data.Current));
        if (isScoreShow || data.HadReward())
            StartRoutine(PlayProgress());
        else
            _finalReward.Show();
    }

    private static string Text(int score) => score.ToString(CultureInfo.InvariantCulture);

    /// <summary>A page with fewer chests stands on the right.</summary>
    private int SlotOf(int stage) => stage + Slots - _page.Count;

    private void ShowPage()
    {
        _page = _data!.PageStages;
        for (int slot = 0; slot < Slots; slot++)
        {
            // With two chests SlotOf(0) is 1: slot 0 asks for index -1, gets null and is hidden,
            // and slot 1 takes the first chest.
            var stage = _page.ElementAtOrDefault(slot - SlotOf(0));
            bool isShown = stage != null && slot >= SlotOf(0);
            _needTexts[slot].Node.SetActive(isShown);
            _boxes[slot].Node.SetActive(isShown);
            if (!isShown)
                continue;
            _needTexts[slot].Content = Text(stage!.NeedScore);
            _boxes[slot].SetData(stage);
        }
    }

    /// <summary>
    /// The last opened chest decides: with the second of three open it is 2/3, and with none the
    /// index -1 gives 0.
    /// </summary>
    private float ShareOfClaimed => _page.Count == 0 ? 0 : (_page.FindLastIndex(static stage => stage.IsGetReward) + 1f) / _page.Count;

    /// <summary>Every chest takes the same room, however far its score is from the one before.</summary>
    private float ShareOfScore
    {
        get
        {
            if (_page.Count == 0)
                return 0;
            // With needs of 100, 300 and 600 and a score of 200, one chest is passed and half the
            // way to the next is done: (1 + .5) / 3 = .5.
            int passed = _page.FindLastIndex(stage => stage.NeedScore <= _data!.Current) + 1;
            if (passed == _page.Count)
                return 1;
            int from = passed == 0 ? 0 : _page[passed - 1].NeedScore, way = _page[passed].NeedScore - from;
            return (passed + (way > 0 ? (float)(_data!.Current - from) / way : 0)) / _page.Count;
        }
    }

    private void Place(float fill, string score)
    {
        _progress.sliceFillAmount = fill;
        _scoreText.Content = score;
        // On a bar 600 wide with a marker 60 wide, a fill of .5 gives 300 - 300 - 27 + 30 = 3.
        _marker.LocalPosition = (fill * _marker.Parent!.Width - _marker.Parent.Width / 2 - offsetX + _marker.Width / 2, _marker.LocalPosition.Y);
        _marker.SetActive(fill < 1);
    }

    private IEnumerator PlayProgress()
    {
        // The search starts anew each round, since a claim or a turned page changes what it finds;
        // -1 ends the loop.
        while (_page.FindIndex(static stage => stage.CanGetReward) is >= 0 and var next)
        {
            var stage = _page[next];
            yield return RunTo((next + 1f) / _page.Count, Text(stage.NeedScore));
            // Null means that no answer has come yet, which the wait below tells apart from a
            // refusal.
            bool? isOpen = null;
            TournamentMgr.Instance.GetStarCompStageReward(stage.Idx, done => isOpen = done);
            yield return Wait.Until(() => isOpen != null);
            // It stays closed, and is offered again with the next points.
            if (isOpen == false)
                break;
            // TournamentMgr marks the chest in the current list, but Parse may have replaced those
            // objects since ShowPage. Without a mark on this one too, the loop would claim it
            // again.
            stage.IsGetReward = true;
            // Listeners get the place on the page counted from 1, not the chest's Idx.
            EventCenter.Invoke(EventNames.TournamentGetStageReward, next + 1);
            if (next == _page.Count - 1 && _data!.CurrentPage < _data.TotalPage)
                yield return TurnPage();
        }
        // A refused chest still counts as waiting, so the bar then stays at it and does not run on
        // to the score.
        if (!_data!.HadReward())
            yield return RunTo(ShareOfScore, Text(_data.Current));
        Debug.Log("[TournamentStageView] showProgressComplete");
        if (!_isScoreShow)
            _finalReward.Show();
        var callback = _callback;
        // Cleared before the call, so that a callback which calls SetData does not lose the new
        // one.
        _callback = null;
        callback?.Invoke();
    }

    private IEnumerator RunTo(float share, string score)
    {
        yield return Yielders.GetWaitForSeconds(_data!.HadReward() ? 1 : .5f);
        // Only the fill glides; the marker and its number follow in one step through Place.
        yield return Tween.Value(_progress.sliceFillAmount, share, FillSeconds, value => _progress.sliceFillAmount = value, Ease.OutQuad, _progress);
        Place(share, score);
    }

    private IEnumerator TurnPage()
    {
        _marker.SetActive(false);
        _needTexts.ForEach(static text => text.Node.SetActive(false));
        yield return ScaleBoxes(1, 0);
        // Reset before the clip plays, or an event from an earlier turn would end the wait at
        // once.
        _isTurned = false;
        _animator.Play(TurnClip);
        // A clip that stops without its event also ends the wait.
        yield return Wait.Until(() => _isTurned || !_animator.IsPlaying);
        // The page changes while the boxes are scaled to 0. ShowPage also renews _page, where
        // PlayProgress goes on searching.
        _data!.CurrentPage++;
        _progress.sliceFillAmount = 0;
        ShowPage();
        yield return ScaleBoxes(0, 1);
    }

    /// <summary>
    /// The index counts visible boxes only, so three of them start at 0, .12 and .24 s and are done
    /// after .39 s.
    /// </summary>
    private Tween ScaleBoxes(float from, float to) => Tween.Together(_boxes.Where(static box => box.Node.ActiveSelf).Select((box, index) =>
    {
        box.Node.Scale = from;
        return box.Node.ScaleTo(to, BoxSeconds, Ease.InSine).After(index * BoxGap);
    }));

    private void OnStageReward(object? arg)
    {
        // On a page of two, position 1 is the first chest and stands in slot 1. A position beyond
        // the page is ignored.
        if (arg is int position && _page.ElementAtOrDefault(position - 1) is { } stage)
            _boxes[SlotOf(position - 1)].SetData(stage);
    }
}
