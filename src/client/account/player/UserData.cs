using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The local player, as the server told it. A logout puts a new record in this one's place.</summary>
public sealed partial class UserData : PlayerBaseData
{
    private const int ShieldsOfAll = 3;
    private const int ShieldsOfSVIP = 5;

    private (long Server, long Local) _serverTime;
    private bool _hasAskedForBind;

    public int MaxIsland { get; set; }

    /// <summary>The two keys that open the web endpoints.</summary>
    public string MtKey { get; set; } = "";
    public string Skey { get; set; } = "";

    public string CryptKey { get; set; } = "";
    public string FeedTag { get; set; } = "";
    public string Device { get; set; } = "";
    public string Channel { get; set; } = "";
    public string Platform { get; set; } = "";
    public List<string> SocketUrlList { get; } = [];
    public string HabbitPurchaseType { get; set; } = "";
    public string DeliveryUrl { get; set; } = "";
    public string Country { get; set; } = "";
    public List<string> FeedbackReplyMsgIdList { get; } = [];

    /// <summary>These three are there from the login on.</summary>
    public WheelInfoData WheelInfoData { get; set; } = null!;
    public IslandData IslandData { get; set; } = null!;
    public BetData BetData { get; set; } = null!;

    /// <summary>Server time of the login, in seconds.</summary>
    public long LoginTimeStamp { get; set; }

    public bool IsDiligent { get; set; }

    /// <summary>The player had been away for long.</summary>
    public bool IsBackUser { get; set; }

    public JToken? LoginRspJson { get; set; }
    public GameLoginRsp? LoginRspPb { get; set; }
    public bool HasVipReward { get; set; }
    public bool IsCodeExchangeEnable { get; set; }

    /// <summary>0 until the novice guide is done.</summary>
    public int Guide { get; set; }

    public int RegisterDay { get; set; }
    public int RecommendCount { get; set; }
    public int RefuseCount { get; set; }
    public JToken? WXConfig { get; set; }
    public bool HasBindReward { get; set; }
    public JToken? ChatJson { get; set; }

    public override int PicFrameId
    {
        get => base.PicFrameId;
        set
        {
            base.PicFrameId = value;
            EventCenter.Invoke(EventNames.PicFrameChangeEvent, value);
        }
    }

    /// <summary>Everybody has a flag: 1 until another is chosen.</summary>
    public override int FlagId
    {
        get => base.FlagId == 0 ? 1 : base.FlagId;
        set
        {
            base.FlagId = value;
            EventCenter.Invoke(EventNames.PlayerFlagChaned);
        }
    }

    public override bool IsSVIP
    {
        get => base.IsSVIP;
        set
        {
            base.IsSVIP = value;
            EventCenter.Invoke(EventNames.SVIPValueChange, value);
        }
    }

    public bool IsWheelEnergyFull => Energy.Value >= WheelInfoData.MaxEnergy;
    public int MaxShieldCount => IsSVIP ? ShieldsOfSVIP : ShieldsOfAll;

    /// <summary>Unix seconds by the server's clock.</summary>
    public long ServerTime
    {
        get => _serverTime.Server + NewDays.LocalTimeStamp - _serverTime.Local;
        set => _serverTime = (value, NewDays.LocalTimeStamp);
    }

    /// <summary>True once, for a guest who has just finished the novice guide: then the game offers to link an account.</summary>
    public bool newguestShowBind
    {
        get
        {
            if (_hasAskedForBind)
                return false;
            _hasAskedForBind = true;
            string key = "newguest_showbind" + Uid.ToString(CultureInfo.InvariantCulture);
            if (UserPrefs.GetString(key).Length == 0)
                return false;
            UserPrefs.DeleteKey(key);
            return true;
        }
    }
}
