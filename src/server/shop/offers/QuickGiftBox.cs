namespace Snoutkin.Server;

public sealed class QuickGiftBoxRecord
{
    /// <summary>Unix seconds in which the box closes.</summary>
    public long Until { get; set; }
    public string Pid { get; set; } = "";
    public bool IsSold { get; set; }

    /// <summary>How many boxes the player has bought. The next one is larger.</summary>
    public int Bought { get; set; }
}

/// <summary>A small pack at a good price, for a short time, the moment a player runs out of energy or coins.</summary>
public sealed class QuickGiftBox : IFeature
{
    public const string Id = "quickGiftBox";

    private const long Open = 30 * 60, Pause = 3 * 3600;
    private const int TriggerScene = 2, Model = 1, Hungry = 10;

    /// <summary>From the smallest on, each with the price that its contents would have.</summary>
    private static readonly (string Pid, long Worth)[] s_energy = [("quickEnergy1", 249), ("quickEnergy2", 499), ("quickEnergy3", 1249)];
    private static readonly (string Pid, long Worth)[] s_coins = [("quickCoins1", 249), ("quickCoins2", 499), ("quickCoins3", 1249)];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.FirstIsland, Calendar.Day);
        on.Sells(static (_, product) => WorthOf(product.Pid) > 0, static (player, product) => IsOpen(player) && player.Record<QuickGiftBoxRecord>().Pid == product.Pid, Count,
            static (_, product) => WorthOf(product.Pid));
        on.Activity(ActivityPlace.Gift, static player => Events.Entry(player, Id));
        on.Command<GameQuickGiftBoxInfoReq, GameQuickGiftBoxInfoRsp>(CMD.GameQuickGiftBoxReq, static (player, request) =>
        {
            if (request.Tigger == TriggerScene)
                Trigger(player);
            return Info(player);
        });
    }

    /// <summary>0 for what is not sold here.</summary>
    private static long WorthOf(string pid) => Array.Find([.. s_energy, .. s_coins], pack => pack.Pid == pid).Worth;

    public static bool IsOpen(Player player) => player.Record<QuickGiftBoxRecord>() is { IsSold: false } box && box.Until > player.World.Now;

    /// <summary>Each box holds energy and coins, more of what the player is short of, and the next one lets him wait.</summary>
    private static void Trigger(Player player)
    {
        QuickGiftBoxRecord box = player.Record<QuickGiftBoxRecord>();
        if (Events.Running(player, Id) == null || box.Until > player.World.Now || box.Until + Pause > player.World.Now && box.Until > 0)
            return;
        (string Pid, long Worth)[] packs = player.Amount(PropertyType.Energy) < Hungry ? s_energy : s_coins;
        (box.Pid, box.Until, box.IsSold) = (packs[Math.Min(box.Bought, packs.Length - 1)].Pid, player.World.Now + Open, false);
    }

    private static GameQuickGiftBoxInfoRsp Info(Player player)
    {
        QuickGiftBoxRecord box = player.Record<QuickGiftBoxRecord>();
        bool isOpen = IsOpen(player);
        return new GameQuickGiftBoxInfoRsp
        {
            IsTigger = isOpen, ProductId = isOpen ? box.Pid : "", CountDownTime = isOpen ? box.Until - player.World.Now : 0, RemainTimes = isOpen ? 1 : 0,
            LevelId = box.Bought + 1, ModelId = Model,
        };
    }

    private static void Count(Player player, SnoutkinProductConfig product)
    {
        QuickGiftBoxRecord box = player.Record<QuickGiftBoxRecord>();
        box.Bought++;
        box.IsSold |= box.Pid == product.Pid;
    }
}
