/*
 * Moves a guest's progress to an outside account, holds the reward for it until it is claimed, and
 * deletes accounts on request. Bind and Claim work together through the player's AccountRecord:
 * Bind marks the reward as waiting, and Claim clears the mark and pays. The login type in the same
 * record decides whether the guest is still offered the link.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Links a guest to an outside account, so that the progress survives this computer, and pays for it once.</summary>
public sealed class Binding : IFeature
{
    /// <summary>What the login window promises for it.</summary>
    public static IEnumerable<Reward> Rewards =>
        [new Reward { PropID = PropertyType.Energy, Incr = 50 }, new Reward { PropID = PropertyType.Money, Incr = 500_000 }];

    public void Register(Registry on)
    {
        on.Command<GameBindAccountReq, GameBindAccountRsp>(CMD.GameBindAccountReq, Bind);
        on.Command<GameClaimBindRewardReq, GameClaimBindRewardRsp>(CMD.GameClaimBindRewardReq, Claim);
        on.Command<GameIOSAccountDelReq, GameIOSAccountDelRsp>(CMD.GameDeleteIosAccountReq, (player, _) =>
        {
            // Closed here because Delete receives only the player and cannot reach the sessions.
            on.Sessions.Close(player.Uid);
            return Delete(player);
        });
        // Bind overwrites the login type, so after linking to an outside account this gives null.
        on.Activity(ActivityPlace.Left, player => player.Record<AccountRecord>().LoginType == (int)LoginType.Guest ? new JObject { ["id"] = "bindingFB" } : null);
    }

    private static GameBindAccountRsp Bind(Player player, GameBindAccountReq request)
    {
        // The credential is a digest of type and token, so empty tokens of one type would all
        // stand for the same account.
        if (request.AccessToken == "")
            throw new Refusal((int)ERROR.ErrLoginType);
        // Linking again to an account that already belongs to this player succeeds; only one held
        // by another uid is refused.
        if (!AccountService.Bind(player, request.LoginType, request.AccessToken))
            throw new Refusal((int)ERROR.ErrCodeAccountAlreadyRegistered);
        AccountRecord account = player.Record<AccountRecord>();
        // Must run before the type is overwritten, as it asks whether the player was a guest until
        // now. The |= keeps an unclaimed reward waiting when a second outside account is linked.
        account.BindRewardWaits |= account.LoginType == (int)LoginType.Guest;
        account.LoginType = (int)request.LoginType;
        TestPersons.Introduce(account, request.AccessToken);
        return new GameBindAccountRsp();
    }

    private static GameClaimBindRewardRsp Claim(Player player, GameClaimBindRewardReq request)
    {
        AccountRecord account = player.Record<AccountRecord>();
        if (!account.BindRewardWaits)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // A repeated claim finds the mark cleared and is refused above.
        account.BindRewardWaits = false;
        return new GameClaimBindRewardRsp { Rewards = { player.Give(Rewards) } };
    }

    private static GameIOSAccountDelRsp Delete(Player player)
    {
        // Both calls work on the player, so they come before the world forgets its uid.
        Friends.Leave(player);
        Clan.Leave(player);
        player.World.Forget(player.Uid);
        return new GameIOSAccountDelRsp();
    }
}
