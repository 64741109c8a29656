/*
 * Shows a list of rewards page by page and then sends them to their counters. OnOpen takes the
 * list and starts ShowPage, which has InitView fill the slots one after another, rests, and goes
 * on to the next page. After the last page the rewards are merged by name, the window closes, and
 * CounterSpotlight runs the flight outside it. Each slot is a MultipleRewardItem that serves again
 * on later pages, so it keeps its icons and effects and has to be hidden before it is filled anew.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Many rewards, five to a page; it needs no tap and closes by itself.</summary>
public sealed class MultipleRewardPopup : UIWin
{
    private const string Tag = "[MultipleRewardPopup]";
    private const float ItemInterval = 0.3f, PageRest = 1;
    /// <summary>
    /// _posList needs a row for each count up to this number, and the row for n rewards needs n
    /// places.
    /// </summary>
    private const int _pageCount = 5;

    /// <summary>From the upper left corner, by the number of rewards on the page.</summary>
    private static readonly Vec2[][] _posList =
    [
        [(320, -50)],
        [(160, -50), (480, -50)],
        [(106, -50), (320, -50), (533, -50)],
        [(106, -50), (320, -50), (533, -50), (320, -350)],
        [(106, -50), (320, -50), (533, -50), (190, -350), (450, -350)],
    ];

    /// <summary>Function cards are in the card panel already; no counter of theirs is on the screen.</summary>
    private static readonly string[] _filterName =
    [
        PropertyNames.FireCard, PropertyNames.StealCard, PropertyNames.ShieldCard,
        PropertyNames.TwoTimesGoldCard, PropertyNames.FiveTimesGoldCard, PropertyNames.TenTimesGoldCard,
    ];

    [Child("Panel/Slots")] private Node _slots = null!;

    /// <summary>A single reward is carried by the snoutkin alone.</summary>
    [Child("Panel/Podium")] private PrizePodium _podium = null!;
    [Child("Stage/Guests")] private Node _guests = null!;
    [Child("Panel/Heading/Ribbon/Title")] private Text _title = null!;
    [Child("Panel/Page")] private Text _pageText = null!;
    private List<MultipleRewardItem> _rewardList = [];
    private List<RewardItemData> _rewards = [];
    private int _page = 1, _totalPage = 1;

    private bool IsAlone => _rewards.Count == 1;

    protected override void OnAwake()
    {
        base.OnAwake();
        _rewardList = _slots.GetAllInChildren<MultipleRewardItem>();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Anything but such a list, null included, counts as no rewards: ShowPage then has no page
        // to show and goes straight to closing. The list is the caller's own, not a copy.
        _rewards = openParams as List<RewardItemData> ?? [];
        _podium.Node.SetActive(IsAlone);
        _guests.SetActive(!IsAlone);
        _title.Content = Language.GetText(IsAlone ? "Reward.Title.One" : "Reward.Title");
        if (IsAlone)
            _podium.Appear(_rewards[0]);
        // Rounds up: 5 rewards give 9 / 5 = 1 page, 11 give 15 / 5 = 3, and none give 0.
        _totalPage = (_rewards.Count + _pageCount - 1) / _pageCount;
        Debug.Log(StringUtils.Format("{0} _totalPage: {1}, _rewards.Count: {2}, value: {3}", Tag, _totalPage, _rewards.Count, (float)_rewards.Count / _pageCount));
        StartRoutine(ShowPage());
    }

    private IEnumerator ShowPage()
    {
        for (int i = 1; i <= _totalPage; i++)
        {
            _page = i;
            _pageText.Content = StringUtils.Format("{0}/{1}", _page, _totalPage);
            _pageText.Node.SetActive(_totalPage > 1);
            yield return InitView(_page);
            yield return Yielders.GetWaitForSeconds(PageRest);
        }
        var rewards = MergeForCollection(_rewards);
        CloseWithoutParam();
        // CoroutineProxy carries the flight because this window, which runs ShowPage, is closing.
        // Keep a yield from coming between the two calls, or the flight might not start.
        CoroutineProxy.Start(CounterSpotlight.Collect(rewards));
    }

    private IEnumerator InitView(int page)
    {
        // A page with fewer rewards would otherwise keep slots from the page before.
        HideSlots();
        var items = GetPageRewardList(page);
        for (int i = 0; i < items.Count; i++)
        {
            if (i < _rewardList.Count)
            {
                _rewardList[i].Node.SetActive(true);
                _rewardList[i].Node.AnchoredPosition = _posList[items.Count - 1][i];
                _rewardList[i].SetData(items[i], IsAlone ? _podium.Node : null);
            }
            // Waits after the last reward too, so a full page takes 5 * 0.3 s and then PageRest,
            // 2.5 s in all.
            yield return Yielders.GetWaitForSeconds(ItemInterval);
        }
    }

    private void HideSlots() => _rewardList.ForEach(static slot => slot.Node.SetActive(false));

    /// <param name="page">From 1.</param>
    public List<RewardItemData> GetPageRewardList(int page) => [.. _rewards.Skip(_pageCount * (page - 1)).Take(_pageCount)];

    /// <summary>What flies to the counters: each kind once, with its whole amount.</summary>
    public static List<RewardItemData> MergeForCollection(List<RewardItemData> rewards)
    {
        // Keeps the order in which each name first appears.
        var merged = new OrderedDictionary<string, RewardItemData>();
        foreach (var reward in rewards)
        {
            string name = PropertyUtils.GetPropertyName(reward.PropertyName, reward.SubKey);
            // The entry is an item of its own, so changing its amount leaves the reward on display
            // untouched. Filtered names never get an entry; if there are no others, the result is
            // empty.
            if (merged.TryGetValue(name, out var same))
                same.ModifyNum(reward.Num);
            else if (!_filterName.Contains(name))
                merged.Add(name, new RewardItemData(reward.PropertyName, reward.Num, reward.Num, reward.SubKey));
        }
        return [.. merged.Values];
    }
}

/// <summary>A place for one reward on a page.</summary>
public sealed class MultipleRewardItem : Component
{
    /// <summary>
    /// ShowEffect turns it into index -2, for which CreateSpine does nothing.
    /// </summary>
    private const int NoEffect = -1;

    [Child("Glow")] private Node _spine = null!;
    [Child("Reward")] private Node _rewardTrans = null!;
    [Child("Item")] private Template _rewardGo = null!;

    /// <summary>Effects for prizes that a feature ranks.</summary>
    [FromTemplate] private Template[] _spinePrefabList = [];
    /// <summary>
    /// By index in _spinePrefabList. Effects are switched off rather than destroyed, and used
    /// again.
    /// </summary>
    private readonly Dictionary<int, Node> _spineGoDict = [];
    private RewardPreviewItem? _rewardItem;

    /// <summary>Carries the reward when there is only one.</summary>
    [Child("Alone")] private Template _aloneGo = null!;
    private RewardPreviewItem? _aloneItem;

    protected override void Awake() => _spine.SetActive(false);

    /// <summary>
    /// Clears what the last reward lit, so that it does not shine behind the next one in this slot.
    /// </summary>
    protected override void OnDisable()
    {
        _spine.SetActive(false);
        foreach (var effect in _spineGoDict.Values)
            effect.SetActive(false);
    }

    public void SetData(RewardItemData itemData, Node? carrier = null)
    {
        // Each of the two icons is made when first needed and then kept. The other may not exist
        // yet, hence the null checks below.
        var item = carrier == null ? _rewardItem ??= _rewardGo.Create<RewardPreviewItem>(_rewardTrans) : _aloneItem ??= _aloneGo.Create<RewardPreviewItem>(_rewardTrans);
        _rewardItem?.Node.SetActive(carrier == null);
        _aloneItem?.Node.SetActive(carrier != null);
        item.SetItem(itemData);
        var icon = item.Node;
        if (carrier != null)
            icon.Position = carrier.Position;
        icon.Scale = 0;
        // Takes 0.25 s, less than ItemInterval, so one icon has settled before the next appears.
        // The effect starts when the icon is at its largest.
        Tween.Sequence(
            icon.ScaleTo(1.1f, 0.15f),
            Tween.Call(() => ShowEffect(carrier == null ? itemData.Priority : NoEffect)),
            icon.ScaleTo(0.9f, 0.05f),
            icon.ScaleTo(1, 0.05f));
        AudioPlayer.Play(AudioNames.RewardDisplayItemShow);
    }

    private void ShowEffect(int priority)
    {
        // Priorities 0 and 2 share the slot's own glow. Others count from 1: priority 1 takes
        // prefab 0, priority 3 takes prefab 2, and one without a prefab shows nothing.
        if (priority is 0 or 2)
            _spine.SetActive(true);
        else
            CreateSpine(priority - 1);
    }

    public void CreateSpine(int idx)
    {
        if (_spineGoDict.TryGetValue(idx, out var effect))
        {
            effect.SetActive(true);
            return;
        }
        if (idx < 0 || idx >= _spinePrefabList.Length)
            return;
        effect = _spinePrefabList[idx].Create(Node);
        effect.LocalPosition = (0, 60);
        // First among its siblings, so that the icon is drawn over it.
        effect.SetAsFirstSibling();
        _spineGoDict[idx] = effect;
    }
}
