/*
 * Shows how far the running stage of the hunt is filled, and previews its prizes. SetData resets
 * the view for a board, and SetProgress moves the bar to the score now held by the manager's data.
 * When the bar gets full, SetProgress only notes it in isLevelUp; the next call plays the change
 * of stage, and the clip's events empty the bar and bring in the new stage. The data must
 * therefore have moved on to the next stage before that call.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The running stage: how far it is filled, its box, and what lies in it.</summary>
public sealed class TreasureHuntProgress : Component
{
    private const float FillSeconds = .8f;

    [Child("Road")] private Button _progressBtn = null!;
    [Child("Box")] private Button _boxBtn = null!;
    [Child("ProgressBar/Text")] private Text _progressText = null!;
    [Child("ProgressBar/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Preview")] private Node _rewardPreview = null!;
    [Child("Preview/Item")] private Template _rewardItemPrefab = null!;
    [Child("Preview/Items")] private Node _rewardContainer = null!;
    [Child("TipMask")] private Button _tipMask = null!;
    [Child("Box/Icon")] private Image _boxIcon = null!;
    [Child("Box/Card")] private Node _cardIcon = null!;
    [Child] private ClipPlayer _progressBar = null!;
    [Child("Box")] private ClipPlayer _boxAnim = null!;
    [FromTemplate] private List<Sprite> _boxList = [];

    private readonly List<RewardPreviewItem> _previewRewardItems = [];
    /// <summary>
    /// isLevelUp says that the last fill reached the end; isPlayAnim holds SetProgress back until
    /// the clip's closing event clears it.
    /// </summary>
    private bool isLevelUp, isPlayAnim;

    private static TreasureHuntData _data => TreasureHuntMgr.Instance.Data;

    protected override void Awake()
    {
        SetPreview(false);
        _progressBtn.OnClick += static () => UIManager.Open(WinID.UITreasureHuntRoadmapView);
        _boxBtn.OnClick += () => SetPreview(!_rewardPreview.IsActive);
        _tipMask.OnClick += () => SetPreview(false);
        _progressBar.OnEvent += (name, _) => OnAnimCallback(name);
        GuideMgr.Instance.SetTarget(GuideTargetID.TreasureHuntProgress, _progressBtn.Node, GuideTargetType.UI);
    }

    private void SetPreview(bool isShown)
    {
        _rewardPreview.SetActive(isShown);
        // The items are fitted at each showing, so they match the stage that runs at that moment.
        if (isShown)
            _previewRewardItems.Fit(_rewardItemPrefab, _rewardContainer, _data.CurAward.RewardItemDataList, static (item, reward) => item.SetItem(reward));
        _tipMask.Node.SetActive(isShown);
    }

    public void SetData()
    {
        (isLevelUp, isPlayAnim) = (false, false);
        _boxAnim.Play("Normal");
        ShowStage();
    }

    private void ShowStage()
    {
        SetPreview(false);
        _boxIcon.Node.SetActive(true);
        // BoxIcon counts from 1 and is held within the list: with 4 sprites, 1 gives index 0, and
        // both 4 and 6 give index 3.
        _boxIcon.Sprite = _boxList.ElementAtOrDefault((int)Math.Clamp(_data.CurAward.BoxIcon - 1, 0, _boxList.Count - 1));
        _cardIcon.SetActive(_data.CurAward.CardLogo);
        ShowScore();
    }

    /// <summary>
    /// Points beyond the stage's end are not shown: 250 of 200 reads 200/200.
    /// </summary>
    private void ShowScore() => _progressText.Content = StringUtils.Format("{0}/{1}", Math.Min(_data.CurScore, _data.TotalScore), _data.TotalScore);

    private void OnAnimCallback(string eventName)
    {
        if (eventName == "resetProgress")
        {
            _progress.sliceFillAmount = 0;
            _progressText.Content = "";
            return;
        }
        // Every event name other than resetProgress counts as the end of the change, so a further
        // event in the clip would bring in the stage too early.
        ShowStage();
        _boxAnim.Play("Normal");
        _boxAnim.Queue("Shake");
        isPlayAnim = false;
    }

    /// <summary>A stage that was full makes room for the next one first.</summary>
    public IEnumerator SetProgress(bool isAnim)
    {
        if (isLevelUp)
        {
            (isLevelUp, isPlayAnim) = (false, true);
            _boxIcon.Node.SetActive(false);
            _progressBar.Play("Active");
        }
        yield return Wait.While(() => isPlayAnim);
        ShowScore();
        // Both scores count from the start of the stage: if it runs from 100 to 300 points, a
        // score of 150 gives 50 / 200 = 0.25. A stage without any points counts as full, which
        // also avoids dividing by zero.
        float share = _data.TotalScore > 0 ? Math.Clamp(_data.CurScore / _data.TotalScore, 0, 1) : 1;
        if (isAnim && share != _progress.sliceFillAmount)
            yield return TweenUtils.TweenTo(FillSeconds, _progress.sliceFillAmount, share, amount => _progress.sliceFillAmount = amount);
        // Sets the exact end value, and is the only step that moves the bar when isAnim is false.
        _progress.sliceFillAmount = share;
        if (share < 1)
            yield break;
        _boxAnim.Play("Loop", loop: true);
        isLevelUp = true;
        yield return Yielders.GetWaitForSeconds(FillSeconds);
    }
}
