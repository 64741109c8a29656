using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The mascot's show, over everything, with the seconds that are left. It ends by itself.</summary>
public sealed class LocalFilm : Component
{
    private const string PrefabPath = "Assets/SceneSubsidy/LocalFilm";
    private const int Seconds = 6;

    [Child("Left/Text")] private Text _left = null!;

    /// <param name="onOpen">Called when the film is on the screen.</param>
    /// <param name="onEnd">Gets whether it could be shown.</param>
    public static void Play(Action onOpen, Action<bool> onEnd) => GameAssetsManager.LoadAsset<Template>(PrefabPath, assets =>
    {
        if (assets.FirstOrDefault() is not { } prefab || Global.Canvas is not { } canvas)
        {
            onEnd(false);
            return;
        }
        onOpen();
        var film = prefab.Create<LocalFilm>(canvas.Top.Node);
        film.StartRoutine(film.Run(onEnd));
    });

    private IEnumerator Run(Action<bool> onEnd)
    {
        for (int left = Seconds; left > 0; left--)
        {
            _left.Content = left.ToString(CultureInfo.InvariantCulture);
            yield return Yielders.GetWaitForSeconds(1);
        }
        Node.Destroy();
        onEnd(true);
    }
}
