/*
 * Runs the window that opens the boxes of a RewardData. OnOpen starts StartCardBoxShow, which lets
 * Prepare load album, prefabs and pictures, then plays InitSkeleton and ShowContents for each box,
 * with CloseHandle between two boxes and CloseWin after the last. Taps reach the running routine
 * through _isTapped, which ends a wait, and _isSkip, which cuts the show of new cards short. If
 * nothing can be shown, the window closes itself. GuardCardMgr.OpenBox holds the cards not seen
 * yet while the window is up.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Opens card boxes one after another: each appears, opens, and gives its new cards one by one and the others at once.</summary>
public partial class UIGuardCardBoxAnimation : UIWin, IPointerClick
{
    /// <summary>
    /// The first is the size of the card pool. Three attempts of 12 seconds each make up to 36
    /// seconds of waiting for the album.
    /// </summary>
    private const int MaxShowCardNum = 12, AlbumAttempts = 3;
    private const float AlbumPatience = 12;

    [Child("BoxSpine")] private Node _skeletonTrans = null!;
    [Child("BoxSpine/Box")] private ClipPlayer _boxSkeleton = null!;
    [Child("CardContainer")] private Node _cardContainerTrans = null!;
    [Child("Cards")] private VirtualList _vList = null!;
    [Child("ClickTips")] private Node _clickTipsGo = null!;
    [Child("CloseArea")] private Button _closeArea = null!;

    /// <summary>
    /// Null until InstantiateObject has succeeded, which Prepare takes as the sign that the window
    /// can show cards.
    /// </summary>
    private RewardFlyToPosHandler_GuardCard? _flyHandler;
    private UIGuardCardItemPos? _cardPos;
    private bool _isTapped;

    /// <summary>
    /// Null, or a reward without items, makes OnOpen close the window again.
    /// </summary>
    protected virtual RewardData? RewardOf(object? openParams) => openParams as RewardData;

    /// <summary>A tap came while things come out of the box: the rest of them is laid out at once.</summary>
    protected bool IsHurried => _isSkip;

    protected Vec2 BoxPlace => _skeletonTrans.Position;

    protected virtual string LogTag => "[UIGuardCardBoxAnimation]";

    /// <summary>Whether a tap may lay out the new cards at once.</summary>
    protected virtual bool CanSkip => true;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeArea.OnClick += OnTap;
        // Once set it stays set, whatever events follow, until InitSkeleton resets it for the next
        // box.
        _boxSkeleton.OnEvent = (name, _) => _showCardItem |= name is "go" or "fly";
        _boxSkeleton.OnComplete = clip => _completedClip = clip;
        _plusGiftAnimator.OnEvent = OnBonusEvent;
        // Kept before any flight has moved the text; PlayBoxCount puts it back here.
        _numTextLastPos = _numText.Node.LocalPosition;
        Trim("lid", "LidTrim");
        Trim("body", "BodyTrim");
        Trim("top", "TopTrim");
        _vList.OnRequestItem = OnRequestItem;
    }

    /// <summary>Whatever box it is, the season lies on it.</summary>
    private void Trim(string part, string picture)
    {
        var trim = new Node(picture);
        trim.Add<Image>();
        trim.Add<SeasonTrim>();
        _boxSkeleton.Attach(part, trim);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        HideAll();
        if (RewardOf(openParams) is { RewardCount: > 0 } reward)
        {
            StartRoutine(StartCardBoxShow(reward));
            return;
        }
        Debug.LogError(LogTag + " openParams is not RewardData or count == 0");
        CloseWithoutParam();
    }

    /// <summary>Taps on the cards and on their list count like any other.</summary>
    public void OnPointerClick(PointerData pointer) => OnTap();

    /// <summary>
    /// While the tips are visible a tap means to go on, otherwise to hurry. WaitForTap forgets taps
    /// from before its start, so a hurried tap does not also end the next wait.
    /// </summary>
    private void OnTap()
    {
        _isTapped = true;
        if (CanSkip && !_clickTipsGo.IsActive)
            Skip();
    }

    private void Skip()
    {
        // Before the lid is open there are no cards to hurry.
        if (!_showCardItem || !CanSkip)
            return;
        // PlayNewCardHandle sees this after the row in hand and lays out the new cards; the
        // handler drops its pauses meanwhile.
        _isSkip = true;
        _flyHandler?.SkipCardDisplay();
    }

    private IEnumerator StartCardBoxShow(RewardData reward)
    {
        // Boxes without cards are left out, so a reward can have items and still nothing to show.
        var boxes = reward.GetRewardItemList().FindAll(static box => box.InnerRewardList.Count > 0);
        bool isReady = false;
        yield return UILoading.ShowLoading(this, Prepare(boxes, ready => isReady = ready));
        if (!isReady || boxes.Count == 0)
        {
            Debug.LogWarning($"{LogTag} nothing to show, boxes: {boxes.Count}");
            CloseWithoutParam();
            yield break;
        }
        _boxCount = reward.GetRewardItemList()[0].Num;
        // Built over the cards of all boxes together, so cards of later boxes count as unseen
        // while the first is open.
        GuardCardMgr.Instance.OpenBox = new CardsInBox(boxes.SelectMany(static box => box.Cards));
        for (int i = 0; i < boxes.Count; i++)
        {
            // The first box appears in place; later ones slide in, and only if the reward is made
            // of card boxes.
            bool slidesIn = i > 0 && boxes[0].PropertyName == PropertyNames.GuardCardBox;
            yield return GameStateUtils.DisableInputUntil(this, InitSkeleton(boxes[i], slidesIn));
            yield return ShowContents();
            // The last box leaves through CloseWin instead.
            if (i < boxes.Count - 1)
                yield return CloseHandle();
        }
        yield return CloseWin();
    }

    /// <summary>Without an album there is nothing to show the cards in; the server keeps them all the same.</summary>
    private IEnumerator Prepare(List<RewardItemData> boxes, Action<bool> onEnd)
    {
        var album = GuardCardMgr.Instance;
        // Each round asks for the config again and waits until the album is there or the patience
        // is over. An album already loaded skips the loop.
        for (int i = 0; i < AlbumAttempts && album.Data == null; i++)
        {
            EventCenter.Invoke(EventNames.LoadGuardCardConfig);
            double start = GameTime.Now;
            yield return Wait.Until(() => album.Data != null || GameTime.Now - start > AlbumPatience);
        }
        if (album.Data == null)
        {
            onEnd(false);
            yield break;
        }
        // Made once and kept for later openings of the same window.
        if (_flyHandler == null)
            yield return InstantiateObject();
        foreach (var box in boxes)
            yield return album.DownloadCardPicture([.. box.Cards], 2);
        // Still null here if a prefab did not load, and then the show does not start.
        onEnd(_flyHandler != null);
    }

    private IEnumerator InstantiateObject()
    {
        Template? row = null, places = null, card = null;
        yield return GlobalAssets.LoadAsset<Template>("Assets/GuardCard/CardItem/ScrollViewListItem", loaded => row = loaded);
        yield return GlobalAssets.LoadAsset<Template>("Assets/GuardCard/GuardCardItemPos", loaded => places = loaded);
        yield return GlobalAssets.LoadAsset<Template>("Assets/GuardCard/CardItem/GuardCardRewardItem", loaded => card = loaded);
        // The window can have been destroyed while the prefabs were loading.
        if (row == null || places == null || card == null || !this.IsAlive())
            yield break;
        _vList.SetItemPrefabs([row]);
        _cardPos = places.Create<UIGuardCardItemPos>(_cardContainerTrans);
        // Set last, so that a handler that exists implies that the list has its row prefab and the
        // places are there.
        _flyHandler = new RewardFlyToPosHandler_GuardCard(_skeletonTrans, _cardContainerTrans, _cardPos, new ObjectPool(card, MaxShowCardNum, autoRecycle: true));
    }

    protected IEnumerator WaitForTap()
    {
        // The visible tips also keep OnTap from treating the awaited tap as a skip.
        _clickTipsGo.SetActive(true);
        _isTapped = false;
        yield return Wait.Until(() => _isTapped);
        _clickTipsGo.SetActive(false);
        // A hurry ends with its phase; the owned cards or the next box start anew.
        _isSkip = false;
    }

    /// <summary>The cards in sight fly to the album.</summary>
    protected IEnumerator StoreCards()
    {
        yield return _flyHandler!.PlayCardStore(Cells);
        // Only after the flights, since they start from the cells of this list.
        _vList.ClearList();
    }

    /// <summary>More boxes follow.</summary>
    private IEnumerator CloseHandle()
    {
        // Not awaited: the box leaves while its cards fly to the album.
        _boxSkeleton.Play("exit");
        HideCounters();
        yield return StoreCards();
        yield return Yielders.GetWaitForSeconds(0.6f);
    }

    protected virtual IEnumerator CloseWin()
    {
        HideCounters();
        AudioPlayer.Play(AudioNames.GuardCardBoxClose);
        _boxSkeleton.Play("exit");
        yield return StoreCards();
        // Second copies have had no window of their own, and count all the same.
        GuardCardMgr.Instance.GetGuardCardInfo(null, false);
        CloseWithoutParam();
        // After closing, because full sets are to be shown over the windows that remain.
        GameGeneralMiniLogicMgr.Instance.CheckGuardCardCompleteReward(overWindows: true);
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        // Done here and not in CloseWin, so that a window closed midway leaves no unseen cards
        // behind.
        if (GuardCardMgr.Instance is { } album)
            album.OpenBox = null;
    }

    protected override void OnWinDestroy()
    {
        base.OnWinDestroy();
        // Both are null if the window goes before its prefabs were ever loaded.
        _cardPos?.Node.Destroy();
        _flyHandler?.Destroy();
    }
}
