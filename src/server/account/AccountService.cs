using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Server;

/// <summary>Tells a starting client where everything is, and trades its credential for a session.</summary>
internal sealed class AccountService(World world, Sessions sessions, ContentIndex content, Addresses addresses, ServerOptions options, Action<Session> replaced)
{
    public IMessage AppUpdate(byte[] body)
    {
        AccAppUpdateReq.Parser.ParseFrom(body);
        return new AccAppUpdateRsp
        {
            Head = new RspHead(),
            DomainUrl = addresses.Web,
            Country = options.Country,
            ResourceInfo = new ResourceInfo { CdnHost = addresses.Web, ResourcePath = "cdn/", ConfigMD5 = content.RecordName },
            BindRewards = { new BindRewardConfig { LoginType = LoginType.Facebook, Rewards = { Binding.Rewards } } },
        };
    }

    public IMessage PreLogin(byte[] body)
    {
        AccPreLoginReq request = AccPreLoginReq.Parser.ParseFrom(body);
        bool guest = request.LoginType is LoginType.Guest or LoginType.Qqh5;
        if (!guest && request.AccessToken == "")
            return new AccPreLoginRsp { Head = new RspHead { Code = (int)ERROR.ErrLoginType } };

        string token = guest ? request.GuestToken : request.AccessToken;
        long uid = world.Change(() => Find(guest, request.LoginType, ref token));
        (Session session, Session? old) = sessions.Open(uid, request.DeviceID + request.Mac);
        if (old != null && old.Device != session.Device)
            replaced(old);
        return new AccPreLoginRsp
        {
            Head = new RspHead(),
            UID = uid.ToString(),
            SessionID = session.Id,
            GatewayAddr = addresses.Gateway,
            AesKey = session.PacketKey,
            PhpCGI = addresses.Web,
            GuestToken = guest ? token : "",
        };
    }

    /// <summary>Gives a guest's progress to an outside account.</summary>
    /// <returns>False when that account has a player of its own already.</returns>
    public static bool Bind(Player player, LoginType type, string accessToken)
    {
        Database database = player.World.Database;
        string credential = Credential(type, accessToken);
        if (database.FindAccount(credential) is long other)
            return other == player.Uid;
        database.AddAccount(credential, player.Uid);
        return true;
    }

    /// <summary>For a guest whose token has been lost on the disk that also holds the progress.</summary>
    /// <returns>The new token; none for somebody who is no guest here.</returns>
    public static string? Readmit(World world, long uid) => world.Change(() =>
    {
        if (world.Player(uid).Record<AccountRecord>() is not { HasLoggedIn: true, LoginType: (int)LoginType.Guest })
            return null;
        string token = Secrets.Text(48);
        world.Database.AddAccount(Credential(LoginType.Guest, token), uid);
        return token;
    });

    private long Find(bool guest, LoginType type, ref string token)
    {
        if (token != "" && world.Database.FindAccount(Credential(type, token)) is long known)
            return known;
        if (guest)
            token = Secrets.Text(48);
        long uid = NewUid();
        world.Database.AddAccount(Credential(type, token), uid);
        AccountRecord account = world.Player(uid).Record<AccountRecord>();
        account.Name = $"Snouty{uid % 10000:0000}";
        // The tutorial's cash king keeps his face for himself.
        account.Picture = (int)(uid % 15);
        if (account.Picture >= Tutorial.KingPicture)
            account.Picture++;
        account.Registered = world.Now;
        account.LoginType = (int)type;
        TestPersons.Introduce(account, token);
        Newcomer.Equip(world.Player(uid));
        return uid;
    }

    /// <summary>Never one that was in use before, also after the data has been wiped: clients keep settings under it.</summary>
    private long NewUid()
    {
        while (true)
        {
            long uid = RandomNumberGenerator.GetInt32(100_000_000, int.MaxValue);
            if (world.Player(uid).Record<AccountRecord>().Registered == 0)
                return uid;
        }
    }

    /// <summary>Only digests are kept: who reads the file cannot log in with it.</summary>
    private static string Credential(LoginType type, string token) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{(int)type} {token}")));
}
