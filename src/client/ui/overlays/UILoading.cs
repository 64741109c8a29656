using System.Collections;

namespace Snoutkin.Client;

public enum UILoadingType { Common = 0, LoadAsset = 1 }

public sealed class UILoadingData(UILoadingType type, string contentText = "")
{
    public UILoadingType Type = type;
    public string ContentText = contentText;
}

/// <summary>The small mask over everything while somebody waits for data. There is one at a time, and it goes with what it waits for.</summary>
public sealed class UILoading : Component
{
    private const string PrefabPath = "Assets/Common/CommonAssestLoading";

    /// <summary>Seconds. An answer that was lost twice does not come.</summary>
    private const float AnswerLimit = 21;

    private static UILoading? s_instance;
    private static Routine? s_coroutine;
    private static GameAssetRequest? s_request;
    private static int s_waiting;

    private UILoadingData? _loadingData;

    public static UILoading? Instance => s_instance.IsAlive() ? s_instance : null;

    /// <summary>Somebody waits, though the mask may still be on its way.</summary>
    public static bool IsActive => s_waiting > 0;

    /// <summary>Covers the screen while the routine runs on its owner: the end of either takes the mask away.</summary>
    public static Routine ShowLoading(Component owner, IEnumerator routine, UILoadingData? uiLoadingData = null) =>
        OwnQuestions.AskOnce(owner, Cover(routine, uiLoadingData));

    /// <summary>For an answer that comes to a callback.</summary>
    public static Routine ShowLoading(Component owner, Func<bool> hasCome)
    {
        double end = GameTime.Now + AnswerLimit;
        return ShowLoading(owner, Until(() => hasCome() || GameTime.Now > end));
    }

    private static IEnumerator Until(Func<bool> condition)
    {
        yield return Wait.Until(condition);
    }

    private static IEnumerator Cover(IEnumerator routine, UILoadingData? data)
    {
        if (s_waiting++ == 0)
            s_coroutine = CoroutineProxy.Start(Create(data));
        try
        {
            yield return routine;
        }
        finally
        {
            if (--s_waiting == 0)
                HideLoading();
        }
    }

    private static void HideLoading()
    {
        s_coroutine?.Stop();
        s_coroutine = null;
        Instance?.Node.Destroy();
        s_instance = null;
        Unload();
    }

    private static void Unload()
    {
        s_request?.Unload();
        s_request = null;
    }

    private static IEnumerator Create(UILoadingData? data)
    {
        Unload();
        s_request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
        yield return Wait.Until(s_request.IsLoadComplete);
        if (s_request?.GetAsset(0) is not Template prefab || Global.Canvas is not { } canvas)
            yield break;
        s_instance = prefab.Create(canvas.Top.Node).Add<UILoading>();
        s_instance.SetLoadingData(data);
        if (data?.ContentText.Length > 0 && s_instance.GetContentText() is { } text)
            text.Content = data.ContentText;
    }

    public void SetLoadingData(UILoadingData? loadingData) => _loadingData = loadingData;

    /// <summary>None unless the mask tells about a download.</summary>
    public Text? GetContentText() => _loadingData?.Type == UILoadingType.LoadAsset ? Node.FindDeep("Text")?.Get<Text>() : null;
}
