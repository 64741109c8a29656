/*
 * Fills the shared asset properties by coroutines. PreloadOnStartup brings the batch for the
 * login, LoadGameGlobalAsset the larger one for play, and LoadFunctionCardAssets a single cache
 * outside both. Every template goes through LoadAsset, which waits for its request and then calls
 * back; LoadPart builds on that, finds a component on the template and hands it to the code that
 * copies its fields. Each batch keeps one flag for running and one for done, and Forget clears all
 * four.
 */
using System.Collections;

namespace Snoutkin.Client;

// The batches. A second caller waits for the first; a template that is missing is logged and holds nobody up.
public sealed partial class GlobalAssets
{
    /// <summary>Heard under the finger: they must not come a moment late.</summary>
    private static readonly List<string> PromptSounds =
    [
        AudioNames.UIClick, AudioNames.UIClickOn, AudioNames.PanelShow, AudioNames.PanelHide, AudioNames.WheelButtonDown, AudioNames.WheelButtonUp,
        AudioNames.WheelButtonNotWork, AudioNames.WheelBetButtonClick, AudioNames.WheelRollStart, AudioNames.WheelRollEnd1, AudioNames.WheelEnergyUse,
        AudioNames.WheelPeg, AudioNames.WheelRest,
    ];

    private bool _isPreLoading, _isPreloaded;
    private bool _isLoadingGlobalAsset, _isLoadedGlobalAsset;

    /// <summary>Hands over the asset, or nothing when it cannot be loaded.</summary>
    public static IEnumerator LoadAsset<T>(string assetPath, Action<T?> OnFinish) where T : Asset
    {
        var request = GameAssetsManager.LoadAsset<T>(assetPath);
        yield return Wait.Until(request.IsLoadComplete);
        // An asset of another type becomes null in the cast, so the callback has to be ready for
        // null.
        OnFinish(request.GetAsset(0) as T);
    }

    /// <param name="isNeedInst">A living copy under the container; otherwise the template itself, to read from.</param>
    public IEnumerator LoadAssetToGO(string assetPath, Action<Node?> OnFinish, bool isNeedInst = false) =>
        LoadAsset<Template>(assetPath, template => OnFinish(isNeedInst ? template?.Create(Container) : template?.Original));

    /// <summary>
    /// A caller who comes while the batch is running only waits for it; otherwise PreLoadAssets
    /// runs, and ends at once when the batch is done.
    /// </summary>
    public IEnumerator PreloadOnStartup()
    {
        if (_isPreLoading)
            yield return Wait.While(() => _isPreLoading);
        else
            yield return CoroutineProxy.StartWithoutStop(PreLoadAssets());
    }

    public IEnumerator PreLoadAssets()
    {
        if (_isPreloaded)
            yield break;
        _isPreLoading = true;
        try
        {
            yield return LoadPart<LoginLoad>("Assets/Common/LoginLoad", part =>
                (curves, LoadingPrefab, CommonLoadingPrefab) = (part.curves, part.LoadingPrefab, part.CommonLoadingPrefab));
            // Set even when LoadPart found nothing and only logged it, so a missing template is
            // not asked for again.
            _isPreloaded = true;
        }
        finally
        {
            // This runs also when the body throws or the iterator is disposed halfway: if the flag
            // stayed true, those who wait on it would never go on.
            _isPreLoading = false;
        }
    }

    public IEnumerator LoadGameGlobalAsset()
    {
        if (_isLoadingGlobalAsset)
            yield return Wait.While(() => _isLoadingGlobalAsset);
        // Asked after the wait: a caller whose forerunner finished leaves here, one whose
        // forerunner broke off loads the batch himself.
        if (_isLoadedGlobalAsset)
            yield break;
        _isLoadingGlobalAsset = true;
        try
        {
            yield return LoadAsset<Template>("Assets/Guide/CGPanel", template => CGPanelPrefab = template);
            yield return LoadPart<PetCommonAssets>("Assets/Pet/PetCommonAssets", part => PetCommonRes = part);
            yield return LoadPart<GlobalAssetsPreLoad>("Assets/Common/GlobalAssets", TakeShared);
            AudioPlayer.Instance.PreloadAudio(PromptSounds);
            _isLoadedGlobalAsset = true;
        }
        finally
        {
            _isLoadingGlobalAsset = false;
        }
    }

    private static IEnumerator LoadPart<T>(string path, Action<T> take) where T : Component => LoadAsset<Template>(path, template =>
    {
        if (template?.Get<T>() is { } part)
            Log.Guard(() => take(part), path);
        else
            Debug.LogError($"[GlobalAssets] {path} is missing or has no {typeof(T).Name}");
    });

    private void TakeShared(GlobalAssetsPreLoad part)
    {
        (CommonAtlas, CocosCommon, StoreAtlas, WheelCommonAtlas) = (part.CommonAtlas, part.CocosCommon, part.StoreAtlas, part.WheelCommonAtlas);
        (AvatarAtlas, IslandEffect, ActivityIconAtlas) = (part.AvatarAtlas, part.IslandEffect, part.ActivityIconAtlas);
        (ClanIconAtlas, UniveralAtlas) = (part.ClanIconAtlas, part.UniveralAtlas);
        (IslandDamageSmoke, CommonMoneyTextPrefab) = (part.IslandDamageSmoke, part.CommonMoneyTextPrefab);
        (BottomTipPrefab, PopupTipPrefab, LogoutLoadingPrefab) = (part.BottomTipPrefab, part.PopupTipPrefab, part.LogoutLoadingPrefab);
        RewardPreviewDetailTipsPrefab = part.RewardPreviewDetailTipsPrefab;
        // These two become living copies under the container, while the fields above are taken
        // over as they are. Without a template the property is null.
        RewardAssets = part.RewardAssets?.Create<SpriteCache>(Container);
        ScoreIconAssets = part.ScoreIconAssets?.Create<SpriteCache>(Container);
    }

    /// <summary>
    /// Asks for a living copy because ObjectCache fills its dictionaries in Awake. When the load
    /// fails, the property becomes null.
    /// </summary>
    public IEnumerator LoadFunctionCardAssets() =>
        LoadAssetToGO("Assets/Common/FunctionCardAssets", copy => FunctionCardAssets = copy?.Get<ObjectCache>(), isNeedInst: true);

    /// <summary>A new process, as tests see it.</summary>
    internal void Forget() => (_isPreLoading, _isPreloaded, _isLoadingGlobalAsset, _isLoadedGlobalAsset) = (false, false, false, false);
}
