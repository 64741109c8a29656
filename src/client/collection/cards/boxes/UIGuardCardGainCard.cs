/*
 * Shows a gained card, waits for a tap or closes by itself, then stores the card. Show loads the
 * album and the picture before it opens the window, because OnOpen looks the card's group up in
 * the album. ShowContent then drives the sequence while PlayEffectAndProgressAni runs beside it,
 * and the two meet at _isReadyToRefreshProgress. Once _canClickClose is set, OnTap starts
 * StoreCardHandle, which adds the card to the box and either hands its node to a handler or flies
 * it away and closes.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One gained card, large. For a new one its set's bar grows and its stars fly to the player's.</summary>
public sealed class UIGuardCardGainCard : UIWin, IPointerClick
{
    private const float ContainerEndScale = 1.2f, AniShowTime = 0.5f, AniHideTime = 0.55f;

    /// <summary>World units: below the lower left corner.</summary>
    private static readonly Vec2 Outside = (-1.8f, -4.4f);

    [Child("NormalMask")] private Button _mask = null!;
    [Child("NormalMask")] private Group _normalMaskCanvas = null!;
    [Child("Container")] private Node _containerTrans = null!;
    [Child("Container/Size/Card")] private GuardCardItem _cardItem = null!;
    [Child("Progress")] private ClipPlayer _progressAni = null!;
    [Child("Progress/Bar/Fill")] private UIFillSlicedImage _fillImage = null!;
    [Child("Progress/Bar/Text")] private Text _numText = null!;
    [Child("Progress/GroupIcon/Icon")] private UICdnImage _groupIcon = null!;
    [Child("Effect")] private Node _lightEffectTrans = null!;
    [Child("Effect")] private Group _canvasGroup = null!;
    [Child("ClickTips")] private Node _clickTipsGO = null!;
    [Child("StarBar")] private StarBar _starBar = null!;

    private GainGuardCardShowParam _showParam = null!;
    private GuardCardGroupData? _groupData;
    /// <summary>
    /// The container's place in the layout, read once in OnAwake, because Reset moves the container
    /// to zero at each opening.
    /// </summary>
    private Vec2 _cardPlace;
    private bool _isReadyToRefreshProgress, _canClickClose, _isHurried;

    private bool IsNewCard => _showParam.CardReward.IsNew;

    public static IEnumerator Show(GainGuardCardShowParam param, Action<object?>? onClose)
    {
        yield return LoadAlbum();
        GameStateUtils.ActiveLoadingUntil(GuardCardMgr.Instance.DownloadCardPicture([param.CardReward], 1));
        yield return UIManager.Instance.OpenWin(WinID.UIGuardCardGainCard, onClose, param);
    }

    /// <summary>The album as it is with the new card in it.</summary>
    internal static IEnumerator LoadAlbum()
    {
        bool hasAlbum = false;
        GuardCardMgr.Instance.GetGuardCardInfo(_ => hasAlbum = true, false);
        yield return Wait.Until(() => hasAlbum);
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        _mask.OnClick += OnTap;
        _cardPlace = _containerTrans.AnchoredPosition;
        _progressAni.OnEvent = (name, _) => _isReadyToRefreshProgress |= name == "Change";
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not GainGuardCardShowParam param)
        {
            Debug.LogError("Wrong openParams to open UIGuardCardGainCard");
            CloseWithoutParam();
            return;
        }
        _showParam = param;
        // The division drops the last two digits of the key, so 1203 finds group 12. An unknown
        // group leaves null, and the progress bar then stays hidden.
        _groupData = GuardCardMgr.Instance.cardGroupDict.GetValueOrDefault(param.CardReward.SubKey / 100);
        StartRoutine(ShowContent());
    }

    /// <summary>A tap on the card itself counts like one beside it.</summary>
    public void OnPointerClick(PointerData pointer) => OnTap();

    /// <summary>
    /// Before the card can be stored, a tap counts only in a window that closes by itself: it ends
    /// the one-second wait early and drops the star flight. In other windows an early tap does
    /// nothing.
    /// </summary>
    private void OnTap()
    {
        if (_canClickClose)
        {
            GameStateUtils.DisableInputUntil(this, StoreCardHandle());
            return;
        }
        if (_showParam is not { IsAutoClose: true })
            return;
        _isHurried = true;
        _showParam.OnSkip?.Invoke();
    }

    /// <summary>
    /// Undoes what the last showing left behind: PlayStoreCard ends with the card shrunk to 0.1,
    /// turned and away from its place, and StoreCardHandle leaves the mask faded and the effect
    /// hidden.
    /// </summary>
    private void Reset()
    {
        (_isReadyToRefreshProgress, _canClickClose, _isHurried) = (false, false, false);
        _clickTipsGO.SetActive(false);
        _normalMaskCanvas.Alpha = 0;
        _normalMaskCanvas.FadeTo(1, 0.3f);
        (_containerTrans.Scale, _containerTrans.AnchoredPosition) = (0, 0);
        var card = _cardItem.Node;
        (card.LocalPosition, card.Scale, card.Rotation, card.TurnY) = (0, 1, 0, 0);
        _canvasGroup.Alpha = 0;
        _lightEffectTrans.SetActive(true);
        _starBar.Node.SetActive(IsNewCard);
        _starBar.SetStar((GuardCardMgr.Instance.OpenBox ?? new CardsInBox([_showParam.CardReward])).Stars);
    }

    private IEnumerator ShowContent()
    {
        Reset();
        ShowProgress(withoutThis: IsNewCard);
        _cardItem.SetItemByReward(_showParam.CardReward);
        AudioPlayer.Play(_cardItem.Data?.Star switch
        {
            >= 5 => AudioNames.GuardCardGainCard3,
            >= 3 => AudioNames.GuardCardGainCard2,
            _ => AudioNames.GuardCardGainCard1,
        });
        _containerTrans.ScaleTo(ContainerEndScale, AniShowTime, Ease.OutCubic);
        // Not yielded, so the light comes up while the card still moves: the clip starts after
        // 0.25 + 0.25 + 0.15 = 0.65 s, the movement takes 0.5 s.
        StartRoutine(PlayEffectAndProgressAni());
        yield return _containerTrans.MoveTo(_cardPlace, AniShowTime, Ease.OutCubic);
        yield return Wait.Until(() => _isReadyToRefreshProgress);
        ShowProgress(withoutThis: false);
        double start = GameTime.Now;
        yield return Wait.Until(() => _isHurried || GameTime.Now - start >= 1);
        _canClickClose = true;
        // _canClickClose is already true here, so this call goes straight to storing the card.
        if (_showParam.IsAutoClose)
            OnTap();
        else
            _clickTipsGO.SetActive(true);
    }

    private IEnumerator PlayEffectAndProgressAni()
    {
        if (!IsNewCard)
        {
            _isReadyToRefreshProgress = true;
            yield break;
        }
        yield return Yielders.GetWaitForSeconds(0.25f);
        yield return _canvasGroup.FadeTo(1, 0.25f, Ease.InSine);
        yield return Yielders.GetWaitForSeconds(0.15f);
        _progressAni.Play("grow");
    }

    /// <param name="withoutThis">The server has counted the card already; the bar grows before the player's eyes.</param>
    private void ShowProgress(bool withoutThis)
    {
        _progressAni.Node.SetActive(IsNewCard && _groupData != null);
        // A group without cards stops here, which also keeps the division below from having a zero
        // divisor.
        if (_groupData is not { CardDatas.Count: > 0 } group)
            return;
        // What CountOf returns for the open box is held back in both calls, the shown card only in
        // the first. With 9 cards in the group, 5 collected and a count of 2, a new card shows 5 -
        // 3 = "2/9" at first and 5 - 2 = "3/9" after the clip's "Change" event.
        int hidden = (GuardCardMgr.Instance.OpenBox?.CountOf(group.GroupId, _showParam.CardReward) ?? 0) + (withoutThis ? 1 : 0);
        int all = group.CardDatas.Count, num = Math.Max(0, group.GetCollectedCardNum() - hidden);
        _fillImage.sliceFillAmount = (float)num / all;
        _numText.Content = StringUtils.Format("{0}/{1}", num, all);
        _groupIcon.LoadByRawUrl = true;
        _groupIcon.Url = group.GroupIconFullUrl;
    }

    private IEnumerator StoreCardHandle()
    {
        // Lowered before the first yield, so that another tap can't store the same card twice.
        _canClickClose = false;
        _clickTipsGO.SetActive(false);
        var reward = _showParam.CardReward;
        if (IsNewCard && !_isHurried)
            yield return _starBar.ShowGuardCardStarFly(_cardItem);
        GuardCardMgr.Instance.AddCardOfBox(reward);
        _normalMaskCanvas.FadeTo(0, AniHideTime);
        _progressAni.Node.SetActive(false);
        _lightEffectTrans.SetActive(false);
        _starBar.Node.SetActive(false);
        // With a handler, closing the window is not done here; without one, PlayStoreCard closes
        // it after the flight.
        if (_showParam.StoreCardHandler is { } handler)
            handler(_cardItem.Node, ContainerEndScale);
        else
            yield return PlayStoreCard();
    }

    private IEnumerator PlayStoreCard()
    {
        AudioPlayer.Play(AudioNames.GuardCardGainStore);
        var card = _cardItem.Node;
        // These three run beside the flight and last as long as it does, so they are through when
        // the window closes.
        card.ScaleTo(0.1f, AniHideTime);
        card.TurnTo(180, AniHideTime);
        card.RotateTo(-45, AniHideTime);
        yield return card.WorldMoveTo(Outside, AniHideTime, Ease.InQuad);
        CloseWithoutParam();
    }
}
