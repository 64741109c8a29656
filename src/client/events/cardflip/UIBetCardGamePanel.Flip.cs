/*
 * Carries one turn of a card from the click to the next level. OnCardClicked locks the board and
 * asks the server; OnAnswer hands out the contents, and StartFlipCard plays the turn, the gain and
 * the other cards in order. By then RequestFlipCard has already put the answer into the shared
 * data, so _gameData is ahead of what the board still shows until NextLevel refreshes it. The lock
 * on the cards is lifted after the slide, after a revival or in ShowWhereItStands.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// A card is turned, the others show what they had, and the world turns on.
public sealed partial class UIBetCardGamePanel
{
    private const int GameIsOver = 110003;
    private const float EarthStep = 66, Beside = 650, SlideDelay = 0.7f, SlideSeconds = 0.2f, ShowOthersSeconds = 1.6f;

    private void OnCardClicked(UIBetCardCard card)
    {
        // Locked before the request leaves, so that neither a second card nor the exit can be
        // pressed while the answer is on its way.
        Utils.SetButtonLocked(_btnExit, true);
        SetAllCardItemTouchEnabled(false);
        StartRoutine(Mgr.RequestFlipCard(card.CardPos, (ret, loot, won, isBigReward) => OnAnswer(card, ret, loot, won, isBigReward)));
    }

    private void OnAnswer(UIBetCardCard card, int ret, JArray? loot, int won, bool isBigReward)
    {
        // The answer can come after the window has been closed or disabled.
        if (!IsActiveAndEnabled)
            return;
        if (ret != 0)
        {
            card.Reset(_gameData.CurIsLuckyLevel);
            // The event has ended on the board: what was won is paid all the same.
            if (ret == GameIsOver)
                Mgr.ExitGame(CloseWithoutParam, null);
            else
                Mgr.StartRoutine(Mgr.RequestInfo(_ => ShowWhereItStands(), false));
            return;
        }
        if (loot is not { Count: > 0 })
        {
            AudioPlayer.Play(AudioNames.BetCardTurnOverJoke);
            card.SetCardContent(null);
            StartRoutine(StartFlipCard(card, true));
            return;
        }
        AudioPlayer.Play(AudioNames.BetCardTurnOver);
        // The index is in range here: RequestFlipCard turns one outside the list into a failure.
        card.SetCardContent(BetCardMgr.GetRewardItemData(loot[won]));
        card.IsBigReward = isBigReward;
        var others = loot.Where((_, i) => i != won).Select(BetCardMgr.GetRewardItemData).ToList();
        var hidden = Utils.Shuffle(_cardItemList.FindAll(other => other != card && !other.IsJoker));
        // With three prizes and the second won, the first and third go to two of the three hidden
        // cards at random. The last finds no entry, gets null and becomes the joker. A joker
        // already lying open is left out of hidden, so then two cards share the two prizes.
        for (int i = 0; i < hidden.Count; i++)
            hidden[i].SetCardContent(others.ElementAtOrDefault(i));
        StartRoutine(StartFlipCard(card, false));
    }

    /// <summary>Without an answer the card may have been turned all the same, and a new run knows no game.</summary>
    private void ShowWhereItStands()
    {
        if (!IsActiveAndEnabled)
            return;
        SetAllCardItemTouchEnabled(true);
        if (_gameData.CurStatus is BetCardStatus.InCollectingTicket or BetCardStatus.RemainReward)
        {
            Mgr.ExitGame(CloseWithoutParam, null);
            return;
        }
        // The joker of a level that has been left stays behind.
        if (_gameData.CurStatus == BetCardStatus.WaitStart)
            _cardItemList.ForEach(card => card.Reset(_gameData.CurIsLuckyLevel));
        InitView();
        Utils.SetButtonLocked(_btnExit, false);
    }

    private IEnumerator StartFlipCard(UIBetCardCard openedCard, bool isJoker)
    {
        yield return openedCard.FlipCard(true);
        if (isJoker)
        {
            OpenJokerPopup();
            yield break;
        }
        yield return GainReward(openedCard);
        ShowOtherCardReward(openedCard);
        yield return Yielders.GetWaitForSeconds(ShowOthersSeconds);
        if (_gameData.IsFinalLevel())
        {
            // The ribbons appear when the server has answered, and the window closes once the
            // rewards have been shown.
            Mgr.ExitGame(CloseWithoutParam, ShowRibbons);
            yield break;
        }
        yield return NextLevel();
        SetAllCardItemTouchEnabled(true);
    }

    private void ShowRibbons()
    {
        // The manager runs this request, so it can outlast the window.
        if (!this.IsAlive())
            return;
        _ribbonEffectNode = _ribbonEffectPre.Create(Node);
        AudioPlayer.Play(AudioNames.BetCardFinalReward);
    }

    private void ShowOtherCardReward(UIBetCardCard openedCard)
    {
        // Cards already open, such as the joker of a revival, are not turned twice.
        foreach (var card in _cardItemList)
            if (card != openedCard && !card.isFliped())
                StartRoutine(card.FlipCard(false));
    }

    private IEnumerator NextLevel()
    {
        _mascot.Play("run");
        _mascot.Queue("idle", loop: true);
        AudioPlayer.Play(AudioNames.BetCardRoleRunAndJump);
        // The target is summed up in the field, 66, 132, 198 and so on, and not read from the
        // node, so the steps stay exact whatever the tween has reached.
        _earthRotationZ += EarthStep;
        Tween.Of(_earthGO, _earthRotationZ, 1, () => _earthGO.Rotation, angle => _earthGO.Rotation = angle);
        Slide(_cards, () => _cardItemList.ForEach(card => card.Reset(_gameData.CurIsLuckyLevel)));
        Slide(_levelTitle, null);
        Slide(_levelReward, ShowBigReward);
        // The wait ends at 0.9 seconds, when the slides have reached the left side, so the title
        // changes there; another 0.2 brings them back in.
        yield return Yielders.GetWaitForSeconds(SlideDelay + SlideSeconds);
        RefreshUI();
        yield return Yielders.GetWaitForSeconds(SlideSeconds);
    }

    /// <summary>Leaves to the left, and what comes next enters from the right.</summary>
    private static void Slide(Node node, Action? change) => Tween.Sequence(
        Tween.Wait(SlideDelay),
        node.MoveXTo(-Beside, SlideSeconds),
        Tween.Call(() =>
        {
            change?.Invoke();
            // The contents change and the node jumps while it stands 650 to the side; only then
            // does it move in to 0.
            node.AnchoredPosition = (Beside, node.AnchoredPosition.Y);
        }),
        node.MoveXTo(0, SlideSeconds)).Of(node);
}
