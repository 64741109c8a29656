using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Keeps the player's coin miner: the mine, the tools and finds, what they buy, and who dug deepest.</summary>
public sealed partial class CoinMinerMgr : MonoSingleton<CoinMinerMgr>
{
    private const int ClanModule = 4;

    public CoinMinerData Data { get; } = new();

    /// <summary>A trade has come that nobody has looked at.</summary>
    public bool HadMessage { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.CoinMinerTradeEvent, OnTradeEvent),
        (EventNames.ClanDonateMsgUpdate, OnClanDonate),
    ];

    private static ActivityData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner);

    private void OnEnterMainScene(object? _) => StartRoutine(LoadConfig());

    /// <summary>An open window shows the mark itself, and asks the server for the new counts.</summary>
    private void OnTradeEvent(object? _)
    {
        HadMessage = true;
        if (UIManager.Instance is not { } windows || windows.GetTopWinID() == WinID.CoinMinerPopup)
            return;
        OnShowRedDotHandle();
        StartRoutine(RequestCoinMinerInfo(null));
    }

    private void OnClanDonate(object? message)
    {
        if (JsonUtils.GetInt(message as JObject, "module") != ClanModule)
            return;
        HadMessage = true;
        OnShowRedDotHandle();
    }

    public RewardItemData? GetPropItem(string propsName)
    {
        var item = Data.propsList.Find(item => item.PropertyName == propsName);
        item?.SetNum(GetPropNumById(propsName));
        return item;
    }

    public int GetPropNumById(string pId) => Global.UserData.GetUserPropertyData(pId).ValueInt;

    /// <summary>For changes of which the server tells no total.</summary>
    public void ModifyPropsNum(string propsName, int num)
    {
        UpdatePropsNum(propsName, Math.Max(0, GetPropNumById(propsName) + num));
        Recount.Amounts();
    }

    public void UpdatePropsNum(string propsName, long num)
    {
        if (GetPropItem(propsName) is { } item)
            item.SetNum(num);
        else
            Data.propsList.Add(new RewardItemData(propsName, num, num));
        Global.UserData.GetUserPropertyData(propsName).Value = num;
    }

    public void UpdateProps(IEnumerable<Reward> rewards)
    {
        foreach (var reward in rewards)
            UpdatePropsNum(PropertyNames.GetPropertyName(reward.PropID), reward.Total);
    }

    public bool CanExchangeItem(List<string> pieces) => pieces.TrueForAll(piece => GetPropNumById(PropertyNames.MinePiece + piece) >= 1);
    public bool CheckHadCanExchangeItem() => exchangeItemData.Exists(group => CanExchangeItem(group.pieceId));
    public bool CheckHadRedDot() => CheckHadCanExchangeItem() || HadMessage;
    public void CheckRedDot() => Activity?.SetNoticeStatus(CheckHadRedDot());
    public void OnShowRedDotHandle() => Activity?.SetNoticeStatus(true);

    /// <summary>Looks into the mine before the player does.</summary>
    public IEnumerator CheckRedDotInfo()
    {
        // The run that asks is not in the list yet.
        yield return null;
        yield return RequestConfig();
        yield return RequestCoinMinerInfo(null);
        if (CheckHadRedDot())
            EventCenter.Invoke(EventNames.ActivityDataRefresh, ActivityName.CoinMiner);
    }
}
