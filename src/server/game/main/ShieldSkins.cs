/*
 * Keeps which shield skins a player owns and wears, and pays rewards for the size of the
 * collection. Skins arrive through the purse, which hands rewards of type ShieldSkin to Receive
 * instead of counting them; the three commands read and change the same ShieldSkinsRecord. Skins
 * and Levels join that record with the config tables anew for each reply, so they show its state
 * at the moment they are enumerated.
 */
namespace Snoutkin.Server;

public sealed class ShieldSkinsRecord
{
    public int Worn { get; set; } = ShieldSkins.Default;

    /// <summary>Skin and Unix seconds of the day it was won.</summary>
    public Dictionary<int, long> Owned { get; set; } = new() { [ShieldSkins.Default] = 0 };

    /// <summary>The collection stages whose rewards have been paid.</summary>
    public List<int> PaidLevels { get; set; } = [];
}

/// <summary>The looks of a player's shields.</summary>
public sealed class ShieldSkins : IFeature
{
    public const int Default = 1;

    private enum Status { Locked = 1, UnLocked = 2, Wearing = 3 }

    public void Register(Registry on)
    {
        on.Command<ShieldSkinInfoReq, ShieldSkinInfoRsp>(CMD.ShieldSkinInfoReq, Info);
        on.Command<ShieldSkinWearReq, ShieldSkinWearRsp>(CMD.ShieldSkinWearReq, Wear);
        on.Command<ShieldSkinRewardReq, ShieldSkinRewardRsp>(CMD.ShieldSkinRewardReq, Claim);
        on.Gives(PropertyType.ShieldSkin, Receive);
    }

    /// <summary>A second one of the same look is energy.</summary>
    private static Reward Receive(Player player, Reward skin)
    {
        // TryAdd leaves an owned skin and its first date alone and returns false; the reward's
        // Incr is then paid as energy, so a duplicate with Incr 120 gives 120 energy.
        if (!player.Record<ShieldSkinsRecord>().Owned.TryAdd((int)skin.ID, player.World.Now))
            player.Give(PropertyType.Energy, skin.Incr);
        return skin;
    }

    public static int Worn(Player player) => player.Record<ShieldSkinsRecord>().Worn;

    private static ShieldSkinInfoRsp Info(Player player, ShieldSkinInfoReq request) => new()
    {
        ShieldSkins = { Skins(player) },
        LevelRewards = { Levels(player) },
        PopupConfigs = { player.World.Tables.Get<ShieldSkinPopupConfigAry>("ShieldSkinPopup").Ary },
        NeedShowInFireList = true,
    };

    private static ShieldSkinWearRsp Wear(Player player, ShieldSkinWearReq request)
    {
        ShieldSkinsRecord record = player.Record<ShieldSkinsRecord>();
        if (!record.Owned.ContainsKey(request.ID))
            throw new Refusal((int)ERROR.ErrPublicLocked);
        // Set before Skins is enumerated, so the reply already shows the new skin as Wearing.
        record.Worn = request.ID;
        return new ShieldSkinWearRsp { ShieldSkins = { Skins(player) } };
    }

    private static ShieldSkinRewardRsp Claim(Player player, ShieldSkinRewardReq request)
    {
        ShieldSkinsRecord record = player.Record<ShieldSkinsRecord>();
        // Copied into a list at once because Levels is lazy: a later pass would build new objects
        // and, with PaidLevels extended by then, find nothing due. A new record's Owned already
        // holds the default skin, so a stage with Num 3 takes two more.
        List<ShieldSkinLevelReward> due = [.. Levels(player).Where(level => !level.IsReceived && level.Num <= record.Owned.Count)];
        record.PaidLevels.AddRange(due.Select(level => level.Level));
        due.ForEach(level => level.IsReceived = true);
        return new ShieldSkinRewardRsp { ReceivedLevelRewards = { due }, MergeRewards = { player.Give(due.SelectMany(level => level.Rewards).Merge()) } };
    }

    /// <summary>
    /// The worn skin is reported as Wearing before ownership is looked at. ObtainedTime is 0 for a
    /// skin that is not owned, as it is for the default one.
    /// </summary>
    private static IEnumerable<ShieldSkinItem> Skins(Player player)
    {
        ShieldSkinsRecord record = player.Record<ShieldSkinsRecord>();
        return player.World.Tables.Get<ShieldSkinConfigAry>("ShieldSkin").Ary.Select(skin => new ShieldSkinItem
        {
            ID = skin.ID,
            Quality = skin.Quality,
            Resource = skin.Resource,
            Status = (int)(skin.ID == record.Worn ? Status.Wearing : record.Owned.ContainsKey(skin.ID) ? Status.UnLocked : Status.Locked),
            ObtainedTime = record.Owned.GetValueOrDefault(skin.ID),
        });
    }

    private static IEnumerable<ShieldSkinLevelReward> Levels(Player player)
    {
        List<int> paid = player.Record<ShieldSkinsRecord>().PaidLevels;
        return player.World.Tables.Get<ShieldSkinLevelConfigAry>("ShieldSkinLevel").Ary.Select(level => new ShieldSkinLevelReward
        {
            Level = level.Level,
            Num = level.Num,
            Rewards = { level.Rewards },
            IsReceived = paid.Contains(level.Level),
        });
    }
}
