/*
 * Plays two effects for a building site: a star that flies from a part, and words that appear when
 * a part is finished. The words come from a template that is loaded on demand, shown until their
 * clip ends, and then destroyed and unloaded. A request field and a loading flag keep a second
 * call from starting another load during the first.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The star that a build earns and the words over a finished part.</summary>
public sealed class IslandAnimatMaker : Component
{
    private bool _loadingBuildComplete;
    private GameAssetRequest? _buildCompleteRequest;

    /// <summary>From 0 to 0.99 in steps of a hundredth.</summary>
    public static float GetRandom() => Random.Shared.Next(100) * .01f;

    public Routine PlayStartEffect(IslandPartView partView) => StartRoutine(PlayObtainStar(partView));
    public Routine PlayPartBuildCompleteAnimat() => StartRoutine(PlayBuildAnimat());

    public IEnumerator PlayObtainStar(IslandPartView partView) =>
        StarFlight.Play(Node, Node.WorldToLocal(partView.MarkPosition), scale: .8f, restSeconds: .7f);

    public IEnumerator PlayBuildAnimat()
    {
        yield return Wait.While(() => _loadingBuildComplete);
        if (_buildCompleteRequest == null)
            yield return LoadBuildComplete();
        // A failed load ends here without words, and the request is released so that the next call
        // tries again.
        if (_buildCompleteRequest?.GetAsset(0) is not Template template)
        {
            UnloadBuildComplete();
            yield break;
        }
        var words = template.Create(Node);
        words.LocalPosition = new Vec2(0, 280);
        bool isFinished = false;
        if (words.Get<IslandPartBuildCompleteAnimat>() is { } animat)
            animat.FinishCallback = () => isFinished = true;
        // Words destroyed from elsewhere never report their end, so their death ends the wait too.
        yield return Wait.Until(() => isFinished || !words.IsAlive());
        words.Destroy();
        UnloadBuildComplete();
    }

    private IEnumerator LoadBuildComplete()
    {
        _loadingBuildComplete = true;
        try
        {
            // The request is stored before it has loaded, so the field alone doesn't tell that the
            // template is ready; the flag does.
            _buildCompleteRequest = GameAssetsManager.LoadAsset<Template>("Assets/IslandBuild/BuildCompleteAnimat");
            yield return Wait.Until(_buildCompleteRequest.IsLoadComplete);
        }
        finally
        {
            // If the flag stayed set after an exception, later calls would wait forever.
            _loadingBuildComplete = false;
        }
    }

    private void UnloadBuildComplete()
    {
        _buildCompleteRequest?.Unload();
        // Clearing the field makes a repeated unload harmless and the next play load afresh.
        _buildCompleteRequest = null;
    }

    protected override void OnDestroy() => UnloadBuildComplete();
}
