using System.Collections;

namespace Snoutkin.Client;

/// <summary>The loudest moments of the game: light, streamers and cheers over what has just been reached. They take no taps and go by themselves.</summary>
public sealed class Jubilee : Component
{
    private const string PrefabPath = "Assets/Reward/Jubilee";
    private const float ShineSeconds = .4f, StaySeconds = 3, FadeSeconds = .6f;

    [Child("Flash")] private Image _flash = null!;
    [Child("Light")] private Node _light = null!;
    [Child("Headline")] private Node _headline = null!;
    [Child("Headline/Text")] private Text _text = null!;

    /// <param name="headline">What has been won, in large letters; nothing where the screen says it already.</param>
    /// <param name="lower">How far below its usual place the headline stands.</param>
    /// <param name="hasFanfare">Not where the moment has a fanfare of its own.</param>
    public static Routine Show(string headline = "", float lower = 0, bool hasFanfare = true) => CoroutineProxy.Start(Celebrate(headline, lower, hasFanfare));

    private static IEnumerator Celebrate(string headline, float lower, bool hasFanfare)
    {
        var request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
        Jubilee? jubilee = null;
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is not Template template || Global.Canvas is not { } canvas)
                yield break;
            jubilee = template.Create<Jubilee>(canvas.Info.Node);
            if (hasFanfare)
                AudioPlayer.Play(AudioNames.Jubilee);
            jubilee._headline.LocalPosition -= (0, lower);
            jubilee.Shine(headline);
            yield return Yielders.GetWaitForSeconds(StaySeconds);
            yield return jubilee.Node.GetOrAdd<Group>().FadeTo(0, FadeSeconds);
        }
        finally
        {
            if (jubilee.IsAlive())
                jubilee.Node.Destroy();
            request.Unload();
        }
    }

    private void Shine(string headline)
    {
        _flash.FadeTo(0, ShineSeconds);
        _light.Scale = .2f;
        _light.ScaleTo(1, ShineSeconds, Ease.OutSine);
        _headline.SetActive(headline.Length > 0);
        _text.Content = headline;
        _headline.Scale = 0;
        Tween.Sequence(Tween.Wait(.2f), _headline.ScaleTo(1.25f, .25f, Ease.OutSine), _headline.ScaleTo(.95f, .12f), _headline.ScaleTo(1, .12f));
    }
}
