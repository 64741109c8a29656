/*
 * Rewrites the wheel's slots for the card in use. ReplaceWheelItems picks the rule by the card's
 * key: coin cards multiply the money slots, the others turn special slots into their own type.
 * Both rules go through Replace, which stores a new list in WheelInfoData and then raises
 * WheelInfoUpdateEvent. Without a card in use nothing changes.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What a card does to the wheel. It always starts from the wheel without cards.
public sealed partial class FunctionCardMgr
{
    private static readonly string[] _coinCards = [PropertyNames.TwoTimesGoldCard, PropertyNames.FiveTimesGoldCard, PropertyNames.TenTimesGoldCard];
    private static readonly string[] SpecialTypes = [WheelEventType.Shield, WheelEventType.Steal, WheelEventType.Energy, WheelEventType.Attack];

    private readonly Dictionary<string, string> dict = new()
    {
        [PropertyNames.FireCard] = WheelEventType.Attack,
        [PropertyNames.ShieldCard] = WheelEventType.Shield,
        [PropertyNames.StealCard] = WheelEventType.Steal,
    };

    public void ReplaceWheelItems()
    {
        if (_usingCardData == null)
            return;
        if (_coinCards.Contains(_usingCardData.key))
            ReplaceCoinWheelItems(_usingCardData.multiple);
        else if (dict.TryGetValue(_usingCardData.key, out var targetType))
            ReplaceSpecialWheelItems(targetType);
    }

    public static void ReplaceCoinWheelItems(int multiple) => Replace(slot =>
    {
        if (slot.EventType != WheelEventType.Money)
            return slot;
        // An X5 card turns a money slot of 200 into one of 1000.
        int value = multiple * slot.Value;
        Debug.Log(StringUtils.Format("{0} old value: {1}, new value: {2}", "[FunctionCardMgr]", slot.Value, value));
        return With(slot, slot.EventType, value);
    });

    /// <summary>
    /// With the fire card, the shield, steal and energy slots become attacks of value 1; slots that
    /// are attacks already, and money, stay as they are.
    /// </summary>
    public static void ReplaceSpecialWheelItems(string targetType) => Replace(slot =>
        slot.EventType != targetType && SpecialTypes.Contains(slot.EventType) ? With(slot, targetType, 1) : slot);

    private static void Replace(Converter<WheelItemData, WheelItemData> change)
    {
        var info = Global.UserData.WheelInfoData;
        info.items = info.GetCurrentItems().ConvertAll(change);
        EventCenter.Invoke(EventNames.WheelInfoUpdateEvent, info);
    }

    /// <summary>
    /// Builds a new slot with the same id and index, so the slot that was read is not altered.
    /// </summary>
    private static WheelItemData With(WheelItemData slot, string eventType, int value) =>
        new(new JObject { ["id"] = slot.RewardId, ["type"] = eventType, ["value"] = value }, slot.Index);
}
