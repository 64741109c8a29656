using System.Collections;

namespace Snoutkin.Client;

/// <summary>The star that a build earns and the words over a finished part.</summary>
public sealed class IslandAnimatMaker : Component
{
    private const int FlyOrder = 101;

    private bool _loadingBuildComplete;
    private GameAssetRequest? _buildCompleteRequest;

    /// <summary>From 0 to 0.99 in steps of a hundredth.</summary>
    public static float GetRandom() => Random.Shared.Next(100) * .01f;

    public Routine PlayStartEffect(IslandPartView partView) => StartRoutine(PlayObtainStar(partView));
    public Routine PlayPartBuildCompleteAnimat() => StartRoutine(PlayBuildAnimat());

    public IEnumerator PlayObtainStar(IslandPartView partView)
    {
        var star = new Node("Star", Node) { Scale = .8f };
        var image = star.Add<Image>();
        image.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, "UIMainStar");
        image.RaycastTarget = false;
        image.SetNativeSize();
        var start = Node.WorldToLocal(partView.MarkPosition);
        star.LocalPosition = start;
        var rest = new Vec2((2 * GetRandom() - 1) * 20, 20 + 20 * GetRandom());
        Vec2[] way = [start, new Vec2(start.X * .25f, Math.Max(start.Y, 0) + 300), rest];
        yield return Tween.Sequence(
            star.Follow(way, .6f, Ease.OutSine),
            star.LocalMoveTo(rest + (0, 20), .1f, Ease.OutSine),
            star.LocalMoveTo(rest, .4f, Ease.OutBounce),
            Tween.Wait(.7f),
            Tween.Call(() => FlyToCounter(star)),
            Tween.Wait(.3f));
    }

    private void FlyToCounter(Node star)
    {
        var canvas = star.Add<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, FlyOrder);
        Utils.DelayCall(static () => EventCenter.Invoke(EventNames.GotStar), .27f);
        star.LocalMoveTo(Node.WorldToLocal(UIMainMgr.Instance.GetStarCollectPosition()), .3f, Ease.InSine).OnEnd(() =>
        {
            AudioPlayer.Play("Assets/Audio/IslandBuild/IslandbuildGotStar");
            star.Destroy();
        });
    }

    public IEnumerator PlayBuildAnimat()
    {
        yield return Wait.While(() => _loadingBuildComplete);
        if (_buildCompleteRequest == null)
            yield return LoadBuildComplete();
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
        yield return Wait.Until(() => isFinished || !words.IsAlive());
        words.Destroy();
        UnloadBuildComplete();
    }

    private IEnumerator LoadBuildComplete()
    {
        _loadingBuildComplete = true;
        try
        {
            _buildCompleteRequest = GameAssetsManager.LoadAsset<Template>("Assets/IslandBuild/BuildCompleteAnimat");
            yield return Wait.Until(_buildCompleteRequest.IsLoadComplete);
        }
        finally
        {
            _loadingBuildComplete = false;
        }
    }

    private void UnloadBuildComplete()
    {
        _buildCompleteRequest?.Unload();
        _buildCompleteRequest = null;
    }

    protected override void OnDestroy() => UnloadBuildComplete();
}
