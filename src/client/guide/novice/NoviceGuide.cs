using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Leads a new player through the game, one step of a written list after the other.</summary>
public sealed partial class NoviceGuide : ForceGuideBase
{
    private readonly Dictionary<string, Func<JToken, IEnumerator>> _steps;
    private bool _isFree;

    public NoviceGuide() : base(GuideID.Novice) => _steps = new()
    {
        ["init"] = InitData,
        ["dialog"] = ShowDialogTips,
        ["showBuildButton"] = ShowBuildButton,
        ["build"] = BuildBuilding,
        ["underAttack"] = UnderAttack,
        ["spinWheel"] = SpinWheel,
        ["requestUrl"] = RequestUrl,
        ["repair"] = Repair,
        ["slide"] = Slide,
        ["finger"] = FingerButton,
        ["showWheel"] = ShowWheel,
        ["slideWithDialog"] = SlideWithDialog,
        ["fingerClickArea"] = FingerClickArea,
        ["waitForEvent"] = WaitForGuideEvent,
        ["delay"] = Delay,
    };

    private static NoviceGuideMgr Progress => NoviceGuideMgr.Instance;

    protected override IEnumerator MainGuide()
    {
        // The comic takes over from the loading window; all other steps begin when it has gone.
        if (Progress.GuideStep > 1)
            yield return Wait.Until(static () => !UIManager.Instance.GetWinInstance(WinID.UILoginLayer).IsAlive());
        while (true)
        {
            yield return OnNoviceGuide();
            SetBackAreaMaskVisible(true);
            _isFree = false;
            Progress.IsLockGesture = !Progress.GetStepGestureEnable();
            var step = Progress.GetCurrentStepData();
            string type = JsonUtils.GetString(step, "t");
            var parameters = NoviceGuideMgr.ParametersOf(step) ?? new JObject();
            Progress.isFreezeGuideStep = JsonUtils.GetBool(parameters, "isFreeze");
            if (JsonUtils.GetBool(parameters, "isHideButton"))
                HideWheel();
            Debug.Log($"[NoviceGuide] step {Progress.GuideStep}: {type}");
            if (!_steps.TryGetValue(type, out var run))
            {
                if (type != "complete")
                    Debug.LogWarning("exit noviceguide");
                yield return GuideComplete();
                yield break;
            }
            yield return JsonUtils.GetBool(parameters, "inSpin") ? UntilSpinEnds(run(parameters)) : run(parameters);
            if (type != "requestUrl")
                Progress.GuideStep++;
        }
    }

    /// <summary>A battle that is over early, or never came, has nothing left to explain.</summary>
    private static IEnumerator UntilSpinEnds(IEnumerator step)
    {
        var running = GuideMgr.Instance.StartRoutine(step);
        try
        {
            yield return Wait.Until(() => running.IsDone || !WheelMgr.Instance.IsInSpin);
        }
        finally
        {
            if (!running.IsDone)
            {
                running.Stop();
                HideFinger();
                HideMask();
            }
        }
    }

    public override void Update()
    {
        if (_isFree && !IsCompleted)
            KeepFreePlay();
        base.Update();
    }

    protected override bool CanPlayerAct() => UIGuide.Instance is { IsAsking: true } || CGPanel.IsShowing || _isFree && CanGoOn();

    /// <summary>The game is open from here, with all that the player has.</summary>
    protected internal override void GiveUp()
    {
        Debug.LogWarning($"[NoviceGuide] step {Progress.GuideStep} does not go on");
        OpenGame();
        Progress.HandOver();
        base.GiveUp();
    }

    private IEnumerator GuideComplete()
    {
        OpenGame();
        var telling = Progress.HandOver();
        double start = GameTime.Now;
        // The first spin on the server should find what has been won; without a network the player does not wait for that.
        yield return GameStateUtils.DisableInputUntil(() => telling.IsDone || GameTime.Now - start > 3);
        OfferAccount();
        yield return null;
    }

    private static void OfferAccount()
    {
        if (!Global.IsGuest)
        {
            GameGeneralMiniLogicMgr.Instance.OnBindingHandler();
            return;
        }
        AccountOfferMgr.Instance.Offer("10");
    }

    protected override void OnGuideExit()
    {
        base.OnGuideExit();
        CGPanel.Close();
        Progress.IsLockGesture = false;
    }
}
