/*
 * Runs the cave window from the sleeping boss through the summoning to the fight and back.
 * InitData draws the cave from DungeonMgr's data, on opening and again at the DungeonEntry event.
 * Taps send their requests through Ask, and the outcome comes back as events: DungeonCreate leads
 * to the boss's entrance, DungeonJoin to the fight panel, which is loaded once and then kept. The
 * change between cave and fight happens behind clouds. _isAsking and _isMoving keep requests and
 * changes from overlapping.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The cave: the sleeping or summoned boss, and the ways to prizes and to others' bosses. The fight itself is a view of its own inside.</summary>
public sealed class DungeonScene : UIWin
{
    private const string FirePanelPath = "Assets/Dungeon/DungeonFirePanel", BossCreatePath = "Assets/Dungeon/DungeonBossCreateAnim";
    private const float Asleep = .78f, FloatHeight = 9;
    private const int Floating = 6, TurnsLeft = 1, TurnsRight = 4;

    [Child("Home")] private Node m_scenePanel = null!;
    [Child("Home/Floating")] private Node m_piaofuNode = null!;
    [Child("Home/Mirror")] private Node m_Mirror = null!;
    [Child("Home/Boss")] private ClipPlayer m_bossNode = null!;
    [Child("Home/Timer")] private Node m_timerGround = null!;
    [Child("Home/Timer/Text")] private Text m_timer = null!;
    [Child("Home/Summon")] private Node m_xiaohaoNode = null!;
    [Child("Home/Summon/Stones")] private Node m_zhaohuanshiNode = null!;
    [Child("Home/Summon/Stones/Text")] private Text m_xiaohao = null!;
    [Child("Home/Summon/Free")] private Text m_mianfei_text = null!;
    [Child("Home/Main")] private Button _mainButton = null!;
    [Child("Home/Main/Text")] private Text m_zhaohuanbutton_text = null!;
    [Child("Home/Shells")] private Button _shells = null!;
    [Child("Home/Shells/Count/Text")] private Text m_boom_text = null!;
    [Child("Home/Rewards")] private Button _rewards = null!;
    [Child("Home/Rewards/RedMark")] private Node m_jianglihongdian = null!;
    [Child("Home/Assists")] private Button _assists = null!;
    [Child("Home/Assists/RedMark")] private Node m_xiezhuhongdian = null!;
    [Child("Home/Help")] private Button _help = null!;

    private DungeonFirePanel? m_firePanel;
    private DungeonHelpExtra? wherefrom;
    private Routine? _countDown;
    private bool _isMoving, _isAsking;

    private static DungeonMgr Manager => DungeonMgr.Instance;
    private static DungeonData Data => Manager.dungeonData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _mainButton.OnClick += ZhaohuanClick;
        _rewards.OnClick += JiangliClick;
        _assists.OnClick += XiezhuClick;
        _help.OnClick += static () => Open(WinID.DungeonHelpPopup);
        _shells.OnClick += BuyShells;
        PiaofuNodeAnim();
    }

    private static void Open(WinID id, Action<object?>? onClose = null) => UIManager.Open(id, onClose: onClose);

    internal static void BuyShells() => QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.DungeonGun, 1, DungeonMgr.ReportPlace);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Must be set before InitData, which uses it up. With other parameters the cast gives
        // null, and no call is joined.
        wherefrom = openParams as DungeonHelpExtra;
        AudioPlayer.Play(AudioNames.Dungeon_ENTER_SCENE);
        InitData();
        if (ClanMgr.Instance.SelfClanData == null && Global.UserData.FamilyId > 0)
            ClanMgr.Instance.GetClanInfo(Global.UserData.FamilyId, null);
    }

    protected override void OnBind()
    {
        base.OnBind();
        AddListener(EventNames.DungeonEntry, _ => InitData());
        AddListener(EventNames.DungeonCreate, OnCreateDungeon);
        AddListener(EventNames.DungeonJoin, OnEnterFire);
        AddListener(EventNames.DungeonHongDian, _ => OnFreshHongDian());
        AddListener(EventNames.DungeonGunChanged, _ => OnShellsChanged());
        AddListener(EventNames.SummonChanged, _ => OnSummonsChanged());
    }

    protected override void OnClose()
    {
        base.OnClose();
        AudioPlayer.Instance.PlayMusic(AudioNames.GameBackground);
        GuideMgr.Instance.RemoveTarget(GuideTargetID.DungeonFire);
    }

    private bool IsInFight => m_firePanel is { Node.IsActive: true };

    protected internal override bool IsBusy => _isMoving || IsInFight;

    public override void HandlerForBackButton()
    {
        // In a fight, back presses the panel's own exit, so the player returns to the cave and the
        // window stays open.
        if (IsInFight)
            m_firePanel!.ExitBtn_OnClick();
        else
            base.HandlerForBackButton();
    }

    private void InitData()
    {
        // The DungeonEntry event can also arrive during a fight, whose music must not give way to
        // the cave's.
        if (!IsInFight)
            AudioPlayer.Instance.PlayMusic(AudioNames.Dungeon_HOME_BGM);
        bool isRunning = Data.LeftSeconds > 0;
        m_timerGround.SetActive(isRunning);
        m_xiaohaoNode.SetActive(!isRunning);
        if (isRunning)
            BossBorn();
        else
            ShowAsleep();
        ShowSummonCost();
        UpdateBoom();
        OnFreshHongDian();
        if (wherefrom is not { } call)
            return;
        // Cleared before joining, so that the next InitData does not answer the same call again.
        wherefrom = null;
        Join(call.FriendId, call.DungeonId, Pb.DungeonShotScene.DungeonShotSceneFamily);
    }

    private void ShowAsleep()
    {
        // A timer left from the last boss would go on writing its text and could still report a
        // boss that ran away.
        _countDown?.Stop();
        m_Mirror.SetActive(true);
        m_bossNode.Node.Scale = Asleep;
        m_bossNode.Play("sleep", loop: true);
        m_zhaohuanbutton_text.Content = Language.GetText("DUNGEON.OPERATE.BUTTON.TEXT1");
    }

    private void ShowSummonCost()
    {
        // With 2 free calls of 3 a day the hint gets "2/3" and the stones are hidden. With none
        // left the stones show, for example "4/5" for 4 owned and 5 needed. Without a
        // configuration nothing follows the slash.
        bool isFree = Data.freeCallTimes >= 1;
        m_mianfei_text.Node.SetActive(isFree);
        m_zhaohuanshiNode.SetActive(!isFree);
        m_mianfei_text.Content = StringUtils.FormatLanguage("DUNGEON.FREE.SUMMON.HINT", $"{Data.freeCallTimes}/{Manager.dungeonCfg?.dailyCall}");
        m_xiaohao.Content = $"{Data.summon}/{Manager.dungeonCfg?.summonConsume}";
    }

    /// <summary>One request at a time: a second tap would call or enter twice.</summary>
    private void Ask(IEnumerator request)
    {
        // A tap during a request or a cloud change is dropped, not queued.
        if (_isAsking || _isMoving)
            return;
        // Set before the routine starts, so that a second tap finds it set even before the request
        // has gone out.
        _isAsking = true;
        Manager.StartRoutine(Run());

        IEnumerator Run()
        {
            try
            {
                yield return GameStateUtils.ActiveLoadingUntil(request);
            }
            finally
            {
                // Left set, the flag would block later taps here and the request in OnRenew.
                _isAsking = false;
            }
        }
    }

    private void Join(long uid, string key, Pb.DungeonShotScene scene) => Ask(Manager.DungeonJoin(uid, key, scene));

    private void ZhaohuanClick()
    {
        // The order decides what is spent: a running boss is entered at no cost, a free call goes
        // before stones, and stones are used only if they cover the price. With no free call, 3
        // stones and a price of 5, the store opens instead. A missing configuration counts as a
        // price of 1.
        if (Data.LeftSeconds > 0)
            Join(Global.UserData.Uid, Data.dungeonKey ?? "", Pb.DungeonShotScene.DungeonShotSceneSelf);
        else if (Data.freeCallTimes >= 1)
            Ask(Manager.DungeonCreate(Pb.DungeonCallType.DungeonCallTypeFree));
        else if (Data.summon >= (Manager.dungeonCfg?.summonConsume ?? 1))
            Ask(Manager.DungeonCreate(Pb.DungeonCallType.DungeonCallTypePay));
        else
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Summon, 1, DungeonMgr.ReportPlace);
    }

    private void OnCreateDungeon(object? result)
    {
        // Only 1 means that a boss was created; with another result the cave stays as it is.
        if (result is not 1)
            return;
        // The price goes at once, since the boss itself comes out only after the asset has loaded
        // and the animation has reached its "out" event.
        m_xiaohaoNode.SetActive(false);
        StartRoutine(PlayBossCreated());
    }

    private IEnumerator PlayBossCreated()
    {
        Template? show = null;
        yield return GlobalAssets.LoadAsset<Template>(BossCreatePath, loaded => show = loaded);
        // The animation is only decoration: if its asset or component is missing, the boss comes
        // out without it.
        if (show?.Create<DungeonBossCreateAnim>(m_Mirror.Parent!) is { } anim)
            anim.Play(BossBorn);
        else
            BossBorn();
    }

    private void BossBorn()
    {
        // InitData calls this for a boss that may already be flying. The entrance and its sound
        // play only while the mirror still stands or the boss is not in its flying loop; the text
        // and the timer below are renewed in either case.
        if (m_Mirror.ActiveSelf || m_bossNode.State != "fly_loop")
        {
            m_Mirror.SetActive(false);
            m_bossNode.Node.Scale = 1;
            m_bossNode.Play("out");
            m_bossNode.Queue("fly_loop", loop: true);
            AudioPlayer.Play(AudioNames.Dungeon_BOSS_1_APPEAR);
        }
        m_zhaohuanbutton_text.Content = Language.GetText("DUNGEON.ENTER.DUNGEON");
        m_timerGround.SetActive(true);
        // The old timer must stop first, or two of them would run and each would open the run-away
        // dialog.
        _countDown?.Stop();
        _countDown = this.CountDown(m_timer, static () => Data.LeftSeconds, OnRanAway, key: "", write: StringUtils.SecondToHMS);
    }

    private void OnRanAway()
    {
        AudioPlayer.Play(AudioNames.Dungeon_BOOS_RUNAWAY);
        Open(WinID.DungeonRunAwayDialog, _ =>
        {
            // The dialog may be closed after the cave, so the cave is redrawn only while it is
            // still open.
            if (IsOpened)
                InitData();
        });
    }

    private void OnEnterFire(object? result)
    {
        // The join may have been asked for from the list of assists, which must not stay open over
        // the fight or the message.
        UIManager.Instance.CloseWin(WinID.DungeonXieZhuPopup);
        if (result is 1)
            MoveBehindClouds(ShowFire);
        else
            TopTip.Show(Language.GetText("DUNGEON.KILLED.BOSS"));
    }

    /// <summary>The clouds part however it ends, also when the window is closed under them.</summary>
    private void MoveBehindClouds(Func<IEnumerator> change)
    {
        if (_isMoving)
            return;
        // Set before the clouds start to close, so that IsBusy is true and a second change is
        // refused from the first moment.
        _isMoving = true;
        CoroutineProxy.Start(Move());

        IEnumerator Move()
        {
            try
            {
                yield return ScreenTransitionCloud.CloudShow();
                // The window can close while the clouds gather. The change is then skipped, but
                // the finally block still parts the clouds.
                if (this.IsAlive() && IsOpened)
                    yield return change();
            }
            finally
            {
                _isMoving = false;
                ScreenTransitionCloud.HideCloud();
            }
        }
    }

    private IEnumerator ShowFire()
    {
        // The panel is created at the first fight and afterwards only hidden, so later fights need
        // no loading.
        if (m_firePanel == null)
        {
            Template? template = null;
            yield return GlobalAssets.LoadAsset<Template>(FirePanelPath, loaded => template = loaded);
            // Loading takes time, and a panel must not be created in a window that has closed
            // meanwhile.
            if (!this.IsAlive() || !IsOpened)
                yield break;
            m_firePanel = template?.Create<DungeonFirePanel>(Node);
        }
        // Without a panel the cave has not been hidden yet, so the clouds part over it unchanged.
        if (m_firePanel == null)
            yield break;
        // The cave's timer would otherwise end during the fight and open the run-away dialog over
        // it.
        _countDown?.Stop();
        m_scenePanel.SetActive(false);
        m_firePanel.Node.SetActive(true);
        m_firePanel.Init(this);
    }

    /// <summary>Back from the fight. Without an answer the cave knows nothing of the boss, and closes.</summary>
    public void EnterMain() => MoveBehindClouds(() =>
    {
        m_firePanel?.Node.SetActive(false);
        // MoveBehindClouds waits for this request too, so the clouds part only once it has ended.
        return AskForBoss();
    });

    /// <summary>
    /// The condition goes along with the request: entrance data is not wanted while another request
    /// runs, during a cloud change or in a fight.
    /// </summary>
    protected internal override void OnRenew() => Manager.StartRoutine(AskForBoss(() => !_isAsking && !IsBusy));

    private IEnumerator AskForBoss(Func<bool>? isWanted = null) => Manager.RequestDungeonEntrance(result =>
    {
        // The reply may come after the window was closed, when there is nothing left to show or
        // close.
        if (!this.IsAlive() || !IsOpened)
            return;
        if (result == 1)
            m_scenePanel.SetActive(true);
        else
            CloseWithoutParam();
    }, isWanted);

    private void JiangliClick()
    {
        Open(WinID.DungeonRewardPopup);
        // The mark goes out on the tap, without waiting for an answer, and stays out until the
        // data sets it again.
        Data.rewardRedDot = false;
        OnFreshHongDian();
    }

    private void XiezhuClick()
    {
        Open(WinID.DungeonXieZhuPopup);
        Data.assistRedDot = false;
        OnFreshHongDian();
    }

    private void OnFreshHongDian()
    {
        m_jianglihongdian.SetActive(Data.rewardRedDot);
        m_xiezhuhongdian.SetActive(Data.assistRedDot);
    }

    private void OnShellsChanged()
    {
        // The cave and the fight panel show the count from the dungeon's data, so the player's new
        // balance is copied there before both texts are drawn.
        Data.gun = Global.UserData.Shell.Value;
        UpdateBoom();
    }

    private void UpdateBoom()
    {
        m_boom_text.Content = Data.gun.ToString(CultureInfo.InvariantCulture);
        m_firePanel?.UpdateBoomText();
    }

    private void OnSummonsChanged()
    {
        Data.summon = Global.UserData.Summon.Value;
        ShowSummonCost();
    }

    private void PiaofuNodeAnim()
    {
        // At most six pieces float, fewer if the node has fewer children. The first takes 1.7 for
        // one way and the sixth 2.2, so they drift out of step.
        for (int i = 0; i < Math.Min(Floating, m_piaofuNode.Children.Count); i++)
        {
            var piece = m_piaofuNode.Children[i];
            piece.MoveBy((0, FloatHeight), 1.7f + i / 10f, Ease.InSine).Loop(backAndForth: true);
            // Pieces 1 and 4 also turn without end, in opposite directions; the others only rise
            // and sink.
            if (i is TurnsLeft or TurnsRight)
                piece.RotateBy(i == TurnsLeft ? -360 : 360, 30, Ease.Linear).Loop();
        }
    }
}

/// <summary>Light breaks out of the mirror, and the boss with it.</summary>
public sealed class DungeonBossCreateAnim : Component
{
    [Child("Light")] private ClipPlayer _light = null!;
    [Child("Burst")] private ClipPlayer _burst = null!;

    public void Play(Action onBossOut)
    {
        AudioPlayer.Play(AudioNames.Dungeon_SUMMON_BOSS);
        _burst.Node.SetActive(false);
        // The handlers are set before the light starts, as it drives the rest: its "guang" event
        // starts the burst, and the burst's "out" event releases the boss. These event names in
        // the clips must match the ones here, or the chain stops.
        _light.OnEvent = (name, _) =>
        {
            if (name != "guang")
                return;
            _burst.Node.SetActive(true);
            _burst.Play("animation");
        };
        // Only the light is hidden here. The whole node must live on for the burst, which destroys
        // it on completion.
        _light.OnComplete = _ => _light.Node.SetActive(false);
        _burst.OnEvent = (name, _) =>
        {
            if (name == "out")
                onBossOut();
        };
        _burst.OnComplete = _ => Node.Destroy();
        _light.Play("animation");
    }
}
