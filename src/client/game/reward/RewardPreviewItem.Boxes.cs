/*
 * Draws lucky boxes and season boxes, whose skins may have to be downloaded before they can be
 * shown. A usual picture or a placeholder stands in where the skin's bundle is not on the device;
 * FetchBundle then gets the bundle and LoadOwn loads the asset from it. Each wait carries the
 * number that _draw had when it began, and IsStillShown compares the two before anything is
 * changed, because the item may show another reward by then.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// Boxes: their skins come as bundles of their own, and the server knows what is in them.
public partial class RewardPreviewItem
{
    /// <summary>What a box looks like until its own picture is here.</summary>
    private const int LuckyBoxPlaceholder = 202, SeasonBoxPlaceholder = 1;
    private const int Attempts = 3;

    private GameAssetRequest? _request;

    private static SnoutkinGuardCardLuckyConfig? RowOf(SnoutkinGuardCardLuckyConfigAry? table, int boxId) => table?.Ary.FirstOrDefault(row => row.ID == boxId);

    /// <summary>On early islands a box is still the older reward that its row names.</summary>
    private void GetLuckyConfig(RewardItemData item)
    {
        // Raising the number here already makes answers for the previous reward stale while the
        // table is on its way. SetIcon raises it once more when the drawing begins.
        int draw = ++_draw;
        CoroutineProxy.Start(ConfigCenterMgr.Instance.RequestConfig<SnoutkinGuardCardLuckyConfigAry>(ConfigKeys.SnoutkinGuardCardLuckyConfig, table =>
        {
            if (!IsStillShown(draw))
                return;
            if (RowOf(table, item.SubKey) is { OldReward: { } old } row && Global.UserData.IslandData.IslandId < row.MinOrbelleID)
                SetItem(new RewardItemData(old));
            else
                SetIcon(item);
        }, () => SetIconUnless(draw, item)));
    }

    private void SetIconUnless(int draw, RewardItemData item)
    {
        if (IsStillShown(draw))
            SetIcon(item);
    }

    internal void SetLuckyBoxIcon(RewardItemData item)
    {
        int draw = _draw;
        CoroutineProxy.Start(RewardMgr.Instance.GetLuckyBoxData(item.SubKey, reply =>
        {
            // Only the reward's data is replaced here, with the box as the server describes it;
            // the picture comes from the skin below, and neither waits for the other.
            if (reply is { Head.Code: 0, Box: { } box } && IsStillShown(draw))
                RewardItemData = new RewardItemData(box);
        }));
        string skinId = RowOf(ConfigCenterMgr.Instance.GetConfig<SnoutkinGuardCardLuckyConfigAry>(ConfigKeys.SnoutkinGuardCardLuckyConfig), item.SubKey)?.Skin ?? "";
        // A box without a row or skin, or whose skin is just its own number, has no bundle to
        // fetch and keeps the usual picture.
        if (!IsPlainName(skinId) || skinId == item.SubKey.ToString(CultureInfo.InvariantCulture))
        {
            SetIconSprite();
            return;
        }
        string bundle = "remote_luckybox_" + skinId.ToLowerIgnoreLocation();
        Debug.Log($"{Tag} skinId:{skinId},boxSkinName:{bundle}");
        if (!AssetBundleManager.Instance.IsFileExist(bundle))
            SetIconSprite(PropertyUtils.GetPropertySprite(PropertyNames.LuckyBox, LuckyBoxPlaceholder));
        // This runs for a bundle that is already here too, as FetchBundle then answers at once.
        // The bundle's name is in lower case, but the path inside keeps the skin's own spelling.
        CoroutineProxy.Start(DownLoadLuckyBoxSkin(bundle, skinId, draw));
    }

    private IEnumerator DownLoadLuckyBoxSkin(string bundle, string skinId, int draw)
    {
        bool isHere = false;
        yield return FetchBundle(bundle, ok => isHere = ok);
        if (isHere && IsStillShown(draw))
            yield return LoadOwn<Sprite>($"Remote/LuckyBox/{skinId}/LuckyBox_{skinId}", sprite => ShowLate(sprite, draw));
    }

    internal void SetSeasonBoxIcon(int id)
    {
        // A picture among the loaded reward assets makes the download needless.
        if (Global.Assets.RewardAssets?.Get(PropertyUtils.GetPropertyName(PropertyNames.SeasonBox, id)) != null)
        {
            SetIconSprite();
            return;
        }
        SetIconSprite(PropertyUtils.GetPropertySprite(PropertyNames.SeasonBox, SeasonBoxPlaceholder));
        CoroutineProxy.Start(DownLoadSeasonBoxSkin(id, _draw));
    }

    private IEnumerator DownLoadSeasonBoxSkin(int id, int draw)
    {
        bool isHere = false;
        yield return FetchBundle("remote_seasonbox_" + id, ok => isHere = ok);
        if (!isHere || !IsStillShown(draw))
            yield break;
        Template? template = null;
        yield return LoadOwn<Template>($"Remote/SeasonBox/{id}/SeasonBoxPrefab", loaded => template = loaded);
        // The number is checked first, since InstantiateIconPrefab would put its node beside an
        // icon that now shows something else. Only when there is no template does the plain sprite
        // get its turn.
        if (!IsStillShown(draw) || InstantiateIconPrefab(template, "SeasonBox_") != null)
            yield break;
        yield return LoadOwn<Sprite>($"Remote/SeasonBox/{id}/SeasonBox_{id}", sprite => ShowLate(sprite, draw));
    }

    private static IEnumerator FetchBundle(string name, Action<bool> onEnd)
    {
        if (AssetBundleManager.Instance.IsFileExist(name))
        {
            onEnd(true);
            yield break;
        }
        bool? isHere = null;
        // Null means no answer yet, and ??= keeps the first answer if the callback comes more than
        // once.
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name, ok => isHere ??= ok, retryTimes: Attempts));
        yield return Wait.Until(() => isHere != null);
        onEnd(isHere == true);
    }

    /// <summary>The icon holds on to the last thing that it loaded.</summary>
    private IEnumerator LoadOwn<T>(string path, Action<T?> onEnd) where T : Asset
    {
        _request?.Unload();
        // The local variable keeps this coroutine on its own request, as a later load may replace
        // the field during the wait.
        var request = _request = GameAssetsManager.LoadAsset<T>(path);
        yield return Wait.Until(request.IsLoadComplete);
        onEnd(request.GetAsset(0) as T);
    }

    /// <summary>It comes from a table and becomes part of a path.</summary>
    private static bool IsPlainName(string name) =>
        name.Length > 0 && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');
}
