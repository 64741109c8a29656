using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Opens a box of all kinds of things: first what is counted, then cards, and wild cards at the end.</summary>
public sealed class LuckyBoxRewardPanel : UIGuardCardBoxAnimation
{
    private const int RewardLineCount = 3, RowsInSight = 3;
    private const float Border = 20;
    private const string SeasonKey = "luckybox";
    private static readonly Vec2 Spacing = (176, 168);

    [Child("Items")] private ScrollView _rewardsView = null!;
    [Child("Items")] private RectClip _rewardsClip = null!;
    [Child("Items/Content")] private Node _rewardsContainer = null!;
    [Child("Item")] private Template _rewardItemPrefab = null!;
    private List<RewardItemData> _propsList = [], _magicCardList = [], _gainedMagicCards = [];
    private string _skin = "";

    protected override string LogTag => "[LuckyBoxRewardPanel]";

    protected override RewardData? RewardOf(object? openParams) => (openParams as RewardDisplayInfo)?.RewardData;

    protected override int ExtraNumOf(int boxId) => 0;

    /// <summary>What is known of a box before it shows: here its look.</summary>
    protected override IEnumerator CardNumOf(int boxId, Action<int> callback)
    {
        callback(0);
        _skin = "";
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinGuardCardLuckyConfigAry>(ConfigKeys.SnoutkinGuardCardLuckyConfig,
            table => _skin = table.Ary.FirstOrDefault(row => row.ID == boxId)?.Skin ?? "");
    }

    /// <summary>A look with a name of its own is drawn by the content server.</summary>
    protected override bool IsBuiltIn(int boxId) => _skin.Length == 0 || _skin == boxId.ToString(CultureInfo.InvariantCulture) || !FileNames.IsPlain(_skin);
    protected override string BuiltInBox(int boxId) => PathOf(boxId);
    protected override (string Bundle, string Data) RemoteBox(int boxId) =>
        ("remote_luckybox_" + _skin.ToLowerInvariant(), StringUtils.Format("Remote/LuckyBox/{0}/LuckyBox_SkeletonData", _skin));

    /// <summary>A box without a look of its own takes that of the season, if it can be had.</summary>
    protected override IEnumerator LoadBox(int boxId)
    {
        Wear(null);
        yield return base.LoadBox(boxId);
        string season = SkinUIMgr.Instance.GetSkinName(SeasonKey);
        if (!IsBuiltIn(boxId) || !FileNames.IsPlain(season))
            yield break;
        string bundle = "remote_luckybox_" + season.ToLowerIgnoreLocation();
        if (GameAssetsManager.Instance.GetLoadedAssetBundle(bundle) == null)
            yield return GameAssetsManager.Instance.LoadAssetBundle(bundle);
        Wear(GameAssetsManager.Instance.GetLoadedAssetBundle(bundle)?.assetBundle.Load<SpriteAtlas>("LuckyBox_Material"));
    }

    /// <summary>A box that is about to be found opens without a wait.</summary>
    public static void PreloadLuckBox(int boxId) => GameAssetsManager.LoadAsset<Template>(PathOf(boxId));

    private static string PathOf(int boxId) =>
        "Assets/LuckyBox/LuckyBox" + (boxId == 0 ? LuckyBoxMgr.DefaultBoxId : boxId).ToString(CultureInfo.InvariantCulture);

    protected override void OnBoxOpened(RewardItemData box)
    {
        _magicCardList = box.InnerRewardList.FindAll(static item => RewardMgr.IsMagicCardType(item.PropertyName));
        _propsList = box.InnerRewardList.FindAll(static item =>
            !RewardMgr.IsMagicCardType(item.PropertyName) && item.PropertyName is not (PropertyNames.GuardCard or PropertyNames.GuardCardBox));
    }

    /// <summary>What is counted, new cards, the others, wild cards.</summary>
    protected override IEnumerator ShowContents()
    {
        if (_propsList.Count > 0)
        {
            yield return ShowRewards(_propsList);
            yield return CommonAnimationHelper.Instance.PlayCollectEffect(_propsList);
        }
        yield return base.ShowContents();
        if (_magicCardList.Count == 0)
            yield break;
        yield return StoreCards();
        yield return ShowRewards(_magicCardList);
        _gainedMagicCards.AddRange(_magicCardList);
    }

    /// <summary>Rows of three, the last ones in sight, until the player has seen them.</summary>
    private IEnumerator ShowRewards(List<RewardItemData> rewards)
    {
        int rows = (rewards.Count + RewardLineCount - 1) / RewardLineCount, left = rewards.Count;
        _rewardsView.Node.SetActive(true);
        _rewardsClip.Enabled = rows > RowsInSight;
        // A few things lie in the middle of the light.
        float height = rows * Spacing.Y + 2 * Border, top = MathF.Max(0, (_rewardsView.Node.Height - height) / 2);
        _rewardsContainer.Height = height + top;
        _rewardsView.VerticalNormalizedPosition = 1;
        List<RewardDisplayItem> items = [];
        for (int i = 0; i < rewards.Count; i++)
        {
            int row = i / RewardLineCount, inRow = Math.Min(RewardLineCount, rewards.Count - row * RewardLineCount);
            var item = _rewardItemPrefab.Create<RewardDisplayItem>(_rewardsContainer);
            item.Node.Position = BoxPlace;
            item.SetRewardItemData(rewards[i]);
            item.PlayAppearAnimat(new Vec2(i % RewardLineCount - (inRow - 1) / 2f, -row - .5f) * Spacing - (0, Border + top), i * 0.1f, () => left--);
            items.Add(item);
        }
        if (rows > RowsInSight)
            _rewardsView.ScrollTo(0, rewards.Count * 0.1f);
        yield return Wait.Until(() => left <= 0 || IsHurried);
        items.ForEach(static item => item.AppearNow());
        yield return WaitForTap();
        _rewardsContainer.DestroyChildren(now: true);
        _rewardsView.Node.SetActive(false);
    }

    /// <summary>Wild cards have a show of their own.</summary>
    protected override IEnumerator CloseWin()
    {
        yield return base.CloseWin();
        var cards = _gainedMagicCards;
        _gainedMagicCards = [];
        if (cards.Count > 0)
            new RewardDisplayInfo(new RewardData(cards)).Display();
    }
}
