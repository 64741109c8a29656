namespace Snoutkin.Client;

public enum BetCardStatus { InCollectingTicket = 0, WaitStart = 1, WaitRevive = 2, ReviveSuccess = 3, RemainReward = 4 }

/// <summary>How far the player is in the card-flip game.</summary>
public sealed class BetCardData
{
    public BetCardStatus CurStatus { get; set; }
    public int CurTicketNum { get; set; }
    public int PlayActNeedTicketNum { get; set; }

    /// <summary>The tickets that the entrance shows already.</summary>
    public int LastDispayTicketNum { get; set; }
}

/// <summary>Tickets on their way to the entrance.</summary>
public static class BetCardFlyAnimation
{
    private static Node? s_destTrans;

    /// <summary>Spins bring tickets only while this is there.</summary>
    public static Node? DestTrans { get => s_destTrans.IsAlive() ? s_destTrans : null; set => s_destTrans = value; }
}
