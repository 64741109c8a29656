/*
 * Shows a small dialog with one confirm button, filled from a SnoutTipsDialogData. OnOpen lays out
 * the words or the reward, and the button closes the window and then runs the callback held in
 * _data. Opened without such data, it falls back to an empty record, so the texts stay blank and
 * no callback runs.
 */
namespace Snoutkin.Client;

/// <param name="tips2">With a reward: its amount.</param>
/// <param name="btnStr">Empty for the usual word.</param>
public sealed record SnoutTipsDialogData(string tips1 = "", string tips2 = "", string btnStr = "", Action? callback = null, bool isShowRewardItem = false);

/// <summary>The mascot says one thing, or two, or shows a reward. It stands above everything, clouds too.</summary>
public sealed class SnoutTipsDialog : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Confirm/Text")] private Text _confirmText = null!;
    [Child("Panel/Content/Tips1")] private Text _tips1 = null!;
    [Child("Panel/Content/Tips2")] private Text _tips2 = null!;
    [Child("Panel/Content/Tips")] private Text _tipsTxt = null!;
    [Child("Panel/Content/Reward")] private Node _rewardGo = null!;
    [Child("Panel/Content/Reward/Num")] private Text _numText = null!;
    private SnoutTipsDialogData _data = new();

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += () =>
        {
            CloseWithoutParam();
            _data.callback?.Invoke();
        };
        GuideMgr.Instance.SetTarget(GuideTargetID.SnoutTipsBtn, _confirmBtn.Node, GuideTargetType.UI);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as SnoutTipsDialogData ?? new SnoutTipsDialogData();
        var (first, second) = (_data.tips1, _data.tips2);
        // One sentence goes into the single text, two go into the pair: "Hello" and "" give
        // "Hello" in _tipsTxt and blanks in the others, while "Hello" and "Go" leave _tipsTxt
        // blank.
        bool isOne = first.Length == 0 || second.Length == 0;
        _tipsTxt.Content = isOne ? first + second : "";
        (_tips1.Content, _tips2.Content) = isOne ? ("", "") : (first, second);
        _confirmText.Content = _data.btnStr.Length > 0 ? _data.btnStr : Language.GetText("SnoutAdventure.TipsView.Btn.Confirm");
        _numText.Content = second;
        _rewardGo.SetActive(_data.isShowRewardItem);
        // With a reward, tips2 is the amount and already stands in _numText, so the second line is
        // hidden.
        _tips2.Node.SetActive(!_data.isShowRewardItem);
    }
}
