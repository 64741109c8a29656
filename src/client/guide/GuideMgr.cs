using System.Collections;

namespace Snoutkin.Client;

/// <summary>Runs one guide at a time, remembers what guides wait for, and knows the controls that they point at.</summary>
public sealed partial class GuideMgr : Component
{
    private static GuideMgr? s_instance;

    /// <summary>Guides to be made on request. Those of single features run inside the unlock guide.</summary>
    private static readonly Dictionary<GuideID, Func<GuideBase>> s_guides = Features.All.Guides;

    private readonly List<GuideBase> _guideList = [];
    private readonly Dictionary<GuideEvent, bool> _guideEvents = [];
    private readonly Dictionary<GuideTargetID, GuideTarget> _targetList = [];
    private GuideBase? _curGuide;
    private Routine? _guideCoroutine;

    public static GuideMgr Instance
    {
        get
        {
            if (!s_instance.IsAlive())
                s_instance = new Node(nameof(GuideMgr), Stage.Root).Add<GuideMgr>();
            return s_instance;
        }
    }

    // Somebody can ask for the manager while a session is being torn down, so it must hear of the next logout all the same.
    protected override void Awake() => EventCenter.AddLastingListener(EventNames.Logout, OnLogout);
    protected override void OnDestroy() => EventCenter.RemoveListener(EventNames.Logout, OnLogout);

    protected override void Update() => _curGuide?.Update();
    protected override void LateUpdate() => Execute();

    /// <summary>Makes a guide and starts it as soon as no other one runs.</summary>
    public void ActiveGuide(GuideID guideId, params object[] args)
    {
        if (IsPending(guideId))
            return;
        if (guideId == GuideID.Novice)
        {
            NoviceGuideMgr.Instance.RestoreGuideProgress();
            if (!Global.IsNoviceGuide())
                return;
        }
        if (s_guides.TryGetValue(guideId, out var make))
            StartGuide(make());
        else
            Debug.LogError("No Match Guide Instance for type = " + guideId);
    }

    private bool IsPending(GuideID id) => _guideList.Exists(guide => guide.Type == id);

    public void StartGuide(GuideBase guide)
    {
        if (_curGuide == null && guide.ProType == GuidePropertyType.Optional)
        {
            Run(guide);
            return;
        }
        if (_curGuide?.Type == guide.Type || IsPending(guide.Type))
            return;
        if (_curGuide?.ProType == GuidePropertyType.Optional)
            _curGuide.Exit();
        _guideList.Add(guide);
        Execute();
    }

    /// <summary>Starts the guide that has waited longest, if none runs.</summary>
    public void Execute()
    {
        if (_curGuide != null || _guideList.Count == 0)
            return;
        var next = _guideList[0];
        _guideList.RemoveAt(0);
        RemoveAllEvent();
        Run(next);
    }

    private void Run(GuideBase guide)
    {
        _curGuide = guide;
        // A guide that ends in its very first step has stopped before there is anything to remember.
        var steps = StartRoutine(guide.StartGuide());
        _guideCoroutine = steps.IsDone ? null : steps;
    }

    public bool IsGuiding() => _curGuide != null;
    public bool IsGuideingById(GuideID guideId) => Runs(guideId, GuidePropertyType.Force);
    public bool IsOptionalGuideingById(GuideID guideId) => Runs(guideId, GuidePropertyType.Optional);

    private bool Runs(GuideID id, GuidePropertyType kind) =>
        _curGuide is { IsCompleted: false } guide && guide.Type == id && guide.ProType == kind;

    public void ExitCurrentGuide() => _curGuide?.Exit();
    public void SkipGuide() => _curGuide?.Exit();

    public void StopGuide(GuideID id)
    {
        if (_curGuide?.Type == id)
            _curGuide.Exit();
    }

    internal GuideBase? Current => _curGuide;

    /// <summary>The manager's half of every guide's end.</summary>
    /// <param name="guide">The one that ran when the end began. Guides can end twice, or inside another one; by then the next may run.</param>
    public IEnumerator ExitGuide(GuideBase? guide)
    {
        if (_curGuide != guide)
            yield break;
        StopSteps();
        yield return Yielders.EndOfFrame;
        if (_curGuide != guide)
            yield break;
        UIGuide.Instance?.Hide();
        _curGuide = null;
        Execute();
    }

    private void StopSteps()
    {
        var steps = _guideCoroutine;
        _guideCoroutine = null;
        steps?.Stop();
    }

    public void ResetData()
    {
        var guide = _curGuide;
        _curGuide = null;
        _guideList.Clear();
        RemoveAllEvent();
        StopSteps();
        guide?.Exit();
        UIGuide.Instance?.Hide();
    }

    private void OnLogout(object? _)
    {
        ResetData();
        Node.Destroy();
    }
}
