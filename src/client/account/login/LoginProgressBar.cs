/*
 * Draws the login's progress as a fill, a percentage and a rider that moves along the bar.
 * SetProgress either starts a tween or jumps; both go through Advance, which stores the value and
 * has Show draw it. Show also notes the time, and Update compares against it to replace the tips
 * with a late notice when nothing has moved for long. While the bar is enabled, a routine changes
 * the tip at a fixed interval.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows how far the login is, with a rider on the bar and a new tip every few seconds.</summary>
public sealed class LoginProgressBar : Component
{
    private const float HalfWay = 200, RiderHeight = 36, SecondsPerTip = 5, LongestStand = 10;

    [Child("Bar/Fill")] private Image _bar = null!;
    [Child("Percent")] private Text _progress = null!;
    [Child("Tips")] private Text _tips = null!;
    [Child("Late")] private Node _late = null!;
    [Child("Bar/Rider")] private Node _loadingTrans = null!;
    private float _curProgress;
    private double _movedAt;
    private string[] _tipStrArr = [];
    private Tween? proTween;

    public float CurProgress => _curProgress;

    public bool IsMoving => proTween is { IsPlaying: true };

    protected override void Awake()
    {
        _bar.FillAmount = 0;
        (_progress.Content, _tips.Content) = ("", "");
        InitializeLoading();
    }

    private void InitializeLoading()
    {
        if (Global.Assets.LoadingPrefab?.Create(_loadingTrans) is { } rider)
            rider.AnchoredPosition = (0, 26);
    }

    protected override void OnEnable()
    {
        ResetProgress();
        StartRoutine(ChangeTips());
    }

    protected override void OnDisable() => proTween?.Kill();

    /// <summary>A silent server is tried for minutes.</summary>
    protected override void Update()
    {
        // Time in which the player is being asked something does not count as standing still.
        if (LoginMgr.Instance is { IsPlayerAsked: true })
            _movedAt = GameTime.Now;
        // The notice comes after more than 10 seconds without a drawn step, and the next step
        // hides it again.
        bool isLate = GameTime.Now - _movedAt > LongestStand;
        _late.SetActive(isLate);
        _tips.Node.SetActive(!isLate);
    }

    public void ResetProgress() => Show(0);

    private void Show(float progress)
    {
        _movedAt = GameTime.Now;
        _bar.FillAmount = progress;
        // The cast cuts off the fraction: 0.999 shows as 99%, so 100% appears only when progress
        // reaches 1.
        _progress.Content = $"{Language.GetText("Login.LoadingRemark")} {(int)(progress * 100)}%";
        // Maps 0 to 1 onto -200 to 200: a progress of 0.25 puts the rider at -200 + 400 * 0.25 =
        // -100.
        _loadingTrans.AnchoredPosition = (-HalfWay + 2 * HalfWay * progress, RiderHeight);
    }

    /// <summary>Forwards it takes its time; back it jumps.</summary>
    public void SetProgress(float progress)
    {
        // The earlier tween has to stop first, or two of them would write to the bar by turns.
        proTween?.Kill();
        // The distance is also the duration: from 0.25 to 0.75 takes half a second. A step back
        // gives 0 and so jumps, as does any change while the bar is hidden.
        float seconds = Math.Max(0, progress - _curProgress);
        if (seconds == 0 || !IsActiveAndEnabled)
        {
            Advance(progress);
            return;
        }
        proTween = Tween.Value(_curProgress, progress, seconds, Advance, target: this);
    }

    private void Advance(float progress)
    {
        _curProgress = progress;
        Show(progress);
    }

    private IEnumerator ChangeTips()
    {
        while (true)
        {
            SetTips();
            yield return Yielders.GetWaitForSeconds(SecondsPerTip);
        }
    }

    private void SetTips()
    {
        // Until the texts are ready the old tip stays, and the next round tries again.
        if (!I18NManager.Instance.IsInitedSuccess)
            return;
        // Read anew each round, so an array given through SetTipArray lasts only until the next
        // successful read.
        SetTipArray(Language.GetArray("Login.LoginTip"));
        // An empty array has no element 0 to pick, so the tip on show is kept.
        if (_tipStrArr.Length > 0)
            _tips.Content = _tipStrArr[Random.Shared.Next(_tipStrArr.Length)];
    }

    public void SetTipArray(string[] arr) => _tipStrArr = arr;
}
