/*
 * Presents the reward of a completed card group and makes sure its completion callback is run.
 * OnOpen fills the texts, starts the animation and lets SetRewardContent choose between a counting
 * single reward and a row of icons. The reward is then taken by the confirm button or the back
 * button, through GetCardGroupReward, or the window is closed some other way and OnClose runs the
 * callback itself. The button's Interactable state is the shared flag that tells these paths
 * apart: true means the reward is still unclaimed.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The picture and name of a set.</summary>
public sealed class GuardCardCompleteTips : Component
{
    [Child("Icon")] private UICdnImage _iconImage = null!;
    [Child("Name")] private Text _nameText = null!;

    public void SetContent(GuardCardGroupData data)
    {
        _iconImage.LoadByRawUrl = true;
        _iconImage.Url = data.GroupIconFullUrl;
        _nameText.Content = data.Name;
    }
}

/// <summary>Celebrates a full set and hands out its reward.</summary>
public sealed class UIGuardCardGroupRewardAnimat : UIWin
{
    /// <summary>
    /// Maps event names sent by the animation clip to sounds. The number roll is left out because
    /// it depends on the kind of reward; OnAniAudioCallback handles it.
    /// </summary>
    private static readonly Dictionary<string, string> Sounds = new()
    {
        ["GuardCardGoodJob"] = AudioNames.GuardCardGoodJob,
        ["GuardCardSetCompleted"] = AudioNames.GuardCardSetCompleted,
        ["GuardCardGoodJobProTrait"] = AudioNames.GuardCardGoodJobProTrait,
    };

    [Child("Panel/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel")] private ClipPlayer _animator = null!;
    [Child("Panel/SubTitle")] private Text _subTitleTxt = null!;
    [Child("Panel/RewardTip")] private Text _rewardTipText = null!;
    [Child("Panel/Single")] private Node _singleRewardParentTrans = null!;
    [Child("Panel/Single/Icon")] private Image _singleIcon = null!;
    [Child("Panel/Single/Num")] private Text _specialRewardText = null!;
    [Child("Panel/SetBlast")] private Node _setBlastSingleRewardParentTrans = null!;
    [Child("Panel/SetBlast/Last")] private Text _setBlastLast = null!;
    [Child("Panel/SetBlast/Final")] private Text _setBlastFinal = null!;
    [Child("Panel/Rewards")] private Node _multiRewardParentTrans = null!;
    [Child("Panel/Reward")] private Template _rewardItemPrefab = null!;
    [Child("Panel/GuardCardCompleteTips")] private GuardCardCompleteTips _completeTips = null!;
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private GuardCardGroupRewardData _groupRewardData = null!;
    /// <summary>
    /// Set by SetRewardContent before the clip starts, as the clip's events read it to decide on
    /// the rolling sound.
    /// </summary>
    private bool _isSingleEnergyReward;

    private List<RewardItemData> Rewards => _groupRewardData.GroupRewardData.GetRewardItemList();
    /// <summary>
    /// Season groups are excluded: their rewards are shown without a "before" amount even while
    /// SetBlast is online.
    /// </summary>
    private bool IsRaised => GuardCardMgr.Instance.IsSetBlastOnline() && !SeasonCardMgr.IsSeasonCard(_groupRewardData.GuardCardGroupData.GroupId);

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += GetCardGroupReward;
        _animator.OnEvent = (name, _) => OnAniAudioCallback(name);
    }

    /// <summary>The reward waits for the button; the way back is the same.</summary>
    public override void HandlerForBackButton() => GetCardGroupReward();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not GuardCardGroupRewardData data)
        {
            CloseWithoutParam();
            return;
        }
        _groupRewardData = data;
        // Marks the reward as unclaimed again, since an earlier use of this window has left the
        // button disabled.
        _confirmBtn.Interactable = true;
        _subTitleTxt.Content = Language.GetText("UI.CardGroupReward.Title");
        _rewardTipText.Content = Language.GetText("UI.CardGroupReward.rewardTip");
        // Must follow the assignment of _groupRewardData, which Rewards and IsRaised read.
        SetRewardContent();
        AudioPlayer.Play(AudioNames.BackGroundCheers);
        Jubilee.Show(hasFanfare: false);
        _animator.Play("An_UIGuardCardGroupReward");
        _completeTips.SetContent(data.GuardCardGroupData);
    }

    /// <summary>An attack closes all windows. The reward is the player's all the same, and the next full set waits for this one.</summary>
    protected override void OnClose()
    {
        base.OnClose();
        // After GetCardGroupReward the button is already disabled, so the callback is not run a
        // second time here. The null check covers a window that closed because its very first
        // parameter was wrong.
        if (!_confirmBtn.Interactable || _groupRewardData is not { } data)
            return;
        _confirmBtn.Interactable = false;
        data.CompleteCallback?.Invoke();
    }

    private void SetRewardContent()
    {
        _singleRewardParentTrans.SetActive(false);
        _setBlastSingleRewardParentTrans.SetActive(false);
        // True for exactly one reward, and one that SetBlast can raise. The test is on the kind of
        // item and not on the event being online, so the counting view is used without the event
        // too.
        _isSingleEnergyReward = Rewards is [var only] && GuardCardMgr.Instance.IsSetBlastSpecialItem(only.PropertyName);
        _multiRewardParentTrans.SetActive(!_isSingleEnergyReward);
        if (_isSingleEnergyReward)
        {
            StartRoutine(PlayRewardLerp(Rewards[0]));
            return;
        }
        // Fills _rewardItemList, which the loop below relies on to mark the raised amounts.
        _groupRewardData.GroupRewardData.ShowByAutoLoadPreviewItem(_rewardItemPrefab, _multiRewardParentTrans, _rewardItemList);
        foreach (var icon in _rewardItemList)
            ShowRaise(icon);
    }

    private void ShowRaise(RewardPreviewItem icon)
    {
        // Leaves an icon as it is when it has no data, no number text, or no LastEnergy node under
        // that text.
        if (icon is not { RewardItemData: { } item } || icon.GetNumText() is not { } text || text.Node.Find("LastEnergy") is not { } before)
            return;
        bool isRaised = IsRaised && GuardCardMgr.Instance.IsSetBlastSpecialItem(item.PropertyName);
        // The node is switched both ways, so a reused icon does not keep an old amount on view.
        before.SetActive(isRaised);
        if (!isRaised)
            return;
        // The icon's main number already holds the raised amount; this adds the group's plain one
        // next to it.
        before.Get<SetBlastMultiReward>()!.SetLastEnergy(GuardCardMgr.Instance.GetGroupCompleteEneryNum(_groupRewardData.GuardCardGroupData, item.PropertyName));
        TextCss.UpdateFontColor(text);
    }

    /// <summary>Counts up to the set's own reward; what the event adds is shown after it.</summary>
    private IEnumerator PlayRewardLerp(RewardItemData reward)
    {
        _singleRewardParentTrans.SetActive(true);
        _singleIcon.Sprite = PropertyUtils.GetPropertySprite(reward.PropertyName, 0);
        // reward.Num already includes the event's addition, so when raised the count must stop at
        // the group's plain amount. With 100 plain and 150 in reward.Num, it rolls to 100 and then
        // gives way to a view with both 100 and 150.
        long plain = IsRaised ? GuardCardMgr.Instance.GetGroupCompleteEneryNum(_groupRewardData.GuardCardGroupData, reward.PropertyName) : reward.Num;
        string unit = reward.PropertyName == PropertyNames.Energy ? " " + Language.GetText("UI.CardGroupReward.SpinRewardTip") : "";
        _specialRewardText.Content = unit;
        yield return Yielders.GetWaitForSeconds(0.5f);
        yield return Utils.LerpLong(0, plain, Show, 1);
        // Written once more after the roll, so the text ends on the exact amount whatever the last
        // step of the roll showed.
        Show(plain);
        if (!IsRaised)
            yield break;
        yield return Yielders.GetWaitForSeconds(0.5f);
        // The two parents take turns: the counted number is hidden before the view with the old
        // and new amounts is filled and shown.
        _singleRewardParentTrans.SetActive(false);
        (_setBlastLast.Content, _setBlastFinal.Content) = (StringUtils.FormatBigNumber(plain, 1), StringUtils.FormatBigNumber(reward.Num, 1) + unit);
        _setBlastSingleRewardParentTrans.SetActive(true);

        void Show(long num) => _specialRewardText.Content = StringUtils.Format("{0}{1}", StringUtils.FormatNumberWithSplit(num), unit);
    }

    private void OnAniAudioCallback(string animName)
    {
        // Unknown event names are ignored. The rolling sound is played for the counting view
        // alone, since the icon row has no rolling number.
        if (Sounds.TryGetValue(animName, out string? sound))
            AudioPlayer.Play(sound);
        else if (animName == "GuardCardRewardNumRoll" && _isSingleEnergyReward)
            AudioPlayer.Play(AudioNames.GuardCardRewardNumRoll);
    }

    private void GetCardGroupReward()
    {
        // Stops a second tap, or a back press after a tap, from collecting again.
        if (!_confirmBtn.Interactable)
            return;
        // Cleared before the window closes. Otherwise OnClose would take the reward for unclaimed
        // and run CompleteCallback, which is also passed to the collect effect.
        _confirmBtn.Interactable = false;
        var data = _groupRewardData;
        CloseWithoutParam();
        // Runs on the proxy and not on this window, which has just been told to close. The
        // callback goes along with the effect, so whoever waits for it goes on from there.
        CoroutineProxy.Start(CommonAnimationHelper.Instance.PlayCollectEffect(Rewards, data.CompleteCallback));
    }
}
