/*
 * Turns a press and release into a shot at the dungeon boss, and shows the shots of other players.
 * Pressing starts the needle, which Update swings; letting go freezes it, and Fire settles the
 * damage from its angle before anything flies. The gun clip's "shoot" event then sends off the
 * shell, and Land shows the result and reports it to the DungeonFirePanel. From Fire to Land
 * isAnimalFinished is false, which blocks the next shot. Shots of others come in as events and fly
 * on pooled DungeonFriendShot components, independent of the own shell.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Hold to let the needle swing, let go to fire where it stands.</summary>
public sealed class DungeonCannon : Component
{
    /// <summary>
    /// The needle goes from 90 down to -90 and back. The speeds are added per Update call, not per
    /// second.
    /// </summary>
    private const float Left = 90, Right = -90, ROTATE_INIT_SPEED = 5, ROTATE_ADJUST_NUM = .5f, BackSpeed = 20;
    private const float pp = 950, Fall = 380, ShortPressDelay = .2f;
    /// <summary>
    /// In milliseconds, like pressTime, while ShortPressDelay is given to a tween in seconds.
    /// </summary>
    private const long LongPress = 500;
    /// <summary>
    /// The panel builds the boss's clip name from these numbers, "hit1" to "hit3", so they must fit
    /// its clips.
    /// </summary>
    private const int OwnInRage = 1, Own = 2, SomebodyElse = 3;

    private static readonly Vec2 boomPosition = (0, 180);

    private enum Swing { Still, ToRight, ToLeft }

    [Child("Touch")] private PointerHandle m_touchArea = null!;
    [Child("Dial")] private Node m_zhizhen = null!;
    [Child("Dial/Needle")] private Node m_zhen = null!;
    [Child("Perfect")] private ClipPlayer m_perfect = null!;
    [Child("Gun")] private ClipPlayer m_pao = null!;
    [Child("Word")] private ClipPlayer m_wenzi = null!;
    [Child("Rage")] private ClipPlayer m_kuangbao = null!;
    [Child("Blast")] private ClipPlayer baozha = null!;
    [Child("Muzzle")] private ClipPlayer bird = null!;
    [Child("RageBadge")] private Node m_kuangbaoImg = null!;
    [Child("RageTimer")] private Node kuangbaoTimer = null!;
    [Child("RageTimer/Fill")] private Image _rageFill = null!;
    [Child("Shell")] private Node m_boom = null!;
    [Child("Shell/Trail")] private Node tuowei = null!;
    [Child("Number")] private Text shanghaiNum = null!;
    [Child("Friends")] private Node _friends = null!;
    [Child("Friends/Shot")] private Template friendBoom = null!;

    /// <summary>
    /// Shots that have finished and wait to be flown again; each puts itself back through the
    /// onDone callback.
    /// </summary>
    private readonly Queue<DungeonFriendShot> friendBoomPool = new();
    private readonly List<Tween> _tweens = [];
    private DungeonFirePanel firePanel = null!;
    /// <summary>
    /// May be null. Aim refuses to start then, which is what lets the later steps of a shot use it
    /// unchecked.
    /// </summary>
    private Pb.DungeonNewAttackConfig? dungeonCfg;
    private Swing rotateDirection;
    private Routine? _rage;
    private float zhen_rorate, rotateSpeed, damageNumber;
    /// <summary>
    /// fireCount and perfectNum lead to the rage: the first counts shots, the second perfect shots
    /// in a row. Both stand still while the rage lasts, except that a shot that is not perfect
    /// clears perfectNum.
    /// </summary>
    private int damageMultiple, fireCount, perfectNum;
    /// <summary>
    /// validTouchOpr is true from a press that Aim accepted until its shot is fired, so a release
    /// without such a press does nothing.
    /// </summary>
    private bool validTouchOpr, isPerfectHit, isDoubleAttack;
    private long pressTime;

    private static DungeonData Data => DungeonMgr.Instance.dungeonData;

    /// <summary>No own shell is in the air.</summary>
    public bool isAnimalFinished { get; private set; } = true;
    public Node FireArea => m_touchArea.Node;

    protected override void Awake()
    {
        firePanel = Node.GetInParents<DungeonFirePanel>()!;
        m_touchArea.PointerEventCallback = OnPointerEventCallback;
        m_pao.SetMix("huxi", "press", .1f);
        m_pao.SetMix("press", "press_loop", .2f);
        m_pao.SetMix("press_loop", "dapao", .1f);
        m_pao.SetMix("dapao", "huxi", .2f);
        // The clips form a ring: "press" runs into its loop until Fire plays "dapao", and that
        // falls back to the idle "huxi".
        m_pao.OnComplete = clip =>
        {
            if (clip == "press")
                m_pao.Play("press_loop", loop: true);
            else if (clip == "dapao")
                m_pao.Play("huxi", loop: true);
        };
        // The clip sets the pace of the shot. Until its "shoot" event has started BoomAction and
        // the shell has landed, isAnimalFinished stays false and no new press is taken.
        m_pao.OnEvent = (name, _) =>
        {
            if (name == "shoot")
                StartRoutine(BoomAction());
            else if (name == "back")
                ToggleZhiZhen(false);
        };
        baozha.OnComplete = _ => baozha.Node.SetActive(false);
        this.Hear(EventNames.DungeonFriendAttack, push => FriendFire(push as JToken));
    }

    protected override void OnEnable()
    {
        // Read again at each enabling, together with a reset of the whole shot state, because the
        // same component serves one fight after another.
        dungeonCfg = DungeonMgr.Instance.dungeonAttckCfg;
        (rotateDirection, validTouchOpr, isAnimalFinished, isPerfectHit, isDoubleAttack) = (Swing.Still, false, true, false, false);
        (damageMultiple, damageNumber, fireCount, perfectNum, zhen_rorate, rotateSpeed, pressTime) = (1, 0, 0, 0, Left, 0, 0);
        ToggleZhiZhen(false);
        foreach (var hidden in (ReadOnlySpan<Node>)[m_boom, baozha.Node, m_perfect.Node, m_wenzi.Node, shanghaiNum.Node, bird.Node])
            hidden.SetActive(false);
        HideRage();
        m_pao.Play("huxi", loop: true);
    }

    /// <summary>Nothing that is in the air may land in the next fight.</summary>
    protected override void OnDisable()
    {
        foreach (var tween in _tweens)
            tween.Kill();
        _tweens.Clear();
        m_pao.SetupPose();
        foreach (var shot in _friends.GetAllInChildren<DungeonFriendShot>())
            shot.Node.Destroy();
        // The pool must not hand out shots that the loop above has destroyed.
        friendBoomPool.Clear();
    }

    /// <summary>
    /// Remembers a tween so that OnDisable can kill it, and drops finished ones first so that the
    /// list does not grow through a long fight. It returns the tween, so a call can be wrapped
    /// around it or yielded.
    /// </summary>
    private Tween Keep(Tween tween)
    {
        _tweens.RemoveAll(static old => !old.IsPlaying);
        _tweens.Add(tween);
        return tween;
    }

    /// <summary>
    /// Showing starts a new swing from the left end at the initial speed; hiding leaves the last
    /// angle as it is.
    /// </summary>
    private void ToggleZhiZhen(bool show)
    {
        m_zhizhen.SetActive(show);
        rotateDirection = show ? Swing.ToRight : Swing.Still;
        if (!show)
            return;
        (zhen_rorate, rotateSpeed) = (Left, ROTATE_INIT_SPEED);
        m_zhen.Rotation = Left;
    }

    protected override void Update()
    {
        if (rotateDirection == Swing.Still)
            return;
        if (rotateDirection == Swing.ToRight)
        {
            zhen_rorate = Math.Max(Right, zhen_rorate - rotateSpeed);
            if (zhen_rorate <= Right)
                rotateDirection = Swing.ToLeft;
            float r1 = Random.Shared.NextSingle(), r2 = Random.Shared.NextSingle();
            // Adds between -.25 and +.5 per call, about +.06 on average, so the way to the right
            // tends to get faster and is hard to foresee. At an unchanged speed of 5 it would take
            // 36 calls; the way back at 20 takes 9.
            rotateSpeed += ROTATE_ADJUST_NUM * (r2 * (1.5f * r1 - .5f));
        }
        else
        {
            zhen_rorate = Math.Min(Left, zhen_rorate + BackSpeed);
            if (zhen_rorate >= Left)
                (rotateDirection, rotateSpeed) = (Swing.ToRight, ROTATE_INIT_SPEED);
        }
        m_zhen.Rotation = zhen_rorate;
    }

    private void OnPointerEventCallback(PointEventData pointer)
    {
        // Asked at the press and again at the release, since a friend's shot or the clock may end
        // the fight in between.
        bool canFire = Data.remain_hp > 0 && !firePanel.isTimeOver && isAnimalFinished;
        if (pointer.EventType == PointEventType.Down)
        {
            pressTime = Clock.UtcMilliseconds;
            if (canFire && !validTouchOpr)
                Aim();
        }
        else if (pointer.EventType == PointEventType.Up && validTouchOpr && canFire)
        {
            // Exactly 500 milliseconds still count as a short press.
            Fire(Clock.UtcMilliseconds - pressTime > LongPress);
        }
    }

    /// <summary>
    /// Checks the rules first and the shells second, and leaves validTouchOpr false when either is
    /// missing, so that the release is ignored.
    /// </summary>
    private void Aim()
    {
        if (dungeonCfg == null)
        {
            NetworkUtils.BadNetwork();
            return;
        }
        if (Data.gun < 1)
        {
            OnRemainAttackNotEnough();
            return;
        }
        validTouchOpr = true;
        ToggleZhiZhen(true);
        m_pao.Play("press");
    }

    /// <summary>
    /// A special offer, if one can be triggered, takes the place of the shop. Without one the shop
    /// is opened, unless the store popup is there already.
    /// </summary>
    private static void OnRemainAttackNotEnough()
    {
        if (SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.DungeonGunNotEnough))
        {
            SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.DungeonGunNotEnough);
            return;
        }
        if (UIManager.Instance.IsWinOpened(WinID.QuickStorePopup))
            return;
        Global.UserData.Shell.Value = 0;
        DungeonScene.BuyShells();
    }

    /// <summary>
    /// The needle is stopped before CalculateDamage reads its angle. After a short press the gun
    /// waits .2 seconds before it fires, whereas after a long one it fires at once; the damage is
    /// settled immediately either way.
    /// </summary>
    private void Fire(bool isLongPress)
    {
        (isAnimalFinished, validTouchOpr, rotateDirection) = (false, false, Swing.Still);
        CalculateDamage();
        if (isLongPress)
            m_pao.Play("dapao");
        else
            Keep(Tween.Wait(ShortPressDelay).OnEnd(() => m_pao.Play("dapao")));
    }

    private void CalculateDamage()
    {
        isPerfectHit = DungeonRules.IsPerfect(zhen_rorate);
        // Gives 1, 2 or 4: rage and a weak boss each double the damage, and together they make
        // four. ShowDamageNumAnim picks its clip from this number later.
        damageMultiple = (isDoubleAttack ? 2 : 1) * (firePanel.isBossWeak ? 2 : 1);
        if (!isPerfectHit)
            perfectNum = 0;
        // Shots in rage do not count towards the next rage.
        if (!isDoubleAttack)
        {
            fireCount++;
            perfectNum += isPerfectHit ? 1 : 0;
        }
        if (isPerfectHit)
        {
            PlayOnce(m_perfect, "animation");
            AudioPlayer.Play(AudioNames.Dungeon_PERFECT_EFFECT);
        }
        // Never more than the boss has left: with 30 left, a shot of 25 at double damage counts 30
        // and not 50. The ranking adds up this same number.
        damageNumber = Math.Min(Data.remain_hp, DungeonRules.Damage(dungeonCfg!, zhen_rorate) * damageMultiple);
        // Taken off before the server answers, so a shot in flight already counts.
        // DungeonData.ParseAttack then keeps the lower of this value and the server's.
        Data.remain_hp -= damageNumber;
        DungeonMgr.Instance.StartRoutine(DungeonMgr.Instance.AttackBoss(Data.uid, damageNumber));
    }

    private static void PlayOnce(ClipPlayer player, string clip)
    {
        player.Node.SetActive(true);
        player.Play(clip);
    }

    /// <summary>
    /// Started by the gun clip's event. Three tweens run side by side, for the trail, the path and
    /// the size, and all three are kept so that leaving the fight stops them.
    /// </summary>
    private IEnumerator BoomAction()
    {
        AudioPlayer.Play(AudioNames.Dungeon_ATTACK_BOSS);
        (m_boom.AnchoredPosition, m_boom.Scale, tuowei.Scale) = (boomPosition, 1, 1);
        m_boom.SetActive(true);
        PlayOnce(bird, "animation");
        // Up to 60 to either side and between 930 and 970 high; the landing is 380 lower, so
        // between 550 and 590.
        Vec2 apex = ((2 * Random.Shared.NextSingle() - 1) * 60, pp + (2 * Random.Shared.NextSingle() - 1) * 20);
        Vec2 landing = (apex.X, apex.Y - Fall);
        // The scale runs through zero to -.8, which turns the trail over for the way down.
        Keep(Tween.Sequence(tuowei.ScaleTo((1, 1.2f), .1f, Ease.InSine), tuowei.ScaleTo((1, .2f), .4f, Ease.InSine), tuowei.ScaleTo((1, -.8f), .4f, Ease.OutSine)));
        Keep(Tween.Sequence(m_boom.MoveTo(apex, .5f, Ease.OutSine), m_boom.MoveTo(landing, .5f, Ease.InSine)));
        // The scaling is what is waited for. It takes .9 seconds and the path takes 1, so the
        // blast comes just before the fall is over.
        yield return Keep(Tween.Sequence(m_boom.ScaleTo(.6f, .5f, Ease.OutSine), m_boom.ScaleTo(.5f, .4f, Ease.InSine)));
        Land(landing);
    }

    private void Land(Vec2 place)
    {
        baozha.Node.AnchoredPosition = place;
        PlayOnce(baozha, "animation2");
        m_boom.SetActive(false);
        // Comes before the number is shown, because KuangBao raises damageMultiple to at least 2
        // and so changes the word that appears. The damage itself was settled in CalculateDamage
        // and stays as it is.
        if (!isDoubleAttack && (perfectNum >= dungeonCfg!.perfectAttackTimes || fireCount >= dungeonCfg.attackTimes))
            KuangBao();
        ShowDamageNumAnim(damageNumber, place);
        // Must be set before BossAttacked, which lets the boss die only when no own shell is in
        // the air.
        isAnimalFinished = true;
        firePanel.BossAttacked(isDoubleAttack ? OwnInRage : Own, Global.UserData.Uid, Global.UserData.Name, damageNumber, null);
    }

    private void ShowDamageNumAnim(float damage, Vec2 place)
    {
        // Builds the clip's name: "x2", "x4", "perfect", "x2_perfect" or "x4_perfect". A plain
        // shot gives an empty word and shows no clip.
        string word = damageMultiple > 1 ? "x" + damageMultiple.ToString(CultureInfo.InvariantCulture) : "";
        if (isPerfectHit)
        {
            word = word.Length > 0 ? word + "_perfect" : "perfect";
            AudioPlayer.Play(AudioNames.Dungeon_GET_PERFECT);
        }
        else if (damageMultiple > 1)
        {
            AudioPlayer.Play(damageMultiple == 4 ? AudioNames.Dungeon_DAMAGE_4X : AudioNames.Dungeon_DAMAGE_2X);
        }
        if (word.Length > 0)
        {
            m_wenzi.Node.AnchoredPosition = (place.X, place.Y - 50);
            PlayOnce(m_wenzi, word);
        }
        Keep(RiseAndHide(shanghaiNum, damage, place));
    }

    /// <summary>
    /// Shared with DungeonFriendShot. The number grows for .2 seconds and rises for a whole one,
    /// then hides itself; the tween is returned so that its owner can kill it early.
    /// </summary>
    internal static Tween RiseAndHide(Text number, float damage, Vec2 place)
    {
        number.Content = string.Create(CultureInfo.InvariantCulture, $"-{damage}");
        (number.Node.AnchoredPosition, number.Node.Scale) = (place, 1);
        number.Node.SetActive(true);
        return Tween.Together(number.Node.ScaleTo(1.2f, .2f), number.Node.MoveBy((0, 100), 1, Ease.OutSine)).OnEnd(() => number.Node.SetActive(false));
    }

    /// <summary>For a while every shot counts double, beginning with the one that brought the rage.</summary>
    private void KuangBao()
    {
        (damageMultiple, fireCount, perfectNum, isDoubleAttack) = (Math.Max(2, damageMultiple), 0, 0, true);
        m_kuangbao.Node.SetActive(true);
        m_kuangbao.Play("kuangbao1", loop: true);
        m_kuangbaoImg.SetActive(true);
        kuangbaoTimer.SetActive(true);
        AudioPlayer.Play(AudioNames.Dungeon_CANNON_RAGE);
        // A routine left from an earlier rage would end the new one too soon.
        _rage?.Stop();
        _rage = StartRoutine(Rage(dungeonCfg!.criticalDuration));
    }

    /// <summary>
    /// The filling bar is the clock: the rage ends when it is full. The pulse loops without an end
    /// of its own and so has to be killed here.
    /// </summary>
    private IEnumerator Rage(float seconds)
    {
        var pulse = Keep(Tween.Sequence(m_kuangbaoImg.ScaleTo(.8f, .2f), m_kuangbaoImg.ScaleTo(1, .2f)).Loop());
        _rageFill.FillAmount = 0;
        yield return Keep(_rageFill.FillTo(1, seconds, Ease.Linear));
        pulse.Kill();
        isDoubleAttack = false;
        HideRage();
    }

    private void HideRage()
    {
        m_kuangbao.Node.SetActive(false);
        m_kuangbaoImg.SetActive(false);
        kuangbaoTimer.SetActive(false);
    }

    private void FriendFire(JToken? push)
    {
        // A push about another fight must not touch this boss.
        if (JsonUtils.GetString(push, "dungeonKey") != Data.dungeonKey)
            return;
        // Pushes and own shots may cross, so the lower value stands: with 40 here and 55 in the
        // push, 40 remains.
        Data.remain_hp = Math.Min(Data.remain_hp, JsonUtils.GetInt(push, "remainHp"));
        float damage = JsonUtils.GetInt(push, "damage");
        var shot = friendBoomPool.TryDequeue(out var used) ? used : friendBoom.Create<DungeonFriendShot>(_friends);
        shot.Fly(damage, friendBoomPool.Enqueue);
        AudioPlayer.Play(AudioNames.Dungeon_ATTACK_BOSS);
        var rank = JsonUtils.GetJson(push, "rank");
        // Without a rank in the push the entry is null, and the panel then leaves the ranking as
        // it was for another player.
        firePanel.BossAttacked(SomebodyElse, JsonUtils.GetLong(push, "uid"), JsonUtils.GetString(push, "nick"), damage, rank == null ? null : new Pb.DungeonRankEntry
        {
            uid = JsonUtils.GetLong(rank, "uid"), name = JsonUtils.GetString(rank, "name"), damage = (uint)Math.Max(0, JsonUtils.GetInt(rank, "damage")),
        });
    }
}

/// <summary>Somebody else's shell: it comes in from the side.</summary>
public sealed class DungeonFriendShot : Component
{
    /// <summary>
    /// Shells start 380 to the left or right of the middle, at a height of about 690.
    /// </summary>
    private const float Outside = 380, Height = 690;

    [Child("Shell")] private Node _shell = null!;
    [Child("Blast")] private ClipPlayer _blast = null!;
    [Child("Number")] private Text _number = null!;
    private Tween? _tween;

    /// <summary>
    /// The field holds whichever step is running, the flight or the rising number, so one kill
    /// stops the shot.
    /// </summary>
    protected override void OnDisable() => _tween?.Kill();

    /// <summary>
    /// Flies one shell and then gives the component back through onDone. As it may have flown
    /// before, the parts are first put back to their starting state.
    /// </summary>
    public void Fly(float damage, Action<DungeonFriendShot> onDone)
    {
        float side = Random.Shared.NextSingle();
        Vec2 target = ((2 * Random.Shared.NextSingle() - 1) * 70, 2 * Random.Shared.NextSingle() * 20 + 570);
        Node.SetActive(true);
        _blast.Node.SetActive(false);
        _number.Node.SetActive(false);
        _shell.SetActive(true);
        // One random number picks both side and height: .25 starts at -380 and 685, .9 at 380 and
        // 698.
        _shell.AnchoredPosition = (side < .5f ? -Outside : Outside, (2 * side - 1) * 10 + Height);
        _tween = _shell.MoveTo(target, 1, Ease.InSine).OnEnd(() =>
        {
            _shell.SetActive(false);
            _blast.Node.AnchoredPosition = target;
            _blast.Node.SetActive(true);
            _blast.Play("animation3");
            _tween = DungeonCannon.RiseAndHide(_number, damage, target).OnEnd(() =>
            {
                // Hidden before it is handed back, so that a pooled shot is out of sight; the next
                // Fly shows it again.
                Node.SetActive(false);
                onDone(this);
            });
        });
    }
}
