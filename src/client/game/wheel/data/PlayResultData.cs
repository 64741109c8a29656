using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What one spin has brought.</summary>
public sealed class PlayResultData(int multiple, WheelItemData itemData, JToken? rspDataJson)
{
    /// <summary>When the server said so, see <see cref="LastWord"/>.</summary>
    public long Word { get; } = UserPropertyData.NextWord();

    public int Multiple { get; set; } = multiple;
    public WheelItemData ItemData { get; set; } = itemData;

    /// <summary>Whom an attack or a raid leads to.</summary>
    public JToken? RspDataJson { get; set; } = rspDataJson;

    /// <summary>Coins beyond what the slot itself pays.</summary>
    public long ExtraAddMoney { get; set; }

    public GameSpinWheelRsp? RspData { get; set; }
}
