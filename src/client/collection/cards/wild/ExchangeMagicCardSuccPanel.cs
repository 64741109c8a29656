using System.Collections;

namespace Snoutkin.Client;

/// <summary>The card that a wild card has become. It enters the album when the player takes it.</summary>
public sealed class ExchangeMagicCardSuccPanel : UIWin
{
    [Child("Card")] private GuardCardItem _cardItem = null!;
    [Child("StarBar")] private StarBar _starBar = null!;
    [Child("Confirm")] private Button _confirmBtn = null!;
    private GuardCardCardData? _data;
    private long _copies;
    private bool _isClosing;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += HandlerForBackButton;
    }

    /// <summary>Every way out takes the card along.</summary>
    public override void HandlerForBackButton()
    {
        if (!_isClosing)
            StartRoutine(DoClose());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        (_data, _copies) = openParams is ExchangedCardParam card ? (card.CardData, card.Copies) : (null, 0);
        _isClosing = false;
        if (_data == null)
        {
            CloseWithoutParam();
            return;
        }
        AudioPlayer.Play(AudioNames.GuardMagicCardGet);
        _cardItem.SetItem(_data, GuardCardCardData.CardStatus.Own);
    }

    private IEnumerator DoClose()
    {
        _isClosing = true;
        if (_copies == 0)
        {
            yield return GameStateUtils.DisableInputUntil(this, _starBar.ShowGuardCardStarFly(_cardItem));
            if (GuardCardMgr.Instance.Data?.GetCardReward(_data!.Id) is { } reward)
                yield return new RewardDisplayInfo(reward).Display().WaitForComplete();
        }
        // The album may have been asked for since, and then holds it already.
        if (_data!.Num == _copies)
            GuardCardMgr.Instance.AddGuardCard(_data.Id, false, true);
        CloseWithoutParam();
        GameGeneralMiniLogicMgr.Instance.CheckGuardCardCompleteReward(overWindows: true);
    }
}
