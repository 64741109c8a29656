/*
 * Shows the pieces of one kind in a grid and reports the tapped one. SetCallback stores the
 * receiver; Show rebuilds the items and sizes the panel to fit. Each TradePropChooseItem decides
 * by side, count and origin whether a tap reaches that receiver.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>All things of a kind, grey where they cannot be chosen.</summary>
public sealed class UITradePropChoose : Component
{
    [Child("Items/Item")] private Template _propItemGo = null!;
    [Child("Items")] private Node _choosePanelPropGo = null!;
    private const int Columns = 3;
    private const float RowHeight = 108, Margin = 32;

    [Child("Around")] private Button _hidePanelAreaBtn = null!;
    private readonly List<Node> _tradeItemGoList = [];
    private Action<int>? _chooseCallbck;

    protected override void Awake() => _hidePanelAreaBtn.OnClick += Hide;

    public void SetCallback(Action<int> choose) => _chooseCallbck = choose;

    public void Show(List<TradePropItemData> list, PropChooseSource side, int otherPropId, string name)
    {
        Clear();
        Node.SetActive(true);
        foreach (var data in list)
        {
            var item = _propItemGo.Create<TradePropChooseItem>(_choosePanelPropGo)!;
            // The callback is looked up at the tap, so one set after Show still counts.
            item.InitData(data, id => _chooseCallbck?.Invoke(id), side, otherPropId, name);
            _tradeItemGoList.Add(item.Node);
        }
        // Rounds up to whole rows: 7 items make (7 + 2) / 3 = 3 rows and a height of 32 + 324 =
        // 356; an empty list leaves the margin alone.
        Node.SetSize((Node.Width, Margin + RowHeight * ((list.Count + Columns - 1) / Columns)));
    }

    public void Hide() => Node.SetActive(false);

    /// <summary>
    /// Switches its own node off too, so that the panel does not come back open and empty when a
    /// disabled parent is enabled again.
    /// </summary>
    protected override void OnDisable()
    {
        Hide();
        Clear();
    }

    private void Clear()
    {
        foreach (var item in _tradeItemGoList)
            item.Destroy();
        _tradeItemGoList.Clear();
    }
}

/// <summary>One of them.</summary>
public sealed class TradePropChooseItem : Component
{
    [Child("Tag")] private Node _tag = null!;
    [Child("Tag/Text")] private Text _propIdText = null!;
    [Child("Piece/Num")] private Text _propNumText = null!;
    [Child("Piece")] private RewardPreviewItem _propPreviewItem = null!;
    private Button _propBtn = null!;

    protected override void Awake() => _propBtn = Get<Button>()!;

    public void InitData(TradePropItemData item, Action<int> callback, PropChooseSource side, int otherChoosePropId, string name)
    {
        // With 5 chosen on the other side, item 5 is taken here. For Send there is no other side,
        // so nothing is.
        bool isFriends = side == PropChooseSource.Friend, isTaken = side != PropChooseSource.Send && item.propSubKey == otherChoosePropId;
        _propIdText.Content = item.propSubKey.ToString(CultureInfo.InvariantCulture);
        _tag.SetActive(item.IsNumbered);
        _propPreviewItem.SetItem(item.ToReward(item.propNum));
        _propNumText.Node.SetActive(!isFriends);
        // A piece that a friend gave cannot be passed on, whatever its count.
        bool isSpare = item is { propNum: > 0, IsFriendSend: false };
        Utils.SetGreyStatusRecursively(Node, !isTaken && (isFriends || isSpare));
        // Adds a handler at every call, so InitData may run only once per item; Show keeps to this
        // by creating new ones.
        _propBtn.OnClick += () =>
        {
            if (isTaken)
                return;
            // A friend's pieces can be asked for whatever their count. On the own side, origin
            // goes before count in the tip: a gift with count 0 is reported as a gift.
            if (isFriends || isSpare)
                callback(item.propSubKey);
            else
                TopTip.Show(StringUtils.FormatLanguage(item.IsFriendSend ? "TradeSys.TopTip.fromFriend" : "TradeSys.TopTip.notEnough", name), 2);
        };
    }
}
