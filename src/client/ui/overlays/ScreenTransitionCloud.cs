/*
 * Covers a change of view in two calls. CloudShow loads the prefab, plays the closing clip and
 * runs its callback behind the clouds; CloudHide waits until they have closed, starts the parting
 * clip and runs its own. The end of that clip destroys the node, and OnDestroy calls End, which
 * unloads the prefab and clears the static state for the next cover. Input is held until the
 * clouds have closed, the back key until End. A second CloudShow during all this ends at once,
 * without running its callback.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Clouds close over the screen, the caller changes what lies below, the clouds part. There is one at a time.</summary>
public sealed class ScreenTransitionCloud : Component
{
    private const string PrefabPath = "Assets/Common/ScreenTransitionCloud";
    private const string CloseClip = "yun1", ClosedClip = "yun1_loop", PartClip = "yun2";
    private const float LongestCover = 10;

    private static GameAssetRequest? s_request;
    private static ScreenTransitionCloud? s_instance;
    private static bool s_isInShowCloud;

    /// <summary>The states that are held off: a logout makes new ones.</summary>
    private static GameStateMgr? s_states;

    [Child("Panel/Skeleton")] private ClipPlayer _skeletonCloud = null!;
    private bool _isCanRemove;

    private static ScreenTransitionCloud? Instance => s_instance.IsAlive() ? s_instance : null;

    /// <param name="callback">Runs when the screen is covered.</param>
    public static void ShowCloud(Action? callback = null) => CoroutineProxy.Start(CloudShow(callback));

    /// <param name="callback">Runs as the clouds part.</param>
    public static void HideCloud(Action? callback = null) => CoroutineProxy.Start(CloudHide(callback));

    public static IEnumerator CloudShow(Action? callback = null)
    {
        if (s_isInShowCloud)
            yield break;
        s_isInShowCloud = true;
        s_states = GameStateMgr.Instance;
        HoldBackKey(true);
        HoldInput(true);
        try
        {
            s_request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
            yield return Wait.Until(s_request.IsLoadComplete);
            if (s_request.GetAsset(0) is Template prefab && Global.Canvas is { } canvas)
                s_instance = prefab.Create<ScreenTransitionCloud>(canvas.Top.Node);
        }
        finally
        {
            // No clouds came into being, so there is no node whose OnDestroy could call End.
            // Without this the back key would stay held and s_isInShowCloud would block later
            // covers.
            if (Instance == null)
                End();
        }
        try
        {
            // Without clouds the view changes in plain sight.
            if (Instance is { } cloud)
                yield return cloud.PlayShowAnimation(callback);
            else
                callback?.Invoke();
        }
        finally
        {
            // A dialog over the closed clouds can be answered.
            HoldInput(false);
        }
    }

    private static void HoldBackKey(bool isHeld) => s_states?.PhysicalBtnBackEnabled.SetValue(!isHeld, GameStateChannel.ScreenTransitionCloud);
    private static void HoldInput(bool isHeld) => s_states?.InputEnabled.SetValue(!isHeld, GameStateChannel.ScreenTransitionCloud);

    public static IEnumerator CloudHide(Action? callback = null)
    {
        // The prefab is still loading. The wait ends with an instance, or with End, which clears
        // the flag after a failed load.
        while (s_isInShowCloud && Instance == null)
            yield return null;
        if (Instance is { } cloud)
        {
            yield return cloud.PlayHideAnimation(callback);
            yield break;
        }
        // With no clouds to part the callback still runs, one frame later, so the caller need not
        // tell the cases apart.
        yield return null;
        callback?.Invoke();
    }

    private static void End()
    {
        s_request?.Unload();
        // Input may be free already, as CloudShow releases it too; a second release only sets the
        // same channel to true again.
        HoldInput(false);
        HoldBackKey(false);
        (s_request, s_instance, s_isInShowCloud) = (null, null, false);
    }

    protected override void Awake() => _skeletonCloud.OnComplete += OnSkeletonComplete;

    public IEnumerator PlayShowAnimation(Action? callback)
    {
        _skeletonCloud.Alpha = 0;
        Utils.DelayCall(() => _skeletonCloud.Alpha = 1, 0.1f);
        _skeletonCloud.Play(CloseClip);
        AudioPlayer.Play(AudioNames.CloudsClose);
        yield return Yielders.GetWaitForSeconds(_skeletonCloud.LengthOf(CloseClip));
        callback?.Invoke();
    }

    public IEnumerator PlayHideAnimation(Action? callback)
    {
        // The closing clip sets _isCanRemove when it completes, so an early hide lets the clouds
        // close first. If the node is destroyed meanwhile, the wait ends and the callback still
        // runs.
        while (this.IsAlive() && !_isCanRemove)
            yield return null;
        if (this.IsAlive())
        {
            _skeletonCloud.Play(PartClip);
            AudioPlayer.Play(AudioNames.CloudsPart);
        }
        // The callback comes one frame after parting begins, not at its end; OnSkeletonComplete
        // sees to the rest.
        yield return null;
        callback?.Invoke();
    }

    /// <summary>
    /// Closing goes over into the loop, parting ends in destruction. The loop clip matches neither
    /// branch and is ignored.
    /// </summary>
    private void OnSkeletonComplete(string clip)
    {
        if (clip == CloseClip)
        {
            _isCanRemove = true;
            _skeletonCloud.Play(ClosedClip, loop: true);
            StartRoutine(PartAtLast());
        }
        else if (clip == PartClip)
        {
            Node.Destroy();
        }
    }

    /// <summary>Whoever closed them may be gone. One who waits for something holds input off.</summary>
    private IEnumerator PartAtLast()
    {
        yield return Yielders.GetWaitForSeconds(LongestCover);
        // This cover gave up its own hold on input once it had closed, so a block seen here comes
        // from another channel. Without any states there is nothing to wait for.
        yield return Wait.Until(static () => GameStateMgr.Instance is not { } states || states.InputEnabled);
        _skeletonCloud.Play(PartClip);
    }

    protected override void OnDestroy()
    {
        // Only the registered instance may reset the shared state; one that has been replaced must
        // not end the cover of its successor.
        if (s_instance == this)
            End();
    }
}
