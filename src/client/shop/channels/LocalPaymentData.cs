/*
 * Holds one country's payment channel as an immutable record, which Parse copies field by field
 * from a settings row.
 */
namespace Snoutkin.Client;

/// <summary>A way to pay of one country.</summary>
public sealed record LocalPaymentData(string Country, string ChannelID, int IsOpen, int Weight, int IsDefault, int OpenIsland, int IsTag, int PayType)
{
    public static LocalPaymentData Parse(Pb.LocalPaymentConfig row) =>
        new(row.country, row.channelID, row.isOpen, row.weight, row.isDefault, row.openIsland, row.isTag, row.payType);
}
