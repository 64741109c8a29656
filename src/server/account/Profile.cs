/*
 * Answers two web forms: one shows a player's card to another, the other changes the caller's own
 * name, picture and flag. Show extends the object from PlayerCard with island, mine and pet data
 * and the relation of the two players. Update writes straight into AccountRecord, from which later
 * cards are built.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The cards that players open of each other, and the changes they make to their own.</summary>
public sealed class Profile : IFeature
{
    /// <summary>
    /// Counted in UTF-16 units, so a sign outside the basic plane takes two of the 14.
    /// </summary>
    private const int LongestName = 14;
    private const int LastPicture = 15;
    private const int LastFlag = 25;

    public void Register(Registry on)
    {
        on.Form("userinfo/getData", Show);
        on.Form("userinfo/update", Update);
    }

    private static JObject Show(Player player, Form form)
    {
        Player other = player.World.Player(form.Number("fuid"));
        if (other.Record<AccountRecord>().Registered == 0)
            throw new Refusal((int)ERROR.ErrUserInfoNotExist);
        JObject data = PlayerCard.ToJson(other);
        IslandRecord island = other.Record<IslandRecord>();
        data["prosperity"] = island.Prosperity;
        data["friSrc"] = Relation(player, other);
        data["card"] = new JObject
        {
            ["pets"] = new JArray(Pets.Of(other).Pets.Keys),
            ["counter"] = new JObject { ["island"] = island.Id, ["miner"] = other.Record<MineRecord>().Levels.Values.Sum(), ["manorBuildings"] = island.Parts.Count(part => part.Stands) },
            ["total"] = new JObject { ["manorBuildings"] = IslandRecord.PartCount },
        };
        return new JObject { ["data"] = data };
    }

    /// <summary>2 for a friend, 1 for oneself, else 0: then the card offers to ask.</summary>
    private static int Relation(Player player, Player other) =>
        other.Uid == player.Uid ? 1 : Friends.Of(player).Friends.Contains(other.Uid) ? 2 : 0;

    private static JObject Update(Player player, Form form)
    {
        AccountRecord account = player.Record<AccountRecord>();
        // The name comes first because it alone can be refused: Checked then throws before picture
        // or flag has changed.
        if (form.Has("name"))
            account.Name = Checked(Names.Clean(form.Text("name")));
        // Picture 0 is valid, so the form is asked whether the field is there. A number outside 0
        // to 15 is passed over without a refusal.
        if (form.Has("cur_pic") && form.Number("cur_pic") is >= 0 and <= LastPicture and var picture)
            account.Picture = (int)picture;
        if (form.Number("cur_flag") is > 0 and <= LastFlag and var flag)
            account.Flag = (int)flag;
        return [];
    }

    private static string Checked(string name) => Names.IsFit(name, LongestName) ? name : throw new Refusal((int)ERROR.ErrInvalidParam);
}
