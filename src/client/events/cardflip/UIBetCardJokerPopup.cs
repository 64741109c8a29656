/*
 * Offers a revival after the joker and closes with true only when BetCardMgr reports success.
 * OnOpen takes the run's data and samples once whether ads are available. The revive button then
 * tries an ad, diamonds or the diamond store, in that order. Both buttons are locked while a
 * request runs, and a failed ad turns the offer into a diamond price until the window is opened
 * again.
 */
namespace Snoutkin.Client;

/// <summary>The joker stops the game: pay him off, or go with what was won. Closes with true after a revival.</summary>
public sealed class UIBetCardJokerPopup : UIWin
{
    private static readonly List<string> s_report = ["3", "8", "0"];

    [Child("Panel/Content/Cancel")] private Button _btnCancel = null!;
    [Child("Panel/Content/Revive")] private Button _btnRevive = null!;
    [Child("Panel/Content/Total")] private Node _total = null!;
    [Child("Panel/Content/Total/Rewards")] private Node _rewardContainer = null!;
    [Child("Panel/Content/Revive/Row/Price")] private RewardPreviewItem _reviveConsume = null!;
    [Child("Panel/Content/Revive/Row/Film")] private Node _adIcon = null!;
    [Child("Joker")] private ClipPlayer _joker = null!;
    [Child("Panel/Content/Lucky")] private Node _tips2 = null!;
    [Child("Prize")] private Template _prizeTemplate = null!;

    private readonly List<RewardPreviewItem> _items = [];
    private BetCardData? _betCardData;
    private bool _isAdReviveFail, _isAdEnabled;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnCancel.OnClick += () => UIBetCardGamePanel.AskToLeave(CloseWithoutParam);
        _btnRevive.OnClick += OnBtnReviveClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _betCardData = openParams as BetCardData;
        (_isAdReviveFail, _isAdEnabled) = (false, BetCardData.IsAdEnable());
        // InitView and the revive button need the data, so an open parameter of another type, or
        // none, closes the window at once.
        if (_betCardData == null)
            CloseWithoutParam();
        else
            InitView(_betCardData);
    }

    private void InitView(BetCardData data)
    {
        _total.SetActive(data.TotalReward is { RewardCount: > 0 });
        data.TotalReward?.ShowByAutoLoadPreviewItem(_prizeTemplate, _rewardContainer, _items);
        SetRevieButton(_isAdEnabled);
        _joker.Play("jump");
        _joker.Queue("loop", loop: true);
        AudioPlayer.Play(AudioNames.BetCardJokeJump);
        _tips2.SetActive(data.IsNextWelfare());
    }

    private void SetRevieButton(bool isAdEnabled)
    {
        _adIcon.SetActive(isAdEnabled);
        // With an ad on offer the price item is set to null and the film icon stands in its place;
        // otherwise the diamond price is shown.
        _reviveConsume.SetItem(isAdEnabled ? null : _betCardData!.GetReviveConsume());
    }

    private void OnBtnReviveClick()
    {
        // After one failed ad this branch is skipped, so the next click goes to diamonds even
        // though _isAdEnabled is still true.
        if (_isAdEnabled && !_isAdReviveFail)
            StartRevive(BetCardReviveType.ReviveByAd);
        else if (_betCardData!.IsReviveDiamondEnough())
            StartRevive(BetCardReviveType.ReviveByDiamond);
        else
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, _betCardData.GetReviveDiamondNum(), s_report);
    }

    private void StartRevive(BetCardReviveType reviveType)
    {
        SetButtons(false);
        BetCardMgr.Instance.Revive(reviveType, isSucc =>
        {
            // The answer may come after the window was closed or destroyed; then there is nothing
            // left to unlock or close.
            if (!this.IsAlive() || !IsOpened)
                return;
            SetButtons(true);
            if (isSucc)
            {
                Close(true);
                return;
            }
            // A failed diamond payment changes nothing on screen and may be tried again. Only a
            // failed ad swaps the button to the diamond price.
            if (reviveType != BetCardReviveType.ReviveByAd)
                return;
            _isAdReviveFail = true;
            SetRevieButton(false);
        });
    }

    private void SetButtons(bool isEnabled) => _btnCancel.Interactable = _btnRevive.Interactable = isEnabled;
}
