using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The mascot's show, over everything, with the seconds that are left. It ends by itself.</summary>
public sealed class LocalFilm : Component
{
    private const string PrefabPath = "Assets/SceneSubsidy/LocalFilm";
    private const int Seconds = 6;

    [Child("Left/Text")] private Text _left = null!;
    [Child("Close")] private Button _close = null!;

    /// <param name="onOpen">Called when the film is on the screen.</param>
    /// <param name="onEnd">Gets whether it was seen to its end.</param>
    /// <param name="onFail">Called when there is no film to show.</param>
    public static void Play(Action onOpen, Action<bool> onEnd, Action onFail) => GameAssetsManager.LoadAsset<Template>(PrefabPath, assets =>
    {
        if (assets.FirstOrDefault() is not { } prefab || Global.Canvas is not { } canvas)
        {
            onFail();
            return;
        }
        onOpen();
        var film = prefab.Create<LocalFilm>(canvas.Top.Node);
        film._close.OnClick += () => film.End(() => onEnd(false));
        film.StartRoutine(film.Run(() => onEnd(true)));
    });

    /// <summary>Whoever closes it early gets nothing for it.</summary>
    private void End(Action tell)
    {
        if (!this.IsAlive())
            return;
        Node.Destroy();
        tell();
    }

    private IEnumerator Run(Action onEnd)
    {
        for (int left = Seconds; left > 0; left--)
        {
            _left.Content = left.ToString(CultureInfo.InvariantCulture);
            yield return Yielders.GetWaitForSeconds(1);
        }
        End(onEnd);
    }
}
