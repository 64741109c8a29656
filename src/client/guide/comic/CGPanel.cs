/*
 * Plays the opening comic page by page. Show creates the panel, Start brings in the first page,
 * and ShowPage animates a page, reports it and starts DoAction, which reveals the button and later
 * calls NextPage. A tap calls NextPage too, so both ways share one path: stop the timer, send the
 * old page off, then show the next or mark the comic complete and destroy the panel.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The comic that opens a new player's game. Each page goes by itself, or at a tap on the button that comes later.</summary>
public sealed class CGPanel : Component
{
    private const float ButtonDelay = 2.5f, PageRest = 3.5f, RestingAlpha = .2f, FirstWobble = .825f;
    private const int maxCount = 2;

    private static readonly (float X, float Y, float Seconds, Ease Ease)[] Wobble =
    [
        (.96f, 1.04f, .025f, Ease.OutQuad), (1.12f, .96f, .1f, Ease.OutBack), (.95f, 1.02f, .1f, Ease.OutBack), (1.08f, .98f, .1f, Ease.OutBack),
        (1, 1, .1f, Ease.OutBack), (1.04f, .99f, .1f, Ease.OutBack), (1, 1, .1f, Ease.OutBack), (1.02f, .99f, .1f, Ease.OutBack), (1, 1, .1f, Ease.OutBack),
    ];

    private static CGPanel? _instance;

    [Child("Pages")] private Node _pages = null!;
    [Child("Next")] private Button _nextBtn = null!;
    [Child("Next")] private Image _btnImg = null!;
    [Child("Skip")] private Button _skipBtn = null!;
    private List<CGPageView> _pageList = [];
    private int _curPageIdx;
    private Routine? actionCor;
    private Tween? _btnSeq;

    /// <summary>It stands, or nobody needs it: the loading window may go.</summary>
    public static bool IsInit() => !Global.IsNoviceGuide() || NoviceGuideMgr.Instance is { GuideStep: >= 2 } or { IsCGComplete: true } || IsShowing;

    public static bool IsShowing => _instance.IsAlive();

    public static void Show()
    {
        if (!IsShowing)
            _instance = Global.Assets.CGPanelPrefab?.Create<CGPanel>(Global.Canvas.Guide.Node);
        // With no panel the comic counts as seen; otherwise IsInit could keep the loading window
        // waiting.
        if (_instance == null)
            NoviceGuideMgr.Instance.IsCGComplete = true;
    }

    /// <summary>The player leaves before its end.</summary>
    public static void Close()
    {
        if (IsShowing)
            _instance!.Node.Destroy();
    }

    protected override void Awake()
    {
        _pageList = _pages.GetAllInChildren<CGPageView>();
        HideNextButton();
        _nextBtn.OnClick += NextPage;
        // Despite its name this opens no popup: it sends a skip report and quits the game.
        _skipBtn.OnClick += GuideMgr.Instance.ShowSkipPopup;
        _skipBtn.Node.SetActive(GameSettings.GameCgiType != CgiType.Release);
    }

    protected override void Start() => ShowPage(static page => page.PlayFirstPageAppearAnim());

    private void ShowPage(Action<CGPageView> appear)
    {
        appear(_pageList[_curPageIdx]);
        NoviceGuideMgr.ActionReport((_curPageIdx + 1).ToString());
        actionCor = StartRoutine(DoAction());
    }

    private IEnumerator DoAction()
    {
        yield return Yielders.GetWaitForSeconds(ButtonDelay);
        ShowNextButton();
        yield return Yielders.GetWaitForSeconds(PageRest);
        NextPage();
    }

    public void NextPage()
    {
        // After a tap the page's timer is still running; left alone, it would turn the next page
        // too early.
        actionCor?.Stop();
        HideNextButton();
        _pageList[_curPageIdx].PlayDisppearAnim();
        _curPageIdx++;
        // With three pages, index 2 is not below 2, so the comic ends after the second; with one
        // page it ends after the first.
        if (_curPageIdx < Math.Min(maxCount, _pageList.Count))
        {
            ShowPage(static page =>
            {
                AudioPlayer.Play(AudioNames.BetCardTurnOver);
                page.InitView();
                page.PlayAppearAnim();
            });
            return;
        }
        NoviceGuideMgr.Instance.IsCGComplete = true;
        Node.Destroy();
    }

    private void ShowNextButton()
    {
        _nextBtn.Node.SetActive(true);
        _btnImg.FadeTo(1, .5f);
        // The nine steps last .025 + 8 * .1 = .825 seconds, as long as the wait, so each round of
        // 1.65 seconds is half rest, half wobble.
        _btnSeq = Tween.Sequence([Tween.Wait(FirstWobble), .. Wobble.Select(step => _nextBtn.Node.ScaleTo((step.X, step.Y), step.Seconds, step.Ease))]).Loop();
    }

    private void HideNextButton()
    {
        _btnSeq?.Kill();
        _btnSeq = null;
        // A fade still running would overwrite the alpha set next.
        Tween.KillOf(_btnImg);
        _btnImg.Alpha = RestingAlpha;
        _nextBtn.Node.SetActive(false);
    }
}
