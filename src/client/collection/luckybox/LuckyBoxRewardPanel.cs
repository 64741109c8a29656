using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Opens a box of all kinds of things: first what is counted, then cards, and wild cards at the end.</summary>
public sealed class LuckyBoxRewardPanel : UIGuardCardBoxAnimation
{
    private const int RewardLineCount = 3;
    private static readonly Vec2 Spacing = (176, 168);

    [Child("Items")] private Node _rewardsContainer = null!;
    [Child("Item")] private Template _rewardItemPrefab = null!;
    private List<RewardItemData> _propsList = [], _magicCardList = [];

    protected override string LogTag => "[LuckyBoxRewardPanel]";

    protected override RewardData? RewardOf(object? openParams) => (openParams as RewardDisplayInfo)?.RewardData;

    /// <summary>Also those in card boxes inside.</summary>
    protected override List<RewardItemData> CardsOf(RewardItemData box) =>
    [
        .. box.InnerRewardList.SelectMany(static item => item.PropertyName == PropertyNames.GuardCardBox ? item.InnerRewardList : [item])
            .Where(static item => item.PropertyName == PropertyNames.GuardCard),
    ];

    protected override int ExtraNumOf(int boxId) => 0;

    protected override IEnumerator CardNumOf(int boxId, Action<int> callback)
    {
        callback(0);
        yield break;
    }

    protected override bool IsBuiltIn(int boxId) => true;
    protected override string BuiltInBox(int boxId) => PathOf(boxId);

    /// <summary>A box that is about to be found opens without a wait.</summary>
    public static void PreloadLuckBox(int boxId) => GameAssetsManager.LoadAsset<Template>(PathOf(boxId));

    private static string PathOf(int boxId) =>
        "Assets/LuckyBox/LuckyBox" + (boxId == 0 ? LuckyBoxMgr.DefaultBoxId : boxId).ToString(CultureInfo.InvariantCulture);

    protected override void OnBoxOpened(RewardItemData box)
    {
        _magicCardList.AddRange(box.InnerRewardList.FindAll(static item => RewardMgr.IsMagicCardType(item.PropertyName)));
        _propsList = box.InnerRewardList.FindAll(static item =>
            !RewardMgr.IsMagicCardType(item.PropertyName) && item.PropertyName is not (PropertyNames.GuardCard or PropertyNames.GuardCardBox));
    }

    protected override IEnumerator ShowContents()
    {
        if (_propsList.Count > 0)
        {
            yield return ShowRewards();
            yield return WaitForTap();
            _rewardsContainer.DestroyChildren(now: true);
            yield return CommonAnimationHelper.Instance.PlayCollectEffect(_propsList);
        }
        yield return base.ShowContents();
    }

    private IEnumerator ShowRewards()
    {
        int left = _propsList.Count;
        for (int i = 0; i < _propsList.Count; i++)
        {
            var item = _rewardItemPrefab.Create<RewardDisplayItem>(_rewardsContainer);
            item.Node.LocalPosition = (0, -435);
            item.SetRewardItemData(_propsList[i]);
            int row = i / RewardLineCount, inRow = Math.Min(RewardLineCount, _propsList.Count - row * RewardLineCount);
            item.PlayAppearAnimat(new Vec2(i % RewardLineCount - (inRow - 1) / 2f, -row) * Spacing, i * 0.1f, () => left--);
        }
        yield return Wait.Until(() => left <= 0);
    }

    /// <summary>Wild cards have a show of their own.</summary>
    protected override IEnumerator CloseWin()
    {
        yield return base.CloseWin();
        var cards = _magicCardList;
        _magicCardList = [];
        if (cards.Count > 0)
            new RewardDisplayInfo(new RewardData(cards)).Display();
    }
}
