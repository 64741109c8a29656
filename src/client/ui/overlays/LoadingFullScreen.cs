using System.Collections;

namespace Snoutkin.Client;

/// <summary>Covers the whole screen, and holds input off, while a mini-game is entered or left.</summary>
public sealed class LoadingFullScreen : Component
{
    private const string PrefabPath = "Assets/Common/LoadingFullScreen";
    private const float FadeSeconds = 0.25f;

    private static GameAssetRequest? s_request;
    private static LoadingFullScreen? s_instance;

    /// <summary>The states whose input is held off: a logout makes new ones.</summary>
    private static GameState? s_input;

    [Child("Panel/Image")] private Image _image = null!;
    [Child("Panel/Skeleton")] private ClipPlayer _skeleton = null!;

    private static LoadingFullScreen? Instance => s_instance.IsAlive() ? s_instance : null;

    /// <summary>What comes to the screen now would lie under the mini-game.</summary>
    public static bool IsActive { get; private set; }

    public static IEnumerator Show(Action? callback = null)
    {
        if (IsActive)
            yield break;
        IsActive = true;
        s_input = GameStateMgr.Instance?.InputEnabled;
        s_input?.SetValue(false, GameStateChannel.LoadingFullScreen);
        var request = s_request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
        try
        {
            yield return Wait.Until(() => request != s_request || request.IsLoadComplete());
            // Whoever hides it meanwhile does not want to see it any more.
            if (request != s_request)
                yield break;
            if (request.GetAsset(0) is Template prefab && Global.Canvas is { } canvas)
                s_instance = prefab.Create<LoadingFullScreen>(canvas.Top.Node);
        }
        finally
        {
            if (request == s_request && Instance == null)
                End();
        }
        Instance?.PlayShowAnimation(callback);
    }

    public static IEnumerator Hide(Action? callback = null)
    {
        if (Instance is { } cover)
        {
            yield return cover.PlayHideAnimation(callback);
            yield break;
        }
        End();
        callback?.Invoke();
    }

    private static void End()
    {
        s_request?.Unload();
        s_input?.SetValue(true, GameStateChannel.LoadingFullScreen);
        (s_request, s_input, s_instance, IsActive) = (null, null, null, false);
    }

    public void PlayShowAnimation(Action? callback)
    {
        _image.Alpha = _skeleton.Alpha = 1;
        _skeleton.Play("load_loop", loop: true);
        callback?.Invoke();
    }

    public IEnumerator PlayHideAnimation(Action? callback)
    {
        _image.FadeTo(0, FadeSeconds);
        yield return Tween.Of(_skeleton, 0, FadeSeconds, () => _skeleton.Alpha, v => _skeleton.Alpha = v);
        if (s_instance == this)
            End();
        Node.Destroy();
        callback?.Invoke();
    }

    /// <summary>A cover that a logout takes away gives the input back too.</summary>
    protected override void OnDestroy()
    {
        if (s_instance == this)
            End();
    }
}
