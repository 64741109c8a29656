/*
 * Opens a small window with an animated face and closes it again by itself. The Show methods pick
 * a face at random and start ShowEmoji, which passes place and clip name to OnOpen. From there the
 * finished clips lead on: the entry clip starts the loop, a timer or Hide starts the leaving clip,
 * and its end closes the window. For face "4" the clips are "4", "4_loop" and "4_out".
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Beside whom the face appears, and which one.</summary>
public sealed record EmojiViewParams(Vec2 position, string animationName = "");

/// <summary>The face that an attacked or raided player makes, for a moment, beside their picture.</summary>
public sealed class EmojiNode : UIWin
{
    private const float StaySeconds = 1.5f;
    private const string Stay = "_loop", Leave = "_out";

    private static readonly string[] bad = ["1", "4", "5"], good = ["2", "3"];
    private static readonly Vec2 Beside = new(-70, 30);
    /// <summary>
    /// The window that woke last, which is the one Hide reaches.
    /// </summary>
    private static EmojiNode? s_instance;

    [Child("Spine")] private ClipPlayer _spine = null!;
    private EmojiViewParams? _params;
    private Routine? _delayCoroutine;

    public static void ShowAttackEmoji(Vec2 position, bool isDefense) => ShowAny(position, isDefense ? good : bad);

    /// <summary>Nobody likes to be raided, king or not.</summary>
    public static void ShowStealEmoji(Vec2 position, bool isStealCk) => ShowAny(position, bad);

    /// <summary>
    /// Callers need no routine of their own, as the opening runs on the shared proxy.
    /// </summary>
    private static void ShowAny(Vec2 position, string[] faces) =>
        CoroutineProxy.Start(ShowEmoji(position, faces[Random.Shared.Next(faces.Length)]));

    public static IEnumerator ShowEmoji(Vec2 position, string aniamtionName) =>
        UIManager.Instance.OpenWin(WinID.EmojiNode, null, new EmojiViewParams(position, aniamtionName));

    public static void Hide()
    {
        if (s_instance.IsAlive())
            s_instance.HideEmoji();
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        s_instance = this;
        _spine.OnComplete = OnSpineComplete;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _params = openParams as EmojiViewParams;
        // Without parameters there is no face to play, and no finished clip would ever close the
        // window, so it closes at once.
        if (_params == null)
        {
            CloseWithoutParam();
            return;
        }
        _spine.Play(_params.animationName);
        _spine.Node.LocalPosition = _spine.Node.Parent!.WorldToLocal(_params.position) + Beside;
    }

    private void OnSpineComplete(string track)
    {
        // The suffix tells which stage has ended. A completed loop fits neither branch and is
        // ignored, so its repeats do not start new timers.
        if (track.EndsWith(Leave, StringComparison.Ordinal))
        {
            CloseWithoutParam();
        }
        else if (!track.EndsWith(Stay, StringComparison.Ordinal))
        {
            _spine.Play(track + Stay, loop: true);
            _delayCoroutine = Utils.DelayCall(HideEmoji, StaySeconds);
        }
    }

    private void HideEmoji()
    {
        // Hide can come before the timer has run out, and stopping it keeps the leaving clip from
        // being started twice.
        Utils.StopDelayCall(_delayCoroutine);
        _delayCoroutine = null;
        if (this.IsAlive())
            _spine.Play(_params?.animationName + Leave);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Cleared only by its owner, so that closing an older window does not lose a newer one.
        if (s_instance == this)
            s_instance = null;
    }
}
