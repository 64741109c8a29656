/*
 * Runs one dungeon fight on the screen: the boss's health and moods, the clock, the ranking and
 * the way out. Init starts each fight from DungeonMgr's data and rules. After that the cannon
 * reports landed shells to BossAttacked, and answers to own shots arrive through the DungeonAttack
 * event; both work on the same shared DungeonData. When the health is gone, Die plays a clip whose
 * end leads to EndFight, which waits for outstanding answers and then either revives the boss or
 * shows the result. Closing the result leads back to the main view through the scene.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The fight: the boss, who has hit it how hard, and the cannon.</summary>
public sealed class DungeonFirePanel : Component
{
    private const float maxBloodWidth = 160, minBloodWidth = 10;
    private const string AdScene = SceneSubsidyNames.Dungeon;
    private const string ShownByItself = "19";
    private const float TalkSeconds = 3;

    [Child("Clouds")] private Node _clouds = null!;
    [Child("Bats")] private Node _bats = null!;
    [Child("Boss")] private ClipPlayer m_BossSpine = null!;
    [Child("Stars")] private ClipPlayer m_xuanyun = null!;
    [Child("Words")] private MsgBubble m_bosswords = null!;
    [Child("Hp/Bar/Fill")] private Image m_bar = null!;
    [Child("Hp/Text")] private Text m_bloodText = null!;
    [Child("Time/Text")] private Text m_TimeNode = null!;
    [Child("Ranking")] private Node _ranking = null!;
    [Child("Ranking/List")] private VirtualList m_rankVList = null!;
    [Child("AskHelp")] private Button m_yaoqinButton = null!;
    [Child("Shells")] private Button _shells = null!;
    [Child("Shells/Count/Text")] private Text m_bulletnum = null!;
    [Child("Film")] private Button _adButton = null!;
    [Child("Exit")] private Button _exit = null!;
    [Child("Cannon")] private DungeonCannon _cannon = null!;

    private DungeonScene _scene = null!;
    private Rules _rules;
    private Routine? _weakness, _countDown, _talk;
    private Tween? _barTween;
    /// <summary>
    /// _isDying holds from Die until a revival and keeps hit clips from breaking into the death;
    /// _isOver lets the result appear once per fight.
    /// </summary>
    private bool _isDying, _isOver;

    /// <summary>The boss's rows for the length of a fight, whatever the tables say meanwhile.</summary>
    private readonly record struct Rules(Pb.DungeonNewConfig Boss, Pb.DungeonNewAttackConfig? Cannon);

    private static DungeonData Data => DungeonMgr.Instance.dungeonData;

    /// <summary>A dizzy boss takes double damage.</summary>
    public bool isBossWeak { get; private set; }
    public bool isTimeOver { get; private set; }

    protected override void Awake()
    {
        // The list is fetched through a function because DungeonData puts a new list in its place
        // when a fight is joined.
        m_rankVList.Fill(static () => Data.resultRankListData, (DungeonRankListItem row, Pb.DungeonRankEntry entry) => row.SetPaiMingItemData(entry, _rules.Boss.hp));
        m_BossSpine.OnComplete = OnBossClipEnd;
        _exit.OnClick += ExitBtn_OnClick;
        _shells.OnClick += DungeonScene.BuyShells;
        m_yaoqinButton.OnClick += static () => UIManager.Open(WinID.DungeonInvitePopup);
        _adButton.OnClick += static () => SceneSubsidyMgr.Instance.Trigger(AdScene);
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(AdScene, data => _adButton.Node.SetActive(data?.IsCanPopup() == true), _adButton.Node);
        this.Hear(EventNames.DungeonAttack, _ => OnShotAnswered());
    }

    protected override void OnEnable()
    {
        AudioPlayer.Instance.PlayMusic(AudioNames.Dungeon_BATTLE_BGM);
        FriendsNoticeMgr.Instance.isStopRecommend = true;
    }

    protected override void OnDisable()
    {
        if (FriendsNoticeMgr.Instance is { } friends)
            friends.isStopRecommend = false;
    }

    /// <summary>
    /// Needs the boss's rules to be loaded and DungeonData to be filled for this fight. The
    /// cannon's rules may be missing; the boss then does not get weak.
    /// </summary>
    public void Init(DungeonScene scene)
    {
        _scene = scene;
        _rules = new Rules(DungeonMgr.Instance.dungeonCfg!, DungeonMgr.Instance.dungeonAttckCfg);
        (isBossWeak, isTimeOver, _isDying, _isOver) = (false, false, false, false);
        m_yaoqinButton.Node.SetActive(Data.IsSelf);
        UpdateBoomText();
        m_BossSpine.Play("fly_loop", loop: true);
        m_xuanyun.Node.SetActive(false);
        // Comes after the flags are reset, since a boss joined with little health gets weak right
        // here.
        UpdateHp();
        ShowRanking();
        _talk?.Stop();
        _talk = StartRoutine(Talk());
        // A clock left from the last fight could otherwise end this one.
        _countDown?.Stop();
        _countDown = this.CountDown(m_TimeNode, static () => Data.LeftSeconds, OnTimeOver, key: "", write: StringUtils.SecondToHMS);
        if (!Data.IsNew)
            return;
        // Cleared before the guide starts, so that a second Init does not bring it up again.
        Data.IsNew = false;
        GuideMgr.Instance.SetTarget(GuideTargetID.DungeonFire, _cannon.FireArea, GuideTargetType.UI);
        GuideMgr.Instance.ActiveGuide(GuideID.DugeonNewer);
    }

    private IEnumerator Talk()
    {
        ToggleBossDialog(true);
        AudioPlayer.Play(AudioNames.Dungeon_BOSS_SNEER);
        yield return Yielders.GetWaitForSeconds(TalkSeconds);
        ToggleBossDialog(false);
    }

    public void ToggleBossDialog(bool isShown)
    {
        m_bosswords.Node.SetActive(isShown);
        if (isShown)
            m_bosswords.PlayAppearAnim(0);
    }

    /// <summary>
    /// With no health left, the death already under way decides the end. EndFight calls this again
    /// if the boss gets up after the time has run out.
    /// </summary>
    private void OnTimeOver()
    {
        isTimeOver = true;
        if (Data.remain_hp <= 0)
            return;
        AudioPlayer.Play(AudioNames.Dungeon_BOOS_RUNAWAY);
        UIManager.Open(WinID.DungeonRunAwayDialog, onClose: _ => ExitBtn_OnClick());
    }

    private void UpdateHp()
    {
        float total = _rules.Boss.hp, remain = Math.Min(Data.remain_hp, total);
        m_bloodText.Content = string.Create(CultureInfo.InvariantCulture, $"{remain}/{total}");
        // The full bar is 160 wide, so 250 of 1000 gives 40. 20 of 1000 would give 3.2 and is
        // drawn 10 wide, so that a living boss keeps a visible rest; zero stays empty.
        float width = total > 0 ? remain / total * maxBloodWidth : 0;
        _barTween?.Kill();
        if (width <= minBloodWidth)
            m_bar.Node.Width = width > 0 ? minBloodWidth : 0;
        else
            _barTween = Tween.Value(m_bar.Node.Width, width, .2f, value => m_bar.Node.Width = value, target: m_bar.Node);
        // Runs at each change of health, so a boss that has recovered gets weak again with the
        // next change below the limit. At zero health it does not.
        if (remain > 0 && remain < (_rules.Cannon?.weekHp ?? 0) && !isBossWeak)
            BossWeak();
    }

    private void BossWeak()
    {
        isBossWeak = true;
        AudioPlayer.Play(AudioNames.Dungeon_BOOS_WEAKEN);
        ShowWeak();
        _weakness?.Stop();
        _weakness = StartRoutine(Recover(_rules.Cannon!.weekDuration));
    }

    private void ShowWeak()
    {
        m_BossSpine.Play("weak", loop: true);
        ShowStars("weak_yun", loop: true);
    }

    private void ShowStars(string clip, bool loop)
    {
        m_xuanyun.Node.SetActive(true);
        m_xuanyun.Play(clip, loop);
    }

    private IEnumerator Recover(long seconds)
    {
        yield return Yielders.GetWaitForSeconds(seconds);
        isBossWeak = false;
        m_xuanyun.Node.SetActive(false);
        // During a hit or the death another clip is playing; that one runs out, and OnBossClipEnd
        // chooses what follows.
        if (m_BossSpine.State == "weak")
            m_BossSpine.Play("fly_loop", loop: true);
    }

    /// <param name="type">1 for an own shot in rage, 2 for an own one, 3 for somebody else's.</param>
    public void BossAttacked(int type, long uid, string nick, float damage, Pb.DungeonRankEntry? entry)
    {
        // The own last shell is to be seen landing.
        if (Data.remain_hp <= 0 && _cannon.isAnimalFinished)
        {
            Die();
        }
        else if (!_isDying)
        {
            AudioPlayer.PlayAt(AudioNames.Dungeon_BOSS_UNDER_ATTACK, m_BossSpine.Node);
            m_BossSpine.Play("hit" + type.ToString(CultureInfo.InvariantCulture));
            if (isBossWeak)
                ShowStars(type == 1 ? "hit1_yun" : "hit2_yun", loop: false);
        }
        UpdateHp();
        UpdateRank(uid, nick, damage, entry);
    }

    /// <summary>Late shots of others find the boss dying already.</summary>
    private void Die()
    {
        if (_isDying)
            return;
        _isDying = true;
        AudioPlayer.Play(AudioNames.Dungeon_BOOS_DYING);
        m_BossSpine.Play("dead");
    }

    /// <summary>
    /// Carries the boss from one clip to the next: a hit returns to the weak or the flying loop,
    /// waking up returns to flying, and the end of "dead" starts EndFight.
    /// </summary>
    private void OnBossClipEnd(string clip)
    {
        // The three names are one pattern, so isBossWeak applies to all of them and not just to
        // "hit3".
        if (clip is "hit1" or "hit2" or "hit3" && isBossWeak)
            ShowWeak();
        else if (clip is "hit1" or "hit2" or "hit3" or "wakeup")
            m_BossSpine.Play("fly_loop", loop: true);
        else if (clip == "dead")
            StartRoutine(EndFight());
    }

    /// <summary>Only the server knows whether the boss is dead: a last shot that got lost lets it get up again.</summary>
    private IEnumerator EndFight()
    {
        m_xuanyun.Node.SetActive(false);
        // The health shown is a forecast while answers are outstanding; a lost shot can still give
        // some back through DungeonData.TakeBack.
        yield return Wait.While(static () => Data.ShotsInFlight > 0);
        if (Data.remain_hp > 0)
        {
            _isDying = false;
            AudioPlayer.Play(AudioNames.Dungeon_BOOS_WAKEUP);
            m_BossSpine.Play("wakeup");
            UpdateHp();
            // OnTimeOver did nothing while the health stood at zero, so the running away is made
            // up for here.
            if (isTimeOver)
                OnTimeOver();
            yield break;
        }
        AudioPlayer.Play(AudioNames.Dungeon_BOSS_DEAD);
        AutoPopupGetReward();
    }

    private void OnShotAnswered()
    {
        UpdateBoomText();
        if (_cannon.isAnimalFinished)
            SettleLostShots();
        // An answer can bring the health to zero without a shell landing, and then nothing else
        // would start the death.
        if (Data.remain_hp <= 0 && _cannon.isAnimalFinished)
            Die();
    }

    /// <summary>
    /// Takes the damage of lost shots out of the own row. This waits until no own shell is in the
    /// air, because a shot enters the row when it lands and could not be taken out before.
    /// </summary>
    private void SettleLostShots()
    {
        if (Data.LostDamage <= 0)
            return;
        // The damage is unsigned, so no more is taken than is there: 30 in the row and 50 lost
        // leave 0 instead of wrapping round to a huge number.
        if (Data.resultRankListData.Find(static row => row.uid == Global.UserData.Uid) is { } own)
            own.damage -= Math.Min(own.damage, (uint)Data.LostDamage);
        Data.LostDamage = 0;
        ShowRanking();
        UpdateHp();
    }

    /// <summary>
    /// An entry from the server carries a total and replaces the old one, whereas an own shot is
    /// added to the row. Another player's shot without an entry changes no row.
    /// </summary>
    private void UpdateRank(long uid, string name, float damage, Pb.DungeonRankEntry? entry)
    {
        var ranking = Data.resultRankListData;
        if (entry != null)
        {
            if (ranking.Find(row => row.uid == entry.uid) is { } known)
                known.damage = entry.damage;
            else
                ranking.Add(entry);
        }
        else if (uid == Global.UserData.Uid)
        {
            if (ranking.Find(row => row.uid == uid) is { } own)
                own.damage += (uint)damage;
            else
                ranking.Add(new Pb.DungeonRankEntry { uid = uid, name = name, damage = (uint)damage });
            // The row now holds this shot, so a loss reported while it flew can be taken out.
            SettleLostShots();
        }
        ShowRanking();
    }

    private void ShowRanking()
    {
        DungeonRules.Sort(Data.resultRankListData, Global.UserData.Uid);
        _ranking.SetActive(Data.resultRankListData.Count > 0);
        m_rankVList.Refresh(Data.resultRankListData.Count);
    }

    /// <summary>
    /// Can be called before Init, when there are no rules yet; the part after the slash is empty
    /// then.
    /// </summary>
    public void UpdateBoomText() => m_bulletnum.Content = $"{Data.gun}/{_rules.Boss?.recoverGunNum}";

    /// <summary>
    /// Shows the end of a won fight. Damage below the minimum gets a plain dialog, and exactly the
    /// minimum already gets the result window. A player without a row counts as 0 damage and has
    /// "--" for a rank.
    /// </summary>
    private void AutoPopupGetReward()
    {
        if (_isOver)
            return;
        _isOver = true;
        var own = Data.resultRankListData.Find(static row => row.uid == Global.UserData.Uid);
        uint damage = own?.damage ?? 0;
        if (damage < _rules.Boss.rankRewardMinDamage)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(
                StringUtils.FormatLanguage("DUNGEON.COMPLETE.SELF.DATA.INFO", damage, own?.rank.ToString(CultureInfo.InvariantCulture) ?? "--", Language.GetText("DUNGEON.MONSTER.NAME")),
                isHappy: false, confirmText: Language.GetText("Common.ButtonText.OK")), _ => ExitBtn_OnClick());
        else
            UIManager.Open(WinID.DungeonResultPopup, Data.dungeonKey, _ => ExitBtn_OnClick());
        DungeonMgr.ActionReport(ShownByItself);
    }

    /// <summary>
    /// Also called when the closing dialogs go away, which may be after this panel was hidden or
    /// destroyed; it does nothing then.
    /// </summary>
    public void ExitBtn_OnClick()
    {
        if (!this.IsAlive() || !Node.IsActive)
            return;
        UIManager.Instance.CloseWin(WinID.DungeonInvitePopup);
        _scene.EnterMain();
    }

    protected override void Update()
    {
        // The speed is per Update call and depends on the piece's place in its layer: clouds go
        // .2, .15, .1 and so on, bats -1, -1.5 and on to the left.
        Drift(_clouds, static i => .2f - i * .05f);
        Drift(_bats, static i => -1 - i * .5f);
    }

    /// <summary>What leaves the screen on one side comes back on the other.</summary>
    private static void Drift(Node layer, Func<int, float> speed)
    {
        const float edge = 470;
        for (int i = 0; i < layer.Children.Count; i++)
        {
            var piece = layer.Children[i];
            float x = piece.AnchoredPosition.X + speed(i);
            piece.AnchoredPosition = (x > edge ? -edge : x < -edge ? edge : x, piece.AnchoredPosition.Y);
        }
    }
}
