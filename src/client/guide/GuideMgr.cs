namespace Snoutkin.Client;

/// <summary>Runs the guides that explain a feature when it is met for the first time.</summary>
public sealed class GuideMgr : Component
{
    private static GuideMgr? s_instance;

    private readonly Dictionary<GuideEvent, bool> _guideEvents = [];
    private readonly Dictionary<GuideTargetID, Node> _targetList = [];

    public static GuideMgr Instance
    {
        get
        {
            if (!s_instance.IsAlive())
                s_instance = new Node(nameof(GuideMgr), Stage.Root).Add<GuideMgr>();
            return s_instance;
        }
    }

    public bool IsGuiding() => false;
    public bool IsGuideingById(GuideID guideId) => false;

    /// <summary>As long as there is no novice guide, a new player counts as guided: everything can be used at once.</summary>
    public void ActiveGuide(GuideID guideId, params object[] args)
    {
        if (guideId == GuideID.Novice)
            Global.UserData.Guide = 1;
    }

    /// <summary>Something that a guide may wait for has happened.</summary>
    public void InvokeEvent(GuideEvent type, params object[] args) => _guideEvents[type] = args is not [bool value, ..] || value;

    public bool GetEventValue(GuideEvent type) => _guideEvents.GetValueOrDefault(type);

    /// <summary>Makes a control known, so that guides can point at it.</summary>
    public void SetTarget(GuideTargetID id, Node transform, GuideTargetType targetType) => _targetList[id] = transform;

    public bool IsContainTargetKey(GuideTargetID id) => _targetList.ContainsKey(id);
}
