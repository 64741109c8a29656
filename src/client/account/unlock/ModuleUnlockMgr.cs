using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Knows which features are open, and leads the player to the next one as soon as the stars suffice.</summary>
public sealed class ModuleUnlockMgr : MonoSingleton<ModuleUnlockMgr>
{
    private const string UnlockSound = "Assets/Audio/FuncUnlock/FuncUnlock";
    private const float StarEventsDelay = 3;
    private const float PetEntranceDelay = 1;

    /// <summary>Whoever has got to know one feature plays a little before the next.</summary>
    private const int SpinsBetweenGuides = 3;

    private readonly Dictionary<string, bool> _unlockActDict = new()
    {
        [UnlockModuleName.Dungeon] = false,
        [UnlockModuleName.Family] = false,
        [UnlockModuleName.MagicTree] = false,
        [UnlockModuleName.Pet] = false,
        [UnlockModuleName.Pic] = false,
        [UnlockModuleName.Bet] = false,
        [UnlockModuleName.Miner] = false,
    };

    private int _spinsToNextGuide;

    /// <summary>The server is being asked for one that the player may open.</summary>
    public bool isUnlocking { get; private set; }

    private static int Stars => Global.UserData.Star.ValueInt;

    /// <summary>What the main screen offers to open; none when all is open.</summary>
    private static UnlockEntranceData? Offer => ActivityCenterMgr.Instance.GetActivityData(ActivityName.UnlockEntrance) as UnlockEntranceData;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
        [(EventNames.ModuleUnlockEvent, OnStarsOrOffer), (EventNames.OnWheelRotateFinish, OnSpun)];

    protected override void OnAwake()
    {
        base.OnAwake();
        // The login fills in the stars; those are not won just now.
        Utils.DelayCall(ListenToStars, StarEventsDelay);
    }

    private void ListenToStars()
    {
        if (!this.IsAlive())
            return;
        EventCenter.AddListener(EventNames.GotStar, OnStarsOrOffer);
        EventCenter.AddListener(EventNames.StarChanged, OnStarsOrOffer);
    }

    protected override void OnDestroy()
    {
        EventCenter.RemoveListener(EventNames.GotStar, OnStarsOrOffer);
        EventCenter.RemoveListener(EventNames.StarChanged, OnStarsOrOffer);
        base.OnDestroy();
    }

    private void OnStarsOrOffer(object? _) => CheckUnlockAction();
    private void OnSpun(object? _) => _spinsToNextGuide--;

    /// <summary>Only ever opens: what is missing or 0 stays as it is.</summary>
    public void ParseUnlockAct(JToken? json)
    {
        if (JsonUtils.GetJson(json, "funcActive") is JObject modules)
            foreach (var module in modules.Properties())
                if (JsonUtils.ToInt(module.Value) == 1)
                    SetUnlockedAct(module.Name, true);
    }

    public bool IsUnlocked(string actId) => _unlockActDict.GetValueOrDefault(actId);
    public void SetUnlockedAct(string actId, bool unlock) => _unlockActDict[actId] = unlock;
    public bool AllModuleUnlock() => _unlockActDict.Values.All(static isOpen => isOpen);

    public bool IsCanUnlock(UnlockEntranceData data) => Stars >= data.StarLimit;

    /// <summary>The guide to the next feature is about to come: other popups wait.</summary>
    public bool CheckIsUnlockGuide() => Offer is { } offer && IsCanUnlock(offer);

    public void CheckUnlockAction()
    {
        if (Offer is not { } offer)
            return;
        bool needsPet = IsUnlocked(UnlockModuleName.Pet) && !PetMgr.Instance.HasPet();
        if (!needsPet && !IsCanUnlock(offer))
            return;
        GameTask task = null!;
        task = new GameTask(() => RunGuide(task), -offer.StarLimit, CanGuide, offer.Mod);
        if (TaskManager.Instance.IsContainsTask(task))
            return;
        Debug.LogWarning("[ModuleUnlockMgr] add gameTaskName: " + task.taskName);
        task.Invoke();
    }

    private void RunGuide(GameTask task)
    {
        _spinsToNextGuide = SpinsBetweenGuides;
        GuideMgr.Instance.ActiveGuide(GuideID.FucUnlock);
        Debug.LogWarning("[ModuleUnlockMgr] complete gameTaskName: " + task.taskName);
        task.Complete();
    }

    /// <summary>The main screen stands still and has nothing else to show.</summary>
    private bool CanGuide() => _spinsToNextGuide <= 0
        && !GuideMgr.Instance.IsGuiding()
        && UIManager.Instance.GetTopWinID() != WinID.DailyPackagePopup
        && UIMainEntrance.Instance is not { isMoving: true }
        && GameStateMgr.Instance.UIMainEntranceVisible.Value
        && UIMainMenuPanel.Instance is not { IsMenuOpen: true }
        && !RewardMgr.Instance.IsDisplayingReward
        && GameStateMgr.Instance.WheelButonEnabled.Value
        && !IslandMgr.Instance.IsAcrossIsland
        && GameStateMgr.Instance.InputEnabled.Value
        && TaskPredicate.GameSceneAtPlay();

    /// <summary>
    /// The callback comes after success only. Asked until there is an answer: the guide leads on to the feature already, and the server's next
    /// offer does not name it.
    /// </summary>
    public void UnlockModule(string moduleName, Action? callback = null)
    {
        if (!isUnlocking)
            OwnQuestions.During(() => StartRoutine(RequestUnlock(moduleName, callback)));
    }

    private IEnumerator RequestUnlock(string moduleName, Action? callback)
    {
        isUnlocking = true;
        try
        {
            JToken? reply = null;
            yield return HTTP.Ask("action/funcActive", new WebForm { { "func", moduleName } }, answer => reply = answer, isTold: false);
            AudioPlayer.Play(UnlockSound);
            if (reply == null)
                yield break;
            SetUnlockedAct(moduleName, true);
            if (moduleName == UnlockModuleName.Bet)
                EventCenter.Invoke(EventNames.RefreshPlayButton);
            if (JsonUtils.GetJson(reply, "data") is JObject next)
                OfferNext(next);
            else
                EndOffer();
            yield return ActivityCenterMgr.Instance.RequestActivityCenterList(null);
            callback?.Invoke();
        }
        finally
        {
            isUnlocking = false;
        }
    }

    private static void OfferNext(JObject next)
    {
        next["id"] = ActivityName.UnlockEntrance;
        var offer = UnlockEntranceData.Create(next);
        EventCenter.Invoke(EventNames.UpdateUnlockData, offer);
        if (offer.Mod == UnlockModuleName.Pet)
            Utils.DelayCall(static () => EventCenter.Invoke(EventNames.PetRefreshPetEntrance), PetEntranceDelay);
    }

    private static void EndOffer()
    {
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.UnlockEntrance) is not { } offer)
            return;
        offer.SetDoneStatus(true);
        EventCenter.Invoke(EventNames.UpdateUnlockData, offer);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}
