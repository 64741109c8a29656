/*
 * Handles the album's side buttons, their red marks, and the one offer the album may open unasked.
 * BindDoors wires the buttons once and hides what is not yet known; RefreshMarks and
 * InitCardRecovery show the parts again when the album data has come. CheckShowMagicCardList runs
 * shortly after that and uses _isOfferDue, which the other half of the class sets on opening.
 */
namespace Snoutkin.Client;

// The buttons below the album, and what it opens by itself.
public sealed partial class UIGuardCardMainPanel
{
    [Child("Doors/News")] private Button _messageBtn = null!;
    [Child("Doors/News/RedMark")] private Node _messageRedDot = null!;
    [Child("Doors/Boxes")] private Button _treasureBoxBtn = null!;
    [Child("Doors/Season")] private Button _seasonCardBtn = null!;
    [Child("Doors/SetBlast")] private Button _setBlastBtn = null!;
    [Child("Doors/SetBlast/RedMark")] private Node _setBlastRedDot = null!;
    [Child("Doors/Spares")] private Button _cardRecoveryBtn = null!;
    [Child("Doors/Spares/RedMark")] private Node _cardRecoveryRedDot = null!;

    /// <summary>
    /// True from opening until the offer has been decided; a refresh by OnRenew does not set it
    /// again.
    /// </summary>
    private bool _isOfferDue;

    /// <summary>
    /// Looked up anew on each use, and null when there is no such activity, so callers test for it.
    /// </summary>
    private static ActivityData? SetBlast => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SetBlast);

    private void BindDoors()
    {
        _treasureBoxBtn.OnClick += static () => Open(WinID.CardTreasureBoxStore);
        _seasonCardBtn.OnClick += static () => Open(WinID.UISeasonCardPanel);
        _messageBtn.OnClick += () =>
        {
            // The flag is cleared along with the mark, or the next RefreshMarks would light it
            // again.
            GuardCardMgr.Instance.hasNewMsg = false;
            _messageRedDot.SetActive(false);
            Open(WinID.UIGuardCardMessagePanel);
        };
        _setBlastBtn.OnClick += () =>
        {
            _setBlastRedDot.SetActive(false);
            SetBlast?.OnEntranceClick();
        };
        _cardRecoveryBtn.OnClick += () =>
        {
            _cardRecoveryRedDot.SetActive(false);
            Open(WinID.UICardRecoveryMainPanel);
        };
        // Some doors do not always exist, and the album can be long in coming.
        foreach (Node unknown in (Node[])[_messageRedDot, _seasonCardBtn.Node, _setBlastBtn.Node, _cardRecoveryBtn.Node])
            unknown.SetActive(false);
    }

    private void RefreshMarks()
    {
        _starNumText.Content = StringUtils.Format("+{0}", GuardCardMgr.Instance.GetCollectedCardStar(false));
        _messageRedDot.SetActive(GuardCardMgr.Instance.hasNewMsg);
        // The button outlives the season: one collected card in any season group is enough to keep
        // it.
        _seasonCardBtn.Node.SetActive(HasSeason || GuardCardMgr.Instance.GetAllSeasonCardGroup().Exists(static group => group.GetCollectedCardNum() > 0));
        _setBlastBtn.Node.SetActive(GuardCardMgr.Instance.IsSetBlastOnline());
        _setBlastRedDot.SetActive(SetBlast is { IsNotice: true });
    }

    private void InitCardRecovery()
    {
        bool isOn = ActivityCenterMgr.Instance.GetActivityData(ActivityName.CardRecovery) is { IsActive: true };
        _cardRecoveryBtn.Node.SetActive(isOn);
        // Dark until the server's reply says otherwise. The request is made only while the
        // activity is active.
        _cardRecoveryRedDot.SetActive(false);
        if (isOn)
            StartRoutine(CardRecoveryFactory.BoxInfoReq(new CardRecoveryBoxInfoReq(), reply => _cardRecoveryRedDot.SetActive(reply.IsRed)));
    }

    /// <summary>Wild cards run out, so they are offered before the season's news. Once: later answers come while the player does something else.</summary>
    private void CheckShowMagicCardList()
    {
        // An early return leaves _isOfferDue set, so a later refresh can still make the offer if
        // the window was not open or the jump list was null.
        if (!_isOfferDue || !this.IsAlive() || !IsOpened || _data?.GetMagicCardJumpList() is not { } cards)
            return;
        _isOfferDue = false;
        // An empty list is an answer too: there is nothing to offer, and the season cards get
        // their turn instead.
        if (cards.Count > 0)
            UIManager.Open(WinID.UIRewardJumpList, cards);
        else
            SeasonCardMgr.Instance.AutoShowSeasonCard();
    }
}
