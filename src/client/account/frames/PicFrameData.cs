namespace Snoutkin.Client;

/// <summary>A ring around players' pictures, and what the local player has of it.</summary>
public sealed class PicFrameData
{
    /// <summary>The clan championship's frames: one that stays, and one for each of the first three places that ends.</summary>
    public const int ClanChampionshipPermanentId = 41;
    public const int ClanChampionshipFirstId = 40;
    public const int ClanChampionshipSecondId = 39;
    public const int ClanChampionshipThirdId = 38;

    public PicFrameData(SnoutkinPictureFrameConfig row) =>
        (Id, StarNumColor, BundleName, ExchangeEnergy, Order, Name) = ((int)row.ID, row.StarNumColor, row.BundleName, row.Tili, row.Order, row.Name);

    public int Id { get; private set; }

    /// <summary>Of the star count in a player's line, as RRGGBB.</summary>
    public string StarNumColor { get; private set; }

    /// <summary>Begins with how the frame is drawn: see <see cref="HeadFrame"/>.</summary>
    public string BundleName { get; private set; }

    /// <summary>What a second one is worth.</summary>
    public long ExchangeEnergy { get; private set; }

    public long Order { get; private set; }
    public string Name { get; private set; }

    public bool IsUnLocked { get; private set; }
    public bool IsUsing { get; private set; }

    /// <summary>Won and not looked at yet.</summary>
    public bool IsRed { get; set; }

    /// <summary>Unix seconds; 0 until the server has told it.</summary>
    public long ExpireTimeStamp { get; private set; }

    public int LeftTime => unchecked((int)(ExpireTimeStamp - GameManager.Instance.gameSocket.GetServerTimeSeconds()));

    public void Update(PictureFrameInfo info)
    {
        (Id, StarNumColor, BundleName, ExchangeEnergy, Order, Name) = ((int)info.ID, info.StarNumColor, info.BundleName, info.Tili, info.Order, info.Name);
        // The server's name says the opposite: set for a frame that the player has.
        IsUnLocked = info.IsLocked;
        (IsUsing, IsRed) = (info.IsUsing, info.IsRed);
        ExpireTimeStamp = info.Timestamp + info.Expire;
    }
}
