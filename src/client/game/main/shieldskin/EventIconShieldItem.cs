/*
 * Swaps the shield picture in the slot when the worn skin changes. On enabling, and when skin data
 * comes, Wait4SkinData loads the worn skin's picture straight into the resting image. A change
 * instead queues one GameTask, which goes through SetImgInfo, ShowChangeSkiAni and ChangeOnStage
 * once TaskPredicate allows it. ChangeOnStage lends the node to the mask window, plays the clip
 * there and brings the node home. The way out is Finish, which clears _showAniTask, the mark that
 * a change is waiting or running.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The shield in the wheel's shield slot. After a change of skin it comes forward, changes before the player's eyes and goes back.</summary>
public sealed class EventIconShieldItem : Component
{
    /// <summary>
    /// Both must match names in the animation: the clip that PlayWithCallback starts, and the event
    /// in it that OnAniEvent turns into a sound.
    /// </summary>
    private const string ANI_CHANGE_SKIN = "Cut_Shield", ChangedEvent = "Changed";
    private const float FlySeconds = 0.4f, BigScale = 2.5f;

    [Child("Show/Old")] private Image _showImg = null!;
    [Child("Change/New")] private Image _change2Img = null!;
    private Button _clickArea = null!;
    private ClipPlayer _changeAni = null!;
    private GameTask? _showAniTask;
    private Node? _parent;
    /// <summary>
    /// The place in the old parent's coordinates, taken before the mask window gets the node, so
    /// that the way back has a target.
    /// </summary>
    private (float Rotation, Vec2 Position, Vec2 Scale) _home;

    private static ShieldSkinMgr Mgr => ShieldSkinMgr.Instance;

    private Node ShowGroup => _showImg.Node.Parent!;
    private Node ChangeGroup => _change2Img.Node.Parent!;

    protected override void Awake()
    {
        _clickArea = Node.GetOrAdd<Button>();
        _clickArea.OnClick += OnItemClick;
        _changeAni = Node.GetOrAdd<ClipPlayer>();
        _changeAni.Enabled = false;
        _changeAni.OnEvent += OnAniEvent;
        EventCenter.AddListener(EventNames.OnShieldSkinChanged, OnShieldSkinChanged);
        EventCenter.AddListener(EventNames.OnShieldSkinInfoBack, OnShieldSkinInfoBack);
    }

    protected override void OnDestroy()
    {
        EventCenter.RemoveListener(EventNames.OnShieldSkinChanged, OnShieldSkinChanged);
        EventCenter.RemoveListener(EventNames.OnShieldSkinInfoBack, OnShieldSkinInfoBack);
        // The wheel may be laid out anew in the middle of the show: the queue must go on.
        Finish();
    }

    protected override void OnEnable() => SetData();

    private static void OnAniEvent(string name, string text)
    {
        if (name == ChangedEvent)
            AudioPlayer.Play(AudioNames.WheelScore, false);
    }

    public void OnItemClick() => UIShieldSkin.Show();
    public void OnShieldSkinInfoBack(object? _) => SetData();
    public void SetData() => StartRoutine(Wait4SkinData());

    public IEnumerator Wait4SkinData()
    {
        yield return Wait.Until(static () => Mgr.IsDataBack);
        if (Mgr.Data.CurrentWearSkin is not { } worn)
            yield break;
        yield return Mgr.LoadEventSprite(worn.ID, sprite =>
        {
            // The load may end late. A running change then owns both images, and this picture must
            // not disturb them; a change that only waits in the queue does not hold it back.
            if (sprite == null || !this.IsAlive() || _showAniTask is { isRunning: true })
                return;
            _showImg.Sprite = sprite;
            ShowGroup.SetActive(true);
            ChangeGroup.SetActive(false);
        });
    }

    public void OnShieldSkinChanged(object? _)
    {
        // One task is enough while it waits, because SetImgInfo reads the worn skin only when it
        // starts: if skin 2 and then skin 3 are put on before that, the one show brings 3.
        if (_showAniTask != null)
            return;
        _showAniTask = new GameTask(() => SetImgInfo(Finish), TaskPriority.ShieldSkinChanged, TaskPredicate) { enableOnPopupActive = true };
        _showAniTask.Invoke();
    }

    private void Finish()
    {
        // Both the end of the show and OnDestroy come here; a second call finds null and does
        // nothing.
        if (_showAniTask is not { } task)
            return;
        // Cleared before Complete, so that code called from there finds no task here and can queue
        // a new change.
        _showAniTask = null;
        task.Complete();
        if (task.isRunning)
            EventCenter.Invoke(EventNames.OnShieldSkinChangedShowMain);
    }

    /// <summary>Only when nothing else has the player's attention.</summary>
    public bool TaskPredicate()
    {
        var states = GameStateMgr.Instance;
        // The skin window counts too, so a skin put on there is shown in the slot only after that
        // window has closed.
        return states.ContentEnabled && states.WheelButonEnabled && !WheelMgr.Instance.IsWheelModeAuto()
            && IslandMgr.Instance.buildRequestCount <= 0 && !IslandMgr.Instance.IsInOpendNextIslnad
            && !UIManager.Instance.IsWinOpened(WinID.UIShieldSkin) && !RewardMgr.Instance.IsDisplayingReward;
    }

    /// <summary>Without a picture there is nothing to show, and the change is over at once.</summary>
    public void SetImgInfo(Action finishCall)
    {
        if (Mgr.Data.CurrentWearSkin is not { } worn)
        {
            finishCall();
            return;
        }
        // Runs on CoroutineProxy and not on this component, so that the load can still report when
        // the item is gone. The queue waits for finishCall, so the callback calls it in that case
        // too.
        CoroutineProxy.Start(Mgr.LoadEventSprite(worn.ID, sprite =>
        {
            if (sprite == null || !this.IsAlive() || !Node.IsActive)
            {
                finishCall();
                return;
            }
            _change2Img.Sprite = sprite;
            ShowChangeSkiAni(finishCall);
        }));
    }

    public void ShowChangeSkiAni(Action finishCall)
    {
        _parent = Node.Parent;
        _home = (Node.Rotation, Node.AnchoredPosition, Node.Scale);
        StartRoutine(ChangeOnStage(finishCall));
    }

    private IEnumerator ChangeOnStage(Action finishCall)
    {
        bool isOver = false;
        yield return UIManager.Instance.OpenWin(WinID.UIShieldSkinChangeMask, _ =>
        {
            // At once: the mask takes with it what it still holds.
            Node.SetParent(_parent, keepWorld: true);
            isOver = true;
        }, Node);
        // If the mask did not open, no clip would close it and the wait for isOver could last for
        // ever, so the flight and the clip are skipped.
        if (UIManager.Instance.GetWinInstance(WinID.UIShieldSkinChangeMask) != null)
        {
            yield return Fly(0, Global.Canvas.Popup.Node.Rect.Center, BigScale);
            ChangeGroup.SetActive(true);
            _changeAni.Enabled = true;
            // The clip's end closes the mask; the close callback above then gives the node back
            // and sets isOver, which the wait below needs.
            _changeAni.PlayWithCallback(ANI_CHANGE_SKIN, static () => UIManager.Instance.CloseWin(WinID.UIShieldSkinChangeMask));
            yield return Wait.Until(() => isOver);
        }
        _changeAni.Enabled = false;
        // The wheel may have moved away or back meanwhile, and is smaller on the way.
        yield return Tween.Together(Fly(_home.Rotation, _home.Position, 1), Node.ScaleTo(_home.Scale, FlySeconds));
        _changeAni.SetupPose();
        // The new picture goes to the resting image before the groups swap back, otherwise the
        // slot would return to the old skin.
        _showImg.Sprite = _change2Img.Sprite;
        ShowGroup.SetActive(true);
        ChangeGroup.SetActive(false);
        // Comes last, since Finish clears the task and so lets Wait4SkinData write to the images
        // again.
        finishCall();
    }

    /// <summary>
    /// Turns, moves and scales at the same time, in 0.4 seconds. The scale goes to the two groups
    /// and not to the node, whose own scale can change with its parent and is restored separately
    /// in ChangeOnStage.
    /// </summary>
    private Tween Fly(float rotation, Vec2 position, float scale) => Tween.Together(
        Node.RotateTo(rotation, FlySeconds), Node.MoveTo(position, FlySeconds),
        ShowGroup.ScaleTo(scale, FlySeconds), ChangeGroup.ScaleTo(scale, FlySeconds));
}
