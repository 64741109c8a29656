namespace Snoutkin.Server;

public sealed class IdentityRecord
{
    public bool Checked { get; set; }
}

/// <summary>The identity check that some countries ask for. Of name and number nothing is kept but that they were given.</summary>
public sealed class Identity : IFeature
{
    public void Register(Registry on)
    {
        on.Command<GameQueryIDCardAuthReq, GameQueryIDCardAuthRsp>(CMD.GameQueryIdcardAuthReq,
            (player, _) => new GameQueryIDCardAuthRsp { HasChecked = player.Record<IdentityRecord>().Checked });
        on.Command<GameCheckIDCardAuthReq, GameCheckIDCardAuthRsp>(CMD.GameCheckIdcardAuthReq, (player, request) =>
        {
            if (request.Name.Trim().Length is < 2 or > 15 || request.ID.Trim() == "")
                throw new Refusal((int)ERROR.ErrCodeIdcardAuthFailed);
            player.Record<IdentityRecord>().Checked = true;
            return new GameCheckIDCardAuthRsp();
        });
    }
}
