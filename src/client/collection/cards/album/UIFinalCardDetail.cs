/*
 * Fills a window about one card and the group it belongs to: the card itself, the group's icon and
 * progress, its energy reward and a tip. OnOpen does the work from a FinalCardShowParam and looks
 * the group up by the card's GroupId. A tap on the dimmer closes the window.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The card that waits at the end of a treasure hunt, and how far its set is.</summary>
public sealed class UIFinalCardDetail : UIWin
{
    [Child("Dimmer")] private Button _backLayerBtn = null!;
    [Child("Content/Card")] private GuardCardItem _cardItem = null!;
    [Child("Content/GroupIcon/Icon")] private UICdnImage _groupIcon = null!;
    [Child("Content/ProgressBar/Fill")] private UIFillSlicedImage _fillImage = null!;
    [Child("Content/ProgressBar/Text")] private Text _numText = null!;
    [Child("Content/Reward/Text")] private Text _rewardTipText = null!;
    [Child("Content/FirstTip")] private Text _firstTipText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _backLayerBtn.OnClick += () =>
        {
            AudioPlayer.Play(AudioNames.UIClick);
            CloseWithoutParam();
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Both the parameter type and the group lookup must succeed; otherwise the window logs an
        // error and closes before any of the fields below are touched.
        if (openParams is not FinalCardShowParam(var card, var left) || !GuardCardMgr.Instance.cardGroupDict.TryGetValue(card.GroupId, out var group))
        {
            Debug.LogError("Wrong openParams to open UIFinalCardDetail");
            CloseWithoutParam();
            return;
        }
        // The status is forced to Own, so the card is drawn as owned whatever the player's
        // collection says.
        _cardItem.SetItem(card, GuardCardCardData.CardStatus.Own);
        _groupIcon.LoadByRawUrl = true;
        _groupIcon.Url = group.GroupIconFullUrl;
        _fillImage.sliceFillAmount = group.GetProgressValue();
        _numText.Content = string.Create(CultureInfo.InvariantCulture, $"{group.GetCollectedCardNum()}/{group.CardDatas.Count}");
        // A group without an energy reward gives 0 here, and the text then reads as a plus sign
        // with a formatted zero.
        long energy = group.rewardItems.Find(static item => item.PropertyName == PropertyNames.Energy)?.Num ?? 0;
        _rewardTipText.Content = StringUtils.Format("+{0}", StringUtils.FormatBigNumber(energy, 1));
        _firstTipText.Content = StringUtils.FormatLanguage("UIFinalCardDetail.FinalRewardTip1", left);
    }
}
