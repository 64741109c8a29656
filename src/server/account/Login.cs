/*
 * Answers what a client asks for while it enters the game: the login command on the game socket,
 * then web forms for service addresses and property amounts. Enter and Data both rely on the
 * session that AccountService.PreLogin has opened for the uid. Each builds a basic reply and then
 * lets other features add to it through the callbacks collected in the registry.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The player's way into the game, from the first command on the game socket to the values of all properties.</summary>
public sealed class Login : IFeature
{
    public void Register(Registry on)
    {
        on.Command<GameLoginReq, GameLoginRsp>(CMD.GameLoginReq, (player, request) => Enter(on, player, request), atOnce: true);
        on.Command<GameHeartbeatReq, GameHeartbeatRsp>(CMD.GameHeartbeatReq, (_, _) => new GameHeartbeatRsp { Md5 = on.Content.RecordDigest }, atOnce: true);
        on.Form("gameInfo/login", (player, _) => Data(on, player), atOnce: true, holdsKeys: true);
        on.Form("props/getAll", (player, _) => AllProps(player), atOnce: true);
        on.Form("after/login", (_, _) => [], atOnce: true);
    }

    private static GameLoginRsp Enter(Registry on, Player player, GameLoginReq request)
    {
        // The session must already be open, as null is not handled here.
        Session session = on.Sessions.Of(player.Uid)!;
        // The client has to send back the session id that PreLogin gave it. A mismatch is refused
        // before the account is touched, so HasLoggedIn keeps its value.
        if (!Sessions.Same(session.Id, request.SessionKey))
            throw new Refusal((int)ERROR.ErrPublicUserSession);
        AccountRecord account = player.Record<AccountRecord>();
        // The outside picture wins if it has an address; otherwise the built-in picture's number
        // is sent as text. RegisterDay counts full spans of 86400 seconds, not calendar days:
        // 100000 seconds after registration it is 1.
        var reply = new GameLoginRsp
        {
            UID = player.Uid.ToString(),
            Profile = new UserProfile
            {
                Name = account.Name,
                Sex = account.IsFemale ? GenderType.Female : GenderType.Male,
                Avatar = TestPersons.AddressOf(player.World, account) is { Length: > 0 } face ? face : account.Picture.ToString(),
                AvatarFrame = account.Frame,
                CurFlag = account.Flag,
                IsSvip = Membership.IsMember(player),
                ShieldSkinID = ShieldSkins.Worn(player),
            },
            RegisterDay = (int)((player.World.Now - account.Registered) / 86400),
            UserProps =
            {
                new[] { PropertyType.Money, PropertyType.Diamond, PropertyType.Shield, PropertyType.Energy }
                    .Select(type => new UserPropsWithExpire { PropID = type, Num = player.Amount(type) }),
            },
            IsVip = Vip.IsMember(player),
            OrbelleInfo = player.Record<IslandRecord>().ToMessage(),
            MtKey = session.MtKey,
            SKey = session.SKey,
            PetInfo = new LoginPetInfo(),
            IsCode = true,
            IsGuideComplete = account.GuideComplete,
            IsRegister = !account.HasLoggedIn,
            TimeZone = player.World.TimeZone,
            RecommendInfo = new RecommendInfo(),
            HasBindReward = account.BindRewardWaits,
        };
        // Set only after the reply is built, because IsRegister there needs the old value: true at
        // the first login, false later. AccountService.Readmit also depends on this mark, and
        // refuses a guest who never got this far.
        account.HasLoggedIn = true;
        // Callbacks get the finished reply and change it in place, as Modules does with
        // UnlockFuncs. They run after HasLoggedIn is set, so a callback must read IsRegister to
        // recognise a first login.
        foreach (Action<Player, GameLoginRsp> add in on.LoginReplies)
            add(player, reply);
        return reply;
    }

    private static JObject Data(Registry on, Player player)
    {
        Session session = on.Sessions.Of(player.Uid)!;
        // Slashes at the end of the content address are cut off, and the single broadcast address
        // is wrapped in an array.
        var data = new JObject
        {
            ["APP_ROOT"] = on.Addresses.Content.TrimEnd('/'),
            ["BRODACAST_URL"] = new JArray(on.Addresses.Broadcast),
            ["chat"] = new JObject { ["api"] = on.Addresses.Chat, ["token"] = ChatKeys.Of(player.World, session) },
        };
        foreach (Action<Player, JObject> add in on.LoginDatas)
            add(player, data);
        return data;
    }

    /// <summary>All amounts under the keys that web replies use. Kinds that share a key count once.</summary>
    private static JObject AllProps(Player player)
    {
        var data = new JObject();
        // TryAdd keeps the first value under a key, and the sorting makes that the kind with the
        // lowest number. Without it, the amount sent for a shared key would depend on the
        // dictionary's order.
        foreach (PropertyType type in player.Record<PurseRecord>().Amounts.Keys.Order())
            data.TryAdd(Protocol.PropertyNames.GetPropertyName(type), player.Amount(type));
        // Stars are taken from the island, not the purse; plain assignment replaces an amount the
        // loop may have put under this key.
        data[Protocol.PropertyNames.Star] = player.Record<IslandRecord>().Stars;
        return new JObject { ["data"] = data, ["detail"] = new JObject { [Protocol.PropertyNames.Vip] = Vip.ToJson(player), [Protocol.PropertyNames.MiniShield] = Build.ShieldLimits(player) }, ["guide"] = new JArray() };
    }
}
