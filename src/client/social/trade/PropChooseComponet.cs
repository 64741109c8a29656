using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Whose thing is chosen.</summary>
public enum PropChooseSource { None, Send, Self, Friend }

/// <summary>One thing that can be chosen, and how many of it the player has.</summary>
public sealed record TradePropItemData(string propKey, int propSubKey, int propNum, int friendSendNum = 0)
{
    /// <summary>All of them were gifts; those are not passed on.</summary>
    public bool IsFriendSend => propNum >= 1 && friendSendNum >= propNum;

    /// <summary>Players know puzzle pieces by their numbers. Beside a fruit it would read as an amount.</summary>
    public bool IsNumbered => propKey == PropertyNames.PuzzlePiece;

    public RewardItemData ToReward(long num) => new(PropertyUtils.GetPropertyName(propKey, propSubKey), num, num);
}

/// <summary>Shows the chosen thing, or a question mark, and lets the player choose.</summary>
public sealed class PropChooseComponet : Component
{
    private const int PuzzleMax = 9, CoinMinerMax = 6;

    [Child("Open/Chosen/Tag")] private Node _choosePropTag = null!;
    [Child("Open/Chosen/Tag/Text")] private Text _choosePropIdText = null!;
    [Child("Left")] private Text _leftPropNumText = null!;
    [Child("Open")] private Button _showChoosePanelBtn = null!;
    [Child("Open")] private Image _openPlate = null!;
    [Child("Open/Question")] private Node _questionGo = null!;
    [Child("Open/Chosen")] private Node _choosePropImg = null!;
    [Child("Open/Chosen/Item")] private RewardPreviewItem _rewardPreviewItem = null!;
    [Child("Choices")] private UITradePropChoose _tradePropChoosePanel = null!;

    private List<TradePropItemData> _tradePropItemDataList = [];
    private TradeSource _tradeSrc;
    private PropChooseSource _propChooseSrc;
    private int _otherPropId;

    /// <summary>0 as long as nothing is chosen.</summary>
    public int choosePropId { get; private set; }
    public Action? chooseCallback { get; set; }

    protected override void Awake()
    {
        _tradePropChoosePanel.Node.SetActive(false);
        _showChoosePanelBtn.OnClick += ShowChoosePanel;
    }

    private void Take(TradeSource tradeSrc, PropChooseSource chooseSrc)
    {
        (_tradeSrc, _propChooseSrc) = (tradeSrc, chooseSrc);
        string key = TradeSystemMgr.GetTradePropertyKey(tradeSrc);
        var gifts = tradeSrc == TradeSource.IndentMission ? IndentMissionMgr.Instance.tradeData : null;
        int count = tradeSrc switch { TradeSource.IndentMission => IndentMissionMgr.Instance.PropKindCount, TradeSource.CoinMiner => CoinMinerMax, TradeSource.Puzzle => PuzzleMax, _ => 0 };
        _tradePropItemDataList = [.. Enumerable.Range(1, count).Select(item => new TradePropItemData(key, item, TradeSystemMgr.GetPropNum(tradeSrc, item, true), gifts?.GetFriendSendCount(item) ?? 0))];
        _leftPropNumText.Content = "";
    }

    /// <summary>For something new: anything can be chosen.</summary>
    public void Init(TradeSource tradeSrc, PropChooseSource chooseSrc, int otherPropId)
    {
        Take(tradeSrc, chooseSrc);
        _otherPropId = otherPropId;
        Show(0);
        _openPlate.RaycastTarget = true;
    }

    /// <summary>For an offer that stands: nothing can be changed.</summary>
    public void SetPropItem(TradeSource tradeSrc, PropChooseSource chooseSrc, int selectPropId, TradeType tradeType)
    {
        Take(tradeSrc, chooseSrc);
        Show(selectPropId);
        _openPlate.RaycastTarget = false;
        if (chooseSrc != PropChooseSource.Self || tradeType != TradeType.TradeRecv)
            return;
        int left = TradeSystemMgr.GetPropNum(tradeSrc, selectPropId);
        string text = StringUtils.FormatLanguage("TradeSys.leftPropNum", left);
        _leftPropNumText.Content = left <= 1 ? $"<color=#FF0000>{text}</color>" : text;
    }

    /// <summary>What the other side gives cannot be asked for as well.</summary>
    public void SetChoosePropId(int id) => _otherPropId = id;

    private void Show(int id)
    {
        var item = _tradePropItemDataList.ElementAtOrDefault(id - 1);
        choosePropId = item == null ? 0 : id;
        _choosePropIdText.Content = choosePropId.ToString(CultureInfo.InvariantCulture);
        _questionGo.SetActive(item == null);
        _choosePropImg.SetActive(item != null);
        _choosePropTag.SetActive(item is { IsNumbered: true });
        if (item != null)
            _rewardPreviewItem.SetItem(item.ToReward(item.propNum));
    }

    private void ShowChoosePanel()
    {
        // The choices lie over the other chooser.
        Node.SiblingIndex = Node.Parent!.Children.Count() - 1;
        _tradePropChoosePanel.SetCallback(ChooseCallback);
        _tradePropChoosePanel.Show(_tradePropItemDataList, _propChooseSrc, _otherPropId, TradeSystemMgr.GetTradePropertyName(_tradeSrc));
    }

    private void ChooseCallback(int id)
    {
        Show(id);
        chooseCallback?.Invoke();
        _tradePropChoosePanel.Hide();
    }
}
