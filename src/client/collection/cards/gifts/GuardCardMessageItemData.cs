namespace Snoutkin.Client;

public enum GuardCardMessageType { Send = 0, Receive = 1, MagicExpired = 10 }

/// <summary>A line of the album's news: who sent which card to whom, or which wild card ran out.</summary>
public sealed class GuardCardMessageItemData(Tarnwick.Com.Orbelle.Proto.GuardCardMessageItem item)
{
    public long Fuid { get; } = item.FUid;

    /// <summary>Seconds since then.</summary>
    public long Time { get; } = item.Time;
    public GuardCardMessageType Type { get; } = (GuardCardMessageType)item.Type;
    public string PropertyType { get; } = PropertyNames.GetPropertyName(item.PropType);
    public GuardCardCardData? CardData { get; } = item.CardId == 0 ? null : GuardCardMgr.Instance.GetGuardCardCardDataById(item.CardId);
}
