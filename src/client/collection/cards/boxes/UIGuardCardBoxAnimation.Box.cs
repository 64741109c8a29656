/*
 * Plays one box from its appearance until its lid is open. InitSkeleton runs once per box: it
 * sorts the cards into new and owned for ShowContents, asks for the counts, loads the look and
 * then plays the tracks in order. The players report through the handlers set in OnAwake, which
 * write _showCardItem, _completedClip and _isPlusGiftAnimEnd, and the routines here wait for these
 * fields. Each such wait also ends when its player has stopped, so a missing event does not hold
 * up the window. A derived window can replace counts and looks through the virtual methods.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// One box: it appears, tells how many cards it holds, and opens.
public partial class UIGuardCardBoxAnimation
{
    private const string ANI_PLUSGIFT = "An_UIGuardCardBox_JiaZeng";

    /// <summary>Boxes with higher numbers are drawn by the content server.</summary>
    private const int BuiltInBoxes = 3;
    private static readonly Vec2 SlideStart = (600, 300);

    [Child("BoxSpine")] private ClipPlayer _plusGiftAnimator = null!;
    [Child("BoxSpine/LeftNum")] private Node _leftNumGO = null!;
    [Child("BoxSpine/LeftNum/Text")] private Text _leftNumText = null!;
    [Child("BoxSpine/ExtraSend")] private Node _extraSendNumGO = null!;
    [Child("BoxSpine/ExtraSend/Num")] private Text _extraSendNumText = null!;
    [Child("BoxSpine/Count")] private Text _numText = null!;
    [Child("PlusGiftEffect")] private Particles _plusGiftEffect = null!;

    /// <summary>
    /// The new and the owned cards together make up _cardList; InitSkeleton sets all three for each
    /// box.
    /// </summary>
    private List<RewardItemData> _cardList = [], _newCardList = [], _ownCardList = [];
    private Vec2 _numTextLastPos;
    /// <summary>
    /// Name of the track that ended last, written by OnComplete and compared in PlayTrack.
    /// </summary>
    private string _completedClip = "";
    private long _boxCount;
    /// <summary>
    /// The plain number of cards by the config, and what the event adds to it.
    /// </summary>
    private int _initNum, _extraSendNum;
    private bool _showCardItem, _isPlusGiftAnimEnd;

    protected virtual int ExtraNumOf(int boxId) => GuardCardMgr.Instance.GetExtraSendNum(boxId);
    protected virtual IEnumerator CardNumOf(int boxId, Action<int> callback) => GuardCardMgr.Instance.GetGuardCardBoxExchangeNum(boxId, callback);
    protected virtual bool IsBuiltIn(int boxId) => boxId <= BuiltInBoxes;
    protected virtual string BuiltInBox(int boxId) => "Assets/GuardCard/GuardCardBox_" + boxId.ToString(CultureInfo.InvariantCulture);

    /// <summary>Its bundle, and its figure therein.</summary>
    protected virtual (string Bundle, string Data) RemoteBox(int boxId) =>
        (StringUtils.Format("remote_guardcardbox_{0}", boxId), StringUtils.Format("Remote/GuardCardBox/{0}/GuardCardBox{0}_SkeletonData", boxId));

    /// <summary>A box begins; its cards are known.</summary>
    protected virtual void OnBoxOpened(RewardItemData box) { }

    /// <summary>
    /// Run on opening, so that nothing of an earlier display is seen before the first box appears.
    /// </summary>
    private void HideAll()
    {
        HideCounters();
        _clickTipsGo.SetActive(false);
        _boxSkeleton.Node.SetActive(false);
        _plusGiftEffect.Node.SetActive(false);
        _vList.ClearList();
    }

    private void HideCounters()
    {
        _leftNumGO.SetActive(false);
        _extraSendNumGO.SetActive(false);
        _numText.Content = "";
    }

    /// <summary>
    /// The caller keeps input disabled while this runs, so taps count only from the opened lid on.
    /// </summary>
    private IEnumerator InitSkeleton(RewardItemData box, bool slidesIn)
    {
        _cardList = [.. box.Cards];
        _newCardList = _cardList.FindAll(static card => card.IsNew);
        _ownCardList = _cardList.FindAll(static card => !card.IsNew);
        OnBoxOpened(box);
        (_showCardItem, _isSkip, _extraSendNum) = (false, false, ExtraNumOf(box.SubKey));
        // The extra number only holds if the box has more cards than the config says: with 4 by
        // config, 6 cards keep a +2, while 4 cards drop it.
        yield return CardNumOf(box.SubKey, num => _initNum = num);
        // Cards that came without a box have no present among them.
        if (_cardList.Count <= _initNum)
            _extraSendNum = 0;
        HideCounters();
        AudioPlayer.Play(AudioNames.GuardCardBoxAppear);
        yield return LoadBox(box.SubKey);
        yield return Appear(slidesIn);
        _leftNumGO.SetActive(_cardList.Count > 0);
        // Starts with the plain number, so that the bonus can be seen to raise it: 4, then 6 with
        // a +2. PlayBoxCount ends on the real count. Without a config number the real count stands
        // from the start.
        _leftNumText.Content = (_initNum > 0 ? _initNum : _cardList.Count).ToString(CultureInfo.InvariantCulture);
        yield return PlayPlusGiftAnim();
        yield return PlayBoxCount();
        yield return Yielders.GetWaitForSeconds(0.1f);
        AudioPlayer.Play(AudioNames.GuardCardBoxOpen);
        // Does not wait for the end: the first "go" or "fly" event lets the cards come while the
        // lid still moves.
        yield return PlayTrack("firstOpen", () => _showCardItem);
        // Also set when the track ended without such an event, because Skip does nothing while
        // this is false.
        _showCardItem = true;
    }

    protected virtual IEnumerator LoadBox(int boxId) => IsBuiltIn(boxId) ? LoadLocalBox(boxId) : DownLoadGuardCardBoxSkin(boxId);

    /// <summary>Other pictures for the plain box; none gives it back its own.</summary>
    protected void Wear(SpriteAtlas? pictures)
    {
        // The skin is only emptied when there are other pictures; with null the one in use stays.
        _boxSkeleton.Sheet = pictures;
        if (pictures != null)
            _boxSkeleton.Skin = "";
    }

    private IEnumerator Appear(bool slidesIn)
    {
        var box = _boxSkeleton.Node;
        box.SetActive(true);
        // The box before may have left the figure at the end of its "exit".
        _boxSkeleton.SetupPose();
        if (slidesIn)
        {
            // The slide is not awaited; it runs while "show" plays, and the wait below covers the
            // track to its end.
            box.LocalPosition = SlideStart;
            box.LocalMoveTo(0, 0.2f, Ease.InCubic);
        }
        yield return PlayTrack("show", static () => false);
    }

    /// <summary>Until the track has ended, whatever it was to tell on its way.</summary>
    private IEnumerator PlayTrack(string track, Func<bool> isEnough)
    {
        // Cleared before playing, or the same track of the box before would end the wait at once.
        _completedClip = "";
        _boxSkeleton.Play(track);
        yield return Wait.Until(() => isEnough() || _completedClip == track || !_boxSkeleton.IsPlaying);
    }

    /// <summary>The box keeps its look when there is no other.</summary>
    private IEnumerator LoadLocalBox(int boxId)
    {
        Template? look = null;
        yield return GlobalAssets.LoadAsset<Template>(BuiltInBox(boxId), loaded => look = loaded);
        if (look?.Get<ClipPlayer>() is { } figure)
            (_boxSkeleton.Data, _boxSkeleton.Skin) = (figure.Data, figure.Skin);
    }

    private IEnumerator DownLoadGuardCardBoxSkin(int boxId)
    {
        var (bundle, data) = RemoteBox(boxId);
        // Null means not decided yet; a file that is already here needs no download.
        bool? isHere = AssetBundleManager.Instance.IsFileExist(bundle) ? true : null;
        // Only the first answer counts, later ones do not change it.
        if (isHere == null)
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(bundle, ok => isHere ??= ok, retryTimes: 3));
        yield return Wait.Until(() => isHere != null);
        // After a failed download the local look for the same number is tried, which in turn keeps
        // the present one if it finds nothing.
        if (isHere != true)
        {
            yield return LoadLocalBox(boxId);
            yield break;
        }
        var request = GameAssetsManager.LoadAsset<ClipData>(data);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is ClipData figure)
            _boxSkeleton.Data = figure;
    }

    /// <summary>
    /// Events of the bonus clip. The number of cards rises in the middle of it, at the moment the
    /// clip chooses, for example from 4 to 6.
    /// </summary>
    private void OnBonusEvent(string name, string _)
    {
        switch (name)
        {
            case "ExtraNumHit":
                _plusGiftEffect.Node.SetActive(true);
                _plusGiftEffect.Play();
                break;
            case "CardNumChange":
                _leftNumText.Content = (_initNum + _extraSendNum).ToString(CultureInfo.InvariantCulture);
                break;
            case "PlusGiftAnimEnd":
                _isPlusGiftAnimEnd = true;
                break;
        }
    }

    private IEnumerator PlayPlusGiftAnim()
    {
        _extraSendNumGO.SetActive(_extraSendNum > 0);
        _extraSendNumText.Content = StringUtils.Format("+{0}", _extraSendNum);
        if (_extraSendNum <= 0)
            yield break;
        // Cleared before the clip starts, as it is still true from the last box with a bonus.
        _isPlusGiftAnimEnd = false;
        _plusGiftAnimator.Play(ANI_PLUSGIFT);
        yield return Wait.Until(() => _isPlusGiftAnimEnd || !_plusGiftAnimator.IsPlaying);
    }

    /// <summary>Several boxes in one: their number flies into that of the cards.</summary>
    private IEnumerator PlayBoxCount()
    {
        if (_boxCount >= 2)
        {
            _numText.Content = StringUtils.Format("×{0}", _boxCount);
            // The last flight left the text on the number of the cards, so it goes back to its own
            // place first.
            _numText.Node.LocalPosition = _numTextLastPos;
            yield return Yielders.GetWaitForSeconds(0.5f);
            yield return _numText.Node.LocalMoveTo(_leftNumGO.LocalPosition, 0.2f, Ease.InSine);
            _numText.Content = "";
        }
        // Set for a single box too, so from here on the number is that of the cards really in the
        // box.
        _leftNumText.Content = _cardList.Count.ToString(CultureInfo.InvariantCulture);
    }
}
