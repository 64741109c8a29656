using Google.Protobuf.Reflection;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The cards that players send each other: the table has each once, clients look for one of their language.</summary>
internal static class ShareTables
{
    private static readonly string s_cards = Path.GetFileNameWithoutExtension(ConfigKeys.MessengerShare);

    /// <summary>Their words are keys of the client's texts. Their links lead to this server, wherever that is.</summary>
    public static Pb.ShareToFBMessageConfigAry? ForClients(Tables tables, Addresses addresses)
    {
        if (!tables.Has(s_cards))
            return null;
        List<Pb.ShareToFBMessageConfig> cards = tables.Get<Pb.ShareToFBMessageConfigAry>(s_cards).ary;
        var all = new Pb.ShareToFBMessageConfigAry();
        foreach (FieldDescriptor language in SnoutkinLanguageConfig.Descriptor.Fields.InDeclarationOrder().Where(static field => field.FieldNumber > 1))
            all.ary.AddRange(cards.Select(card => new Pb.ShareToFBMessageConfig
            {
                language = language.Name, type = card.type, subType = card.subType, mainTitle = card.mainTitle, subTitle = card.subTitle,
                imageUrl = card.imageUrl, buttonText = card.buttonText, buttonActionUrlAndroid = addresses.Web + card.buttonActionUrlAndroid,
            }));
        return all;
    }
}
