using System.Collections;

namespace Snoutkin.Client;

public enum UILoadingType { Common = 0, LoadAsset = 1 }

public sealed class UILoadingData(UILoadingType type, string contentText = "")
{
    public UILoadingType Type = type;
    public string ContentText = contentText;
}

/// <summary>The small mask over everything while a window waits for data. There is one at a time.</summary>
public sealed class UILoading : Component
{
    private const string PrefabPath = "Assets/Common/CommonAssestLoading";

    private static UILoading? s_instance;
    private static Routine? s_coroutine;
    private static GameAssetRequest? s_request;

    private UILoadingData? _loadingData;

    public static UILoading? Instance => s_instance.IsAlive() ? s_instance : null;

    public static void ShowLoading(UILoadingData? uiLoadingData = null)
    {
        if (Instance != null || s_coroutine is { IsDone: false })
            return;
        s_coroutine = CoroutineProxy.Start(Create(uiLoadingData));
    }

    public static void HideLoading()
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
