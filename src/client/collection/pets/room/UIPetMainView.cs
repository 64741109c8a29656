/*
 * Runs the pets' room from opening to closing. OnOpen marks the room as entered and either fills
 * it at once or shows a loading screen until a pet is selected; OnRefreshData then fills or
 * refills it whenever PetRefreshData is heard. An active _contentNode is the sign that the room
 * has been filled, and a failed refresh is handled differently before and after that. Every way
 * out ends in Leave, but the player's own exits pass through Exit, which a running guide blocks.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The pets' room: one of them in person, all of them in a row, and what can be done for them.</summary>
public sealed partial class UIPetMainView : UIWin
{
    /// <summary>
    /// Counts failures within one opening of a guided room: the first and second ask again, the
    /// third ends the guide.
    /// </summary>
    private const int MostFailures = 3;

    [Child("Content")] private Node _contentNode = null!;
    [Child("Content/Back")] private Button _backBtn = null!;
    [Child("Content/Messages")] private Button _msgBtn = null!;
    [Child("Content/Help")] private Button _helpBtn = null!;
    private Routine? _tick;
    private bool isOpenFlag, _needShowPetBearAutoSkill;
    private int _failures;

    private static PetRuntimeData Data => PetMgr.Instance.Data;
    private static PetCommonAssets? Assets => Global.Assets.PetCommonRes;

    /// <summary>The guide to a newly opened feature leads through this room and out of it again.</summary>
    private static bool IsGuided => GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock);

    protected override void OnAwake()
    {
        base.OnAwake();
        _backBtn.OnClick += Exit;
        _msgBtn.OnClick += static () => UIManager.Open(WinID.UIPetFriendMsgView);
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("Pet.Help.Content")));
        BindButtons();
        BindCare();
        _petTouchedHandle.PointerEventCallback = OnPetTouched;
        // Both skill buttons share one handler; isAuto and the icon's node tell it which was
        // pressed.
        _skillInfoBtn1.PointerEventCallback = pointer => OnSkillPressed(pointer, _skillIcon1.Node, isAuto: false);
        _skillInfoBtn2.PointerEventCallback = pointer => OnSkillPressed(pointer, _skillIcon2.Node, isAuto: true);
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.PetRefreshData, OnRefreshData),
        (EventNames.PetFeedExpChanged, OnStockChanged),
        (EventNames.PetFeedEnergyChanged, OnStockChanged),
        (EventNames.PetToyUpdated, OnToyUpdated),
        (EventNames.PetShowBubbleEvent, OnShowBubble),
    ];

    protected override void OnWinEnable() => _tick = StartRoutine(Tick());

    /// <summary>
    /// Hiding the content also resets the sign that a pet is shown, so the next refresh counts as a
    /// first one.
    /// </summary>
    protected override void OnWinDisable()
    {
        _tick?.Stop();
        _contentNode.SetActive(false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // A second OnOpen before OnClose must not reset the failure count or load again, so it
        // stops here.
        if (isOpenFlag)
            return;
        isOpenFlag = PetMgr.Instance.IsEnterPetView = true;
        _failures = 0;
        if (openParams is true)
            UILoading.ShowLoading(this, () => _curSelPetData != null);
        else
            OnRefreshData(null);
    }

    protected internal override void OnRenew() => PetMgr.Instance.StartRoutine(PetMgr.Instance.GetInfo());

    private void OnRefreshData(object? failure)
    {
        // Asked for again while the player is here, for example when friends have helped: he stays with the pet that he looks at.
        int? shown = _contentNode.ActiveSelf ? _curSelPetData?.Id : null;
        // A non-null argument means that the request failed. With a pet already on show the old
        // content stays; only an empty room has to react.
        if (failure != null)
        {
            if (shown == null)
                OnDataMissing();
            return;
        }
        _contentNode.SetActive(true);
        InitView(shown);
        // Decided only at the first filling, so that later refreshes do not overwrite what was
        // true on arrival. OnClose compares it with the pet that follows then, and the bear's
        // skill is shown only if the bear became the follower during the visit.
        if (shown == null)
            _needShowPetBearAutoSkill = Data.FollowPetID != PetIds.Bear;
        Utils.DelayCall(static () => GuideMgr.Instance?.InvokeEvent(GuideEvent.EnterPetView), 1);
        RegisterGuideTargets();
    }

    /// <summary>A guided player cannot leave an empty room, so it is asked for again, and in the end the guide gives up.</summary>
    private void OnDataMissing()
    {
        // The count rises only for a guided player, because && skips the increment otherwise;
        // anyone else leaves at the first failure.
        if (IsGuided && ++_failures < MostFailures)
        {
            UILoading.ShowLoading(this, PetMgr.Instance.GetInfo());
            return;
        }
        // The guide is stopped before leaving. Leave is called directly because Exit does nothing
        // while the guide runs.
        if (IsGuided)
            GuideMgr.Instance.StopGuide(GuideID.FucUnlock);
        Leave();
    }

    /// <summary>
    /// Runs after each successful refresh, once the content is active and InitView has run.
    /// </summary>
    private void RegisterGuideTargets()
    {
        foreach (var (id, node) in ((GuideTargetID, Node)[])
        [
            (GuideTargetID.PetExpBtn, _feedExpBtn.Node), (GuideTargetID.PetEnergyBtn, _feedEnergyBtn.Node),
            (GuideTargetID.PetPlayToyBtn, _playToyBtn.Node), (GuideTargetID.PetBuyToyBtn, _buyToyBtn.Node),
            (GuideTargetID.PetHelpBtn, _helpBtn.Node), (GuideTargetID.PetExpBar, _petInfoNode.Find("ExpBarBG")!),
            (GuideTargetID.PetEnergyBar, _petInfoNode.Find("EnergyBarBG")!), (GuideTargetID.PetBubbleBtn, _bubbleCloud),
        ])
            GuideMgr.Instance.SetTarget(id, node, GuideTargetType.UI);
    }

    /// <summary>
    /// Endless by design: it refreshes both times once a second until OnWinDisable stops it through
    /// _tick.
    /// </summary>
    private IEnumerator Tick()
    {
        while (true)
        {
            RefreshFreePetTime();
            RefreshToyTime();
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    public override void HandlerForBackButton() => Exit();

    private void Exit()
    {
        if (!IsGuided)
            Leave();
    }

    private void Leave()
    {
        CloseWithoutParam();
        EventCenter.Invoke(EventNames.ExitPetMainView);
    }

    /// <summary>
    /// The flag for the bear is read before it is cleared, and isOpenFlag falls last, which lets
    /// the next OnOpen do its full work.
    /// </summary>
    protected override void OnClose()
    {
        base.OnClose();
        if (_needShowPetBearAutoSkill && Data.FollowPetID == PetIds.Bear)
            ShowBearAutoSkill();
        _needShowPetBearAutoSkill = false;
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
        isOpenFlag = false;
    }
}
