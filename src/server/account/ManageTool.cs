/*
 * Carries out management commands that arrive on the game socket. The outer Run splits the
 * parameters into words, turns the uids into players and checks them all before anything changes;
 * the inner Run then applies one operation to each target. ModCmd selects the group and ActCmd the
 * operation, whose meaning depends on the group. Whatever cannot be carried out ends in a Refusal.
 */
using System.Globalization;

namespace Snoutkin.Server;

/// <summary>The operations of the management panel: they give players of this machine's own server whatever a test needs.</summary>
public sealed class ManageTool : IFeature
{
    /// <summary>
    /// The values are the numbers clients send as ModCmd. The cast accepts other numbers too, and
    /// those reach the default branch.
    /// </summary>
    private enum Group { Give = 1, Event = 2, World = 3, Reward = 4 }

    public void Register(Registry on) => on.Command<ManageToolReq, ManageToolRsp>(CMD.GameManageToolReq, Run, atOnce: true);

    private static ManageToolRsp Run(Player player, ManageToolReq request)
    {
        string[] words = request.Params.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // A uid that is no number becomes 0 instead of being dropped, so "x" among good uids makes
        // the check below refuse the whole request, as NewUid never hands out 0.
        List<Player> targets = [.. request.Uids.Split([',', ' ', ';'], StringSplitOptions.RemoveEmptyEntries)
            .Select(uid => player.World.Player(long.TryParse(uid, out long number) ? number : 0))];
        // Looking up a uid yields a player even if nobody registered it, so the registration time
        // tells whether the account exists.
        if (targets.Count == 0 || targets.Exists(target => target.Record<AccountRecord>().Registered == 0))
            throw new Refusal((int)ERROR.ErrUserInfoNotExist);
        // Every session can ask: what belongs to another person is out of its reach.
        if (targets.Exists(target => target.Uid != player.Uid && !Bots.IsBot(target.Uid)))
            throw new Refusal((int)ERROR.ErrPublicLocked);
        foreach (Player target in targets)
            Run(target, (Group)request.ModCmd, request.ActCmd, words);
        return new ManageToolRsp { Res = "done" };
    }

    private static void Run(Player player, Group group, int operation, string[] words)
    {
        // A case whose guard fails, such as a reward without words, falls to the default and is
        // refused.
        switch (group)
        {
            // The operation's number is the kind of thing to give.
            case Group.Give when operation is >= (int)PropertyType.Wanted and <= (int)PropertyType.ShieldSkin:
                var type = (PropertyType)operation;
                // Adds to the present amount, and a negative number takes away. The sum is made in
                // 128 bits so that it cannot wrap: 100 with -250 gives 0, and a sum beyond the
                // range of long stops at long.MaxValue.
                player.SetAmount(type, (long)Int128.Clamp((Int128)player.Amount(type) + Number(words, 0), 0, long.MaxValue));
                break;
            case Group.Reward when words.Length > 0:
                player.Deliver(Deliveries.Read(words));
                break;
            case Group.Event when words.Length > 0:
                // The two numbers may be left out or unreadable; 3600 and 1 then take their place.
                Events.Start(player, words[0], Number(words, 1, 3600), Number(words, 2, 1));
                break;
            case Group.World when operation == 1:
                IslandRecord island = player.Record<IslandRecord>();
                long last = player.World.Tables.Get<SnoutkinOrbelleConfigAry>("SnoutkinOrbelle").Ary[0].MaxOrbelle;
                // Clamped while still a long, so a huge number ends at the last island instead of
                // wrapping in the cast; 0 gives island 1. The parts are renewed below, as the old
                // ones were built on the former island.
                island.Id = (int)Math.Clamp(Number(words, 0), 1, last);
                island.Parts = IslandRecord.NewParts();
                break;
            case Group.World when operation == 2:
                player.Record<AccountRecord>().GuideComplete = true;
                break;
            case Group.World when operation == 3:
                player.Record<NextSpinRecord>().Slot = (int)Number(words, 0);
                break;
            case Group.World when operation == 4:
                Pets.Give(player, (int)Number(words, 0));
                break;
            default:
                throw new Refusal((int)ERROR.ErrInvalidParam);
        }
    }

    /// <summary>
    /// Reads the word at this position as a whole number. If it is missing or unreadable, as "5x"
    /// is, the default is used, and without a default the request is refused.
    /// </summary>
    private static long Number(string[] words, int at, long? otherwise = null) =>
        at < words.Length && long.TryParse(words[at], NumberStyles.Integer, CultureInfo.InvariantCulture, out long value)
            ? value
            : otherwise ?? throw new Refusal((int)ERROR.ErrInvalidParam);
}
