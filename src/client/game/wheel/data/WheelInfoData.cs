using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's wheel: its slots, the energy that fits, and when the next energy comes.</summary>
public sealed class WheelInfoData
{
    private List<WheelItemData> _backItemList = [];

    public WheelInfoData(JToken? json) => SetData(json);

    /// <summary>Up to here energy comes back by itself, without a membership.</summary>
    public int OriginMaxEnergy { get; private set; }

    /// <summary>Always counted from what the server has told, so that it cannot grow by itself.</summary>
    public int MaxEnergy => Global.UserData.IsSVIP && SVIPMgr.Instance is { } membership
        ? (int)Raise.By(membership.svipData.MaxEnergyPercent, OriginMaxEnergy) : OriginMaxEnergy;

    public int RecoverEnergyEveryHour { get; set; }

    /// <summary>Unix milliseconds; 0 while nothing is on its way.</summary>
    public long NextEnergyRecoverTime { get; set; }

    /// <summary>The slots as they are shown. Cards and events put others in their place for a while.</summary>
    public List<WheelItemData> items = [];

    public WheelCashkingData? CashkingData { get; set; }

    public void UpdateWheelData(JToken? json) => SetData(json);

    public void SetData(JToken? json)
    {
        OriginMaxEnergy = JsonUtils.GetInt(json, "maxTili");
        Global.UserData.Energy.Value = JsonUtils.GetLong(json, "tili");
        RecoverEnergyEveryHour = JsonUtils.GetInt(json, "recover");
        Parse(JsonUtils.GetArray(json, "info"));
        var target = JsonUtils.GetJson(json, "stealTarget");
        if (CashkingData == null)
            CashkingData = new WheelCashkingData(target);
        else
            CashkingData.SetCashkingData(target);
        if (JsonUtils.GetLong(json, "time") is > 0 and var seconds)
            NextEnergyRecoverTime = Clock.UtcMilliseconds + seconds * 1000;
    }

    public void Parse(IEnumerable<JToken> info)
    {
        items.Clear();
        items.AddRange(info.Select(static (slot, index) => new WheelItemData(slot, index)));
        BackupItems();
    }

    public void BackupItems() => _backItemList = [.. items];

    public List<WheelItemData> GetItems() => items;

    /// <summary>The slots as the server sent them last, in a list of the caller's own.</summary>
    public List<WheelItemData> GetLastItems() => [.. _backItemList];

    public List<WheelItemData> GetCurrentItems() =>
        NewWheelEventMgr.Instance is { newWheelEventData: { } progress } wheelEvent && wheelEvent.IsValid() && !progress.IsDone() ? wheelEvent.GetReplaceWheelItems() : GetLastItems();
}
