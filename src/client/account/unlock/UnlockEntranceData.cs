using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Names of the features that open with stars. The server may name more.</summary>
public static class UnlockModuleName
{
    public const string Bet = "bet";
    public const string Dungeon = "dungeon";
    public const string Family = "family";
    public const string MagicTree = "magicTree";
    public const string Pet = "pet";
    public const string Pic = "pic";
    public const string Miner = "miner";
}

/// <summary>The feature that opens next.</summary>
public sealed class UnlockEntranceData : ActivityData
{
    public UnlockEntranceData() { }

    public UnlockEntranceData(string mod, int starLimit) => (Mod, StarLimit) = (mod, starLimit);

    public string Mod { get; private set; } = "";
    public int StarLimit { get; private set; }

    public static UnlockEntranceData Create(JToken? json)
    {
        var record = Create(new UnlockEntranceData(), json);
        (record.Mod, record.StarLimit) = (JsonUtils.GetString(json, "mod"), JsonUtils.GetInt(json, "starLimit"));
        return record;
    }

    /// <summary>The stars below it need the room under the last icon.</summary>
    protected override void SetOwnValues() => Weight = -1;

    /// <summary>It stays until it is opened.</summary>
    public override bool IsShowAble() => IsOnIsland();

    public override void HandleEntranceClick() =>
        UIManager.Open(WinID.ModuleUnlockPanel, this);
}
