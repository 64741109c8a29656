namespace Snoutkin.Server;

public sealed class PictureFramesRecord
{
    /// <summary>Frame and the Unix second of its end; 0 for one that stays.</summary>
    public Dictionary<long, long> Owned { get; set; } = new() { [0] = 0, [1] = 0, [2] = 0 };

    /// <summary>Won and not looked at yet.</summary>
    public List<long> New { get; set; } = [2];
}

/// <summary>The rings around players' pictures.</summary>
public sealed class PictureFrames : IFeature
{
    private const long ForEver = 100L * 365 * 86400;

    /// <summary>The first three of a clan match wear these until the next weeks have others.</summary>
    private const long ThirdPlace = 38, FirstPlace = 40, SecondsOfPlace = 7 * 86400;

    public void Register(Registry on)
    {
        on.LoginReply(TakeOff);
        on.Gives(PropertyType.PicFrame, Receive);
        on.Command<GamePictureFrameListReq, GamePictureFrameListRsp>(CMD.GamePictureFrameListReq, List);
        on.Command<PictureFrameChangeReq, PictureFrameChangeRsp>(CMD.PictureFrameChangeReq, Wear);
        on.Command<PictureFrameRedReq, PictureFrameRedRsp>(CMD.PictureFrameRedReq, (player, request) =>
        {
            player.Record<PictureFramesRecord>().New.Remove(request.ID);
            return new PictureFrameRedRsp();
        });
    }

    public static bool Owns(Player player, long id) =>
        player.Record<PictureFramesRecord>().Owned.TryGetValue(id, out long end) && (end == 0 || end > player.World.Now);

    /// <summary>Gives a frame until then, unless the player has it for good.</summary>
    public static void Lend(Player player, long id, long until)
    {
        Dictionary<long, long> owned = player.Record<PictureFramesRecord>().Owned;
        if (owned.GetValueOrDefault(id, until) != 0)
            owned[id] = until;
    }

    /// <summary>A frame as a reward. Who has it already gets energy for it.</summary>
    private static Reward Receive(Player player, Reward won)
    {
        PictureFramesRecord frames = player.Record<PictureFramesRecord>();
        if (won.ID is >= ThirdPlace and <= FirstPlace)
            Lend(player, won.ID, player.World.Now + SecondsOfPlace);
        else if (frames.Owned.GetValueOrDefault(won.ID, player.World.Now) != 0)
            frames.Owned[won.ID] = 0;
        else
        {
            long energyEach = player.World.Tables.Get<SnoutkinPictureFrameConfigAry>("SnoutkinPictureFrame").Ary.FirstOrDefault(frame => frame.ID == won.ID)?.Tili ?? 0;
            Reward energy = player.Give(PropertyType.Energy, won.Incr * energyEach);
            energy.OriginReward.Add(won);
            return energy;
        }
        if (!frames.New.Contains(won.ID))
            frames.New.Add(won.ID);
        return won;
    }

    /// <summary>A frame whose time is over is not worn any more.</summary>
    private static void TakeOff(Player player, GameLoginRsp reply)
    {
        AccountRecord account = player.Record<AccountRecord>();
        if (!Owns(player, account.Frame))
            reply.Profile.AvatarFrame = account.Frame = 0;
    }

    private static GamePictureFrameListRsp List(Player player, GamePictureFrameListReq request)
    {
        PictureFramesRecord frames = player.Record<PictureFramesRecord>();
        int worn = player.Record<AccountRecord>().Frame;
        return new GamePictureFrameListRsp
        {
            ID = worn,
            List =
            {
                player.World.Tables.Get<SnoutkinPictureFrameConfigAry>("SnoutkinPictureFrame").Ary.Select(frame => new PictureFrameInfo
                {
                    ID = frame.ID,
                    // The name says the opposite: true for a frame that the player has.
                    IsLocked = Owns(player, frame.ID),
                    IsUsing = frame.ID == worn,
                    IsRed = frames.New.Contains(frame.ID),
                    StarNumColor = frame.StarNumColor,
                    BundleName = frame.BundleName,
                    Tili = frame.Tili,
                    Order = frame.Order,
                    Name = frame.Name,
                    Timestamp = player.World.Now,
                    Expire = frames.Owned.GetValueOrDefault(frame.ID) is > 0 and var end ? end - player.World.Now : ForEver,
                }),
            },
        };
    }

    private static PictureFrameChangeRsp Wear(Player player, PictureFrameChangeReq request)
    {
        if (request.ID != 0 && !Owns(player, request.ID))
            throw new Refusal((int)ERROR.ErrPublicLocked);
        player.Record<AccountRecord>().Frame = (int)request.ID;
        return new PictureFrameChangeRsp();
    }
}
