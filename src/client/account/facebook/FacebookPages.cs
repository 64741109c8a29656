/*
 * Loads a page's template in a coroutine, creates the page under the top canvas, lets it answer
 * the back key and hands it to fill. If the asset is missing or gives no such component, onFailure
 * runs instead.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Puts the stand-in's pages over the game.</summary>
internal static class FacebookPages
{
    public static void Show<T>(string path, Action<T> fill, Action onFailure) where T : Component => CoroutineProxy.StartWithoutStop(Load(path, fill, onFailure));

    private static IEnumerator Load<T>(string path, Action<T> fill, Action onFailure) where T : Component
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        if ((request.GetAsset(0) as Template)?.Create<T>(Global.Canvas.Top.Node) is { } page)
        {
            page.Node.Add<AnswersBackKey>();
            fill(page);
        }
        else
            onFailure();
    }
}
