/*
 * Walks the player from a finished island to the next one through stages, of which ShowStage keeps
 * just one visible. Opening the panel fills its texts, starts the fireworks and sends the request
 * for the next island at the same time; the answer lands in _isOpenNextSucc. The Next button reads
 * that flag, asks again if it is still false, then shares if the box is ticked, opens the map
 * window and hands over to PlayOut. When the light trail ends its flight, its callback starts
 * PlayMapArriveNewIsland on this panel.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Celebrates a finished island and leads over the map to the next one.</summary>
public sealed partial class OpenNextIslandPanel : UIWin
{
    [Child("FireworkView")] private Node _fireworkView = null!;
    [Child("FireworkView/Tails")] private Node _tails = null!;
    [Child("FireworkView/Fireworks")] private Node _fireworks = null!;
    [Child("FireworkView/Tatter")] private Node _tatter = null!;
    [Child("IslandView")] private Node _islandView = null!;
    [Child("IslandView/Background")] private ClipPlayer _background = null!;
    [Child("IslandView/IslandBg")] private Node _islandBg = null!;
    [Child("IslandView/IslandNode")] private Node _islandNode = null!;
    [Child("IslandView/NameBg")] private Node _islandNameBg = null!;
    [Child("IslandView/NameBg/Text")] private Text _islandNameText = null!;
    [Child("IslandView/Info")] private Node _infoBg = null!;
    [Child("IslandView/Info/StarIcon")] private Node _starIcon = null!;
    [Child("IslandView/Info/Star")] private Text _starText = null!;
    [Child("IslandView/Info/RankIcon")] private Node _rankIcon = null!;
    [Child("IslandView/Info/Rank")] private Text _rankText = null!;
    [Child("IslandView/Like")] private Button _likeBtn = null!;
    [Child("IslandView/Like/Icon")] private Node _likeIcon = null!;
    [Child("IslandView/Like/Liked")] private Node _likedIcon = null!;
    [Child("IslandView/Like/Text")] private Text _likeNumText = null!;
    [Child("IslandView/Share")] private UICheckButton _checkBtn = null!;
    [Child("IslandView/Next")] private Button _nextBtn = null!;
    [Child("CloudView")] private Node _cloudView = null!;
    [Child("CloudView/Cloud")] private ClipPlayer _cloud = null!;
    [Child("CloudView/Welcome")] private Text _welcomeText = null!;
    [Child("ParticleTrace")] private OpenNextIslandParticleTraceView _particleTraceView = null!;
    private IslandData _islandData = null!;
    private IslandView? _island;
    private MapView? _mapView;
    private int _likeNum;
    /// <summary>
    /// _isOpenNextSucc holds the latest answer to the request for the next island. _isShareComplete
    /// is false only while Share waits, and either the share callback or the return of focus sets
    /// it again.
    /// </summary>
    private bool _isOpenNextSucc, _isShareComplete = true;

    protected override void OnAwake()
    {
        base.OnAwake();
        _likedIcon.SetActive(false);
        _welcomeText.Node.SetActive(false);
        _nextBtn.OnClick += OnNextClick;
        _likeBtn.OnClick += OnLikeClick;
        // Ticking the box changes nothing by itself: OpenNextIsland reads IsChecked when the
        // player moves on.
        _checkBtn.SetValueChangeCallback(static isSelected => Debug.Log("isSelected: " + isSelected));
        _particleTraceView.SetEndTraceCallback(() => StartRoutine(PlayMapArriveNewIsland()));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The manager reaches the open panel through this field; OnWinDisable takes it back.
        OpenNewIslandMgr.Instance.openNextIslandPanel = this;
        _islandData = Global.UserData.IslandData;
        int id = _islandData.IslandId;
        // A finished island without a config shows an empty name, while the next one, taken as id
        // + 1, falls back to "New Island".
        _islandNameText.Content = NameOf(id, "");
        _welcomeText.Content = StringUtils.FormatLanguage("OpenNextIsland.Welcome.Text", NameOf(id + 1, "New Island"));
        _starText.Content = Global.UserData.Star.ValueText;
        _rankText.Content = RankText(id, Global.UserData.MaxIsland);
        // Must be cleared before ShowFireworks sends the request, or a success from an earlier
        // opening would let OnOpenNextIsland skip its retry.
        _isOpenNextSucc = false;
        ShowLikes();
        ShowFireworks();
    }

    private static string NameOf(int id, string unknown) => IslandMgr.Instance.islandConfigDict.GetValueOrDefault(id)?.Name ?? unknown;

    /// <summary>
    /// Share of the islands reached, rounded down: island 3 of 8 is 37.5 and gives "&gt;37%". The
    /// cast to float prevents integer division, and a last island of 0 gives "&gt;0%" instead of
    /// dividing by zero.
    /// </summary>
    internal static string RankText(int island, int last) => $">{(int)MathF.Floor(last == 0 ? 0 : (float)island / last * 100)}%";

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        // Clears the field only while it still points here, so a panel that registered later is
        // not dropped.
        if (OpenNewIslandMgr.Instance is { } manager && manager.openNextIslandPanel == this)
            manager.openNextIslandPanel = null;
        _island?.Node.Destroy();
        _island = null;
    }

    private void ShowFireworks()
    {
        AudioPlayer.Play("Assets/Audio/NextIsland/OrbelleCompleteFirework");
        ShowStage(_fireworkView);
        CoroutineProxy.Start(IslandMgr.Instance.OrbelleCompleteBuildingAniamat());
        StartRoutine(PlayFirework());
        // Runs beside the fireworks, so the answer may already be there when the player presses
        // Next.
        StartRoutine(OpenNewIslandMgr.Instance.OpenNextIsland(isOpen => _isOpenNextSucc = isOpen));
    }

    private void ShowStage(Node stage)
    {
        _fireworkView.SetActive(stage == _fireworkView);
        _islandView.SetActive(stage == _islandView);
        _cloudView.SetActive(stage == _cloudView);
    }

    private void OnLikeClick()
    {
        // The new number is shown at once, without waiting for the manager, and the button is
        // locked so that a second click cannot count again.
        _likeNum++;
        _likeBtn.Interactable = false;
        OpenNewIslandMgr.Instance.AddOrbelleLike(_islandData.IslandId);
        _likeIcon.SetActive(false);
        _likedIcon.SetActive(true);
        ShowLikes();
    }

    private void ShowLikes() => _likeNumText.Content = LikeText(_likeNum);

    /// <summary>
    /// Below 1000 the number stands as it is; above that, thousands are rounded up, so 1500 likes
    /// read "2K". From 99999 on the text stays "99K+".
    /// </summary>
    internal static string LikeText(int likes) => likes switch
    {
        < 1000 => likes.ToString(),
        < 99999 => $"{(int)MathF.Ceiling(likes * .001f)}K",
        _ => "99K+",
    };

    private void OnNextClick()
    {
        // Locked while the routine runs, so a second click cannot start another. Each way out that
        // keeps the panel open unlocks it again.
        _nextBtn.Interactable = false;
        StartRoutine(OnOpenNextIsland());
    }

    public IEnumerator OnOpenNextIsland()
    {
        yield return IslandMgr.Instance.IslandAssetHelper?.LoadIslandPrefab(null);
        // A lost request must not keep the player here: the button asks again.
        if (!_isOpenNextSucc)
            yield return OpenNewIslandMgr.Instance.OpenNextIsland(isOpen => _isOpenNextSucc = isOpen);
        // The loading screen stays until sharing and the opening of the map are through.
        if (_isOpenNextSucc)
        {
            yield return GameStateUtils.ActiveLoadingUntil(OpenNextIsland(true));
            yield break;
        }
        _nextBtn.Interactable = true;
        // Reached only when the request has failed. A complete island keeps the panel open with a
        // network message, so Next can be pressed again; an incomplete one closes the panel and
        // the player stays where they are.
        if (Global.UserData.IslandData.IsComplete)
        {
            NetworkUtils.BadNetwork();
            yield break;
        }
        CloseWithoutParam();
        IslandMgr.Instance.StayOnIsland();
    }

    public IEnumerator OpenNextIsland(bool isOpenNextSucc)
    {
        // Sharing is waited for to its end before the map window opens, and it is skipped when the
        // box is clear or sharing is not possible.
        if (_checkBtn.IsChecked && Global.IsCanShare())
            yield return Share();
        yield return PreloadMapView();
        OnNextOrbelleRequestHandler(isOpenNextSucc);
    }

    private IEnumerator Share()
    {
        Debug.Log("[OpenNextIslandPanel] Share island");
        // Has to be false before Share is called: a callback that answers immediately would
        // otherwise be overwritten, and the wait below would not end.
        _isShareComplete = false;
        Stage.FocusChanged += OnFocus;
        // The finally block removes the focus handler even if sharing throws, so it does not pile
        // up on the static event.
        try
        {
            PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.FindIsland, ShareOpenType.Default, ShareWay.Either,
                _ => _isShareComplete = true, channelParamProcessor: AddIsland));
            yield return Wait.Until(() => _isShareComplete);
        }
        finally
        {
            Stage.FocusChanged -= OnFocus;
        }
    }

    /// <summary>The island in its frame.</summary>
    private static readonly Rect s_pictureView = new(-222, -62, 444, 305);

    /// <summary>The link tells its page which island it is, and the picture shows it.</summary>
    private void AddIsland(ShareParam param, PlatformSocialChannelParam channel)
    {
        // The parameters join an existing query with '&', or begin one with '?' when the link has
        // none yet.
        channel.linkUrl += (channel.linkUrl.Contains('?') ? '&' : '?') + StringUtils.Format("appCGI={0}&type=2&image={1}&scene={2}&cdnroot={3}&feedTag={4}",
            GameConfig.CgiBaseUrl, "", param.Type, GameConfig.CdnUrl, Global.UserData.FeedTag);
        channel.picPath = StringUtils.Format("{0}img/{1}newisland_{2}.jpg", GameConfig.CdnUrl, Global.UserData.FeedTag, _islandData.IslandId);
        ShareMoment.TakePicture(channel, s_pictureView);
        Debug.LogWarning($"[ShareToMessenger] picPath: {channel.picPath} {channel.linkUrl}");
    }

    /// <summary>Some ways of sharing never say how it went: coming back to the game ends the wait.</summary>
    private void OnFocus(bool isFocused)
    {
        // Losing focus is ignored. After the return the flag is set with a delay of 1, whether or
        // not the callback has spoken.
        if (isFocused)
            Utils.DelayCall(() => _isShareComplete = true, 1);
    }

    public IEnumerator PreloadMapView()
    {
        // The window must have finished opening before its instance is looked up; an instance of
        // another type would leave _mapView null.
        yield return UIManager.Instance.OpenWin(WinID.MapView, null, true);
        _mapView = UIManager.Instance.GetWinInstance(WinID.MapView) as MapView;
    }

    private void OnNextOrbelleRequestHandler(bool isOpenNextSucc)
    {
        // Unlocked on both outcomes, so after an error the player can press Next again.
        _nextBtn.Interactable = true;
        if (isOpenNextSucc)
            PlayOut();
        else
            TopTip.Show("open next orbelle error!", 2);
    }
}
