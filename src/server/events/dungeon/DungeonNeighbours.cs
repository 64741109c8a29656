/*
 * Plays the bots' part in boss fights. Call presents a visiting player with bosses of bots, while
 * Join, Come and HearClanCall send bots to shoot. Their timed shots go through Shoot, which plans
 * one shot at a time and looks the fight up again by its key before each. Damage is dealt by
 * Dungeon.Hit, as for players, so the bots appear in the ranking too.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The other inhabitants have bosses too: they call for help, come when they are called, and shoot.</summary>
public static class DungeonNeighbours
{
    private const int MostWhoCome = 3, Shots = 4, OwnShots = 12, SomeShots = 2, BusySeconds = 120;

    /// <summary>They leave at least this share of a player's boss to the player.</summary>
    private const double Left = .4;

    private static readonly TimeSpan s_firstShot = TimeSpan.FromSeconds(5), s_nextShot = TimeSpan.FromSeconds(7), s_nextOwnShot = TimeSpan.FromSeconds(11);

    /// <summary>A friend or somebody of the clan has found a boss that is too strong, unless somebody is calling already.</summary>
    public static void Call(Player player)
    {
        // Beaten bosses remain among the open calls, so they are not counted as somebody calling.
        if (DungeonHelp.OpenCalls(player).Any(static call => call.Fight.Hp > 0))
            return;
        World world = player.World;
        Clan? clan = Clan.Of(player);
        List<Player> others = Bots.Active(world, Friends.Of(player).Friends.Concat(clan?.Record.Members.Keys ?? Enumerable.Empty<long>()));
        if (others.Count == 0)
            return;
        Player owner = others[world.Dice.Next(others.Count)];
        DungeonFight fight = Dungeon.Running(owner) ?? BeginWith(owner);
        DungeonHelp.Call(owner, fight, player);
        // Strangers call only along with a friend or clan member: where the method has returned
        // above, the world's room stays quiet too.
        CallTheWorld(player);
        if (clan?.Member(owner.Uid) != null)
            world.Say(owner.Uid, clan.Room, "", Payload(owner, fight));
    }

    /// <summary>Some have nobody to ask but strangers.</summary>
    private static void CallTheWorld(Player player)
    {
        World world = player.World;
        Player stranger = Bots.Random(world);
        world.Say(stranger.Uid, ChatRooms.World, ChatWords.Draw(world, ChatTalks.For(player).Helpless), Payload(stranger, Dungeon.Running(stranger) ?? BeginWith(stranger)));
    }

    /// <summary>
    /// HearClanCall looks for the same ExtraChatType. Despite its name, totalTime carries the
    /// moment the fight ends, not a length.
    /// </summary>
    private static JObject Payload(Player owner, DungeonFight fight) =>
        new() { ["ExtraChatType"] = 2, ["dungeonId"] = fight.Key, ["friendId"] = owner.Uid, ["totalTime"] = fight.Until };

    private static DungeonFight BeginWith(Player owner)
    {
        World world = owner.World;
        DungeonFight fight = Dungeon.Begin(owner);
        // Taken before the first hit, so each part is reckoned from full strength. A shooter takes
        // 5 to 15 percent, as Next leaves out the 16, so three shooters take 45 at most and the
        // boss survives.
        long whole = fight.Hp;
        foreach (Player shooter in Bots.Random(world, SomeShots, owner.Uid).Prepend(owner))
            Dungeon.Hit(owner, fight, shooter, whole * world.Dice.Next(5, 16) / 100, SceneOf(owner, shooter));
        return fight;
    }

    private static Pb.DungeonShotScene SceneOf(Player owner, Player shooter) =>
        owner.Uid == shooter.Uid ? Pb.DungeonShotScene.DungeonShotSceneSelf : Pb.DungeonShotScene.DungeonShotSceneFriend;

    /// <summary>Whoever enters a fight does not stay alone for long.</summary>
    internal static void Join(Player owner, DungeonFight fight)
    {
        // Without this pause each further join would start another row of shots beside the one
        // under way.
        if (fight.BusyUntil > owner.World.Now)
            return;
        fight.BusyUntil = owner.World.Now + BusySeconds;
        // A bot fires 12 shots at its own boss, the first after 5 seconds and then one every 11,
        // so the last falls after 126. A player's boss gets one friend with two shots, and only if
        // no bot is among the fighters yet.
        if (Bots.IsBot(owner.Uid))
            Shoot(owner.World, fight.Key, owner.Uid, OwnShots, s_firstShot);
        else if (!fight.Fighters.Keys.Any(Bots.IsBot) && Bots.Active(owner.World, Friends.Of(owner).Friends) is [var friend, ..])
            Shoot(owner.World, fight.Key, friend.Uid, SomeShots, s_firstShot);
    }

    /// <summary>Not all who are called have time.</summary>
    internal static void Come(Player owner, DungeonFight fight, List<Player> called, Pb.DungeonShotScene scene)
    {
        int place = 0;
        foreach (Player helper in called.OrderBy(_ => owner.World.Dice.Next()).Take(MostWhoCome))
        {
            // The scene is set now because Shoot reads it later. The entry also shows Join that a
            // bot is coming. The helpers begin after 7, 9 and 11 seconds.
            Dungeon.Fighter(fight, helper.Uid).Scene = scene;
            Shoot(owner.World, fight.Key, helper.Uid, Shots, s_firstShot + ++place * TimeSpan.FromSeconds(2));
        }
    }

    /// <summary>A member has called in the clan's room.</summary>
    internal static void HearClanCall(Player caller, JObject append)
    {
        // The key in the message must be that of the caller's living boss, so an old invitation
        // brings nobody.
        if ((int?)append["ExtraChatType"] != 2 || Clan.Of(caller) is not { } clan || Dungeon.Running(caller) is not { } fight || fight.Key != (string?)append["dungeonId"])
            return;
        // Each call is counted, and Join reports the number, but only the first one brings
        // helpers.
        if (fight.ClanCalls++ == 0)
            Come(caller, fight, Bots.Active(caller.World, clan.Record.Members.Keys), Pb.DungeonShotScene.DungeonShotSceneFamily);
    }

    private static void Shoot(World world, string key, long uid, int shots, TimeSpan after) => world.Later(after, () =>
    {
        // The fight may have been beaten, expired or dropped since the shot was planned. Returning
        // here ends the row, because the next shot is planned only at the end.
        if (Dungeon.Find(world, key) is not var (owner, fight) || fight.Hp <= 0 || fight.Until <= world.Now)
            return;
        Player shooter = world.Player(uid);
        bool isOwn = owner.Uid == uid;
        Pb.DungeonNewAttackConfig cannon = Dungeon.Cannon(world);
        long damage = world.Dice.Next((int)cannon.minDamage, (int)cannon.maxPerfectDamage);
        long byOthers = fight.Fighters.Where(static fighter => Bots.IsBot(fighter.Key)).Sum(static fighter => fighter.Value.Damage);
        // With a strength of 1000 the bots may take 600 together: after 550, a shot of 70 is not
        // fired, and this helper stops for good. The boss's owner is not held back, though its
        // damage counts in the sum.
        if (!isOwn && byOthers + damage > Dungeon.Rules(world).hp * (1 - Left))
            return;
        Pb.DungeonShotScene scene = Dungeon.Fighter(fight, uid).Scene;
        Dungeon.Hit(owner, fight, shooter, damage, scene == Pb.DungeonShotScene.DungeonShotSceneInit ? SceneOf(owner, shooter) : scene);
        if (shots > 1)
            Shoot(world, key, uid, shots - 1, isOwn ? s_nextOwnShot : s_nextShot);
    });
}
