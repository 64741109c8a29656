/*
 * Plays the side games and collects the rewards of a simulated player by sending requests through
 * a Hand. LongGame walks the table All from top to bottom on arrival, and after each batch of
 * spins takes only the entries marked Often; WatchFilms is called apart from it. Much is simply
 * asked for without checking whether it is due, and a null reply is read as a refusal, which is
 * what ends most of the loops. Where a method reads a player's record after a request, it counts
 * on the handler having changed that same record.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Months;

/// <summary>When in a sitting a player looks at something.</summary>
public enum When { Coming, Often }

/// <summary>
/// Everything that pays besides the wheel, as a player with time for it would use it. A new event is one more line: what it
/// brings stands in the table under its name at once.
/// </summary>
public static class Habits
{
    /// <summary>
    /// The order matters, because entries draw on the same coins, energy and items: what an early
    /// one wins, a later one can spend. The name is also the key under which LongGame books the
    /// gains, so two entries with one name, or one called like its own sources such as "wheel" or
    /// "shop", would be added together.
    /// </summary>
    public static readonly (string Name, When When, Action<Hand> Play)[] All =
    [
        ("check-in", When.Coming, static hand =>
        {
            hand.Post("dailybonus/reward");
            for (int box = 1; box <= 4; box++)
                hand.Post("dailybonus/getSumReward", "rewardId=" + box);
            hand.Post("userprotect/diligent");
        }),
        ("friends", When.Coming, static hand => hand.Post(URLs.FreeEnergyGet, "all=1&puid=0," + string.Join(',', Friends.Of(hand.Player).Friends))),
        ("letters", When.Coming, ReadLetters),
        ("gold mine", When.Often, DigGold),
        ("card sets", When.Often, static hand =>
        {
            // Each group is asked for, complete or not; the reply is not looked at, so an
            // unfinished set costs one request and nothing else here.
            foreach (SnoutkinGuardCardConfig group in CardTables.Groups(hand.World))
                hand.Ask<GuardCardCompleteRsp>(CMD.GameGuardCardCompleteReq, new GuardCardCompleteReq { GroupId = group.GroupId });
        }),
        ("clan help", When.Coming, static hand =>
        {
            // The world's clock in milliseconds serves as message number, so requests made at
            // different times carry different numbers.
            if (Clan.Of(hand.Player) != null)
                hand.Ask<FamilyHelpRsp>(CMD.FamilyHelpReq, new FamilyHelpReq { Type = ModuleType.UserData, PropID = PropertyType.Energy, MsgID = hand.World.NowMs });
        }),
        ("clan tasks", When.Often, DoClanTasks),
        ("clan cup", When.Often, static hand =>
        {
            // Three matches with one rank reward and three stages each make 12 requests a visit,
            // whatever has been reached.
            for (int match = 1; match <= 3; match++)
            {
                hand.Ask<FamilyCompFamilyRankRewardRsp>(CMD.FamilyCompFamilyRankRewardReq, new FamilyCompFamilyRankRewardReq { SID = match });
                for (int stage = 1; stage <= 3; stage++)
                    hand.Ask<FamilyCompStageRewardRsp>(CMD.FamilyCompStageRewardReq, new FamilyCompStageRewardReq { SID = match, Stage = stage });
            }
        }),
        ("wheel event", When.Often, static hand =>
        {
            hand.Post(URLs.WheelEventReward);
            hand.Ask<WheelScoreRewardRsp>(CMD.WheelScoreRewardReq, new WheelScoreRewardReq());
            hand.Ask<AccumulateStageRewardRsp>(CMD.AccumulateStageRewardReq, new AccumulateStageRewardReq());
        }),
        ("star race", When.Often, static hand =>
        {
            hand.Post(URLs.StarCompGetRankReward);
            for (int chest = 1; chest <= 9; chest++)
                hand.Post(URLs.StarCompGetStageReward, "stage=" + chest);
        }),
        ("season pass", When.Often, static hand => hand.Ask<PassRewardRsp>(CMD.GamePassRewardReq, new PassRewardReq
        {
            Infos = { Enumerable.Range(1, 40).Select(static level => new PassRewardInfo { ID = level, FreeReward = true }) },
        })),
        ("lucky flip", When.Often, FlipCards),
        ("builders' days", When.Often, static hand =>
        {
            // Stops at a reply without level rewards as well as at null. A test for null alone
            // would go round for ever if the answer were an empty list.
            while (hand.Ask<GameBuildingScoreAwardRsp>(CMD.GameBuildingScoreAwardReq, new GameBuildingScoreAwardReq()) is { LevelRewards.Count: > 0 })
            {
            }
        }),
        ("lucky cards", When.Coming, static hand =>
        {
            hand.Ask<ScratchCardInfoRsp>(CMD.ScratchCardInfoReq, new ScratchCardInfoReq());
            while (hand.Ask<ScratchCardOpenRsp>(CMD.ScratchCardOpenReq, new ScratchCardOpenReq()) != null)
            {
            }
        }),
        ("wish tree", When.Coming, static hand =>
        {
            // The six balls are put straight into the player's hands, not asked for by a request.
            // FreeDay keeps this to once per day of the world: the second sitting of a day finds
            // its own day there and gets none.
            if (Events.Running(hand.Player, WishTree.Id) != null && hand.Player.Record<WishTreeRecord>().FreeDay != hand.World.Day())
            {
                hand.Player.Give(PropertyType.WishTreeBall, 6);
                hand.Player.Record<WishTreeRecord>().FreeDay = hand.World.Day();
            }
            while (hand.Ask<WishTreeDrawRsp>(CMD.GameWishTreeDrawReq, new WishTreeDrawReq { ButtonID = 1 }) != null)
            {
            }
            // Asked for after the draws, so that stages reached in this visit can be paid in the
            // same visit.
            for (int stage = 1; stage <= 15; stage++)
                hand.Ask<WishTreePersonRewardRsp>(CMD.GameWishTreePersonRewardReq, new WishTreePersonRewardReq { ID = stage });
        }),
        ("coin mine", When.Coming, DigForTheBox),
        ("magic tree", When.Often, ShootPresents),
        ("orders", When.Often, FillOrders),
        ("puzzle", When.Often, LayPuzzle),
        ("treasure draw", When.Coming, static hand =>
        {
            hand.Ask<TreasureDrawInfoRsp>(CMD.ActionTreasureDrawInfoReq, new TreasureDrawInfoReq());
            // Any stops at the first ring that is accepted, so ring 3 is tried first and 2 and 1
            // only where those before were refused. After each success the search starts again at
            // 3, and the loop ends when the three are refused in a row.
            while (((int[])[3, 2, 1]).Any(ring => hand.Ask<TreasureDrawExploreRsp>(CMD.ActionTreasureDrawExploreReq, new TreasureDrawExploreReq { Type = ring }) != null))
            {
            }
        }),
        ("treasure hunt", When.Coming, HuntTreasure),
        ("lucky pool", When.Coming, ThrowDarts),
        ("dungeon", When.Coming, FightBoss),
        ("party", When.Coming, Dance),
        ("voyage", When.Coming, Sail),
        ("clan store", When.Coming, static hand =>
        {
            // Each item is bought until it is refused before the next gets its turn, so the order
            // of this list decides what the means go to first.
            foreach (string goods in (string[])["clanEnergy2", "clanEnergy1", "clanEventEnergy", "clanCoins2", "clanEventCoins", "clanCoins1"])
                while (hand.Exchange(goods))
                {
                }
        }),
        // Won diamonds become energy, once the gauge is no longer full: nobody needs them more for anything else.
        ("diamonds", When.Coming, static hand =>
        {
            // The gauge is read before each purchase, not after, so the last one may lift the
            // energy above the maximum.
            while (hand.Energy < Snoutkin.Server.Wheel.MaxEnergy(hand.Player) && hand.Exchange("energy4"))
            {
            }
        }),
    ];

    /// <summary>For players who watch films.</summary>
    public static void WatchFilms(Hand hand)
    {
        // A missing list throws here, as the reply is taken for granted. The limit is per day but
        // this runs on each arrival, so a later sitting on the same day asks again for films
        // already seen and ignores the replies.
        foreach (AdvertisingSceneInfo scene in hand.Ask<AdvertisingListRsp>(CMD.GameAdListReq, new AdvertisingListReq())!.List.Where(static scene => scene.DailyRewardLimit > 0))
            for (int film = 0; film < scene.DailyRewardLimit; film++)
            {
                // Each film is two requests in this order, the showing and then its reward.
                hand.Ask<AdvertisingPopRsp>(CMD.GameAdPopReq, new AdvertisingPopReq { SceneID = scene.SceneID });
                hand.Ask<AdvertisingRewardRsp>(CMD.GameAdRewardReq, new AdvertisingRewardReq { SceneID = scene.SceneID });
            }
        foreach (string box in (string[])["adGiftBox1", "adGiftBox2"])
        {
            hand.Post("videoAD/pop", "name=" + box);
            hand.Post("videoAD/reward", "name=" + box);
        }
    }

    private static void ReadLetters(Hand hand)
    {
        foreach (GameMailMsg mail in hand.Ask<GameMailListRsp>(CMD.GameMailListReq, new GameMailListReq())!.List)
            hand.Ask<GameMailReceiveAwardRsp>(CMD.GameMailAwardReq, new GameMailReceiveAwardReq { ID = mail.ID });
        // The ids are copied with ToList first, since a claim may change the messages while they
        // would still be walked through.
        foreach (int message in hand.Player.Record<MessagesRecord>().Messages.Where(static message => message.Rewards.Count > 0).Select(static message => message.Id).ToList())
            hand.Post(URLs.MsgcenterGetReward, "id=" + message);
    }

    /// <summary>Miners are hired where a day or two of digging on the island is not missed.</summary>
    private static void DigGold(Hand hand)
    {
        if (hand.Post("usergold/get") is not { } mine || mine["curGold"] == null)
            return;
        // Claims exactly the amount that the mine has just reported.
        hand.Post("usergold/getGold", "gold=" + mine["curGold"]);
        var levels = hand.Player.Record<MineRecord>().Levels;
        // Only islands already left behind have miners, and each gets at most one level per visit:
        // an island missing from the record counts as level 0 and asks for 1, one at 4 asks for 5,
        // one at 5 is passed over. This runs before LongGame builds, so miners are paid ahead of
        // buildings.
        for (int island = 1; island < hand.Island; island++)
            if (levels.GetValueOrDefault(island) < 5)
                hand.Post("usergold/levelUp", $"id={island}&level={levels.GetValueOrDefault(island) + 1}");
    }

    private static void DoClanTasks(Hand hand)
    {
        if (!Modules.IsOpen(hand.Player, "family"))
            return;
        // A player without a clan is put into the first open one that has room and at least nine
        // members, directly and without a request. If there is none, the player stays alone and
        // the requests below are sent all the same.
        if (Clan.Of(hand.Player) == null)
            Clan.All(hand.World).FirstOrDefault(static clan => clan.Record.Door == ClanDoor.Open && clan is { IsFull: false, Record.Members.Count: > 8 })?.Admit(hand.Player);
        hand.Call<Pb.TaskTribeRsp>(Pb.CMD.CMD_TASK_TRIBE_REQ, new Pb.TaskTribeReq());
        List<ClanTask> tasks = hand.Player.Record<ClanTasksRecord>().Tasks;
        // The place in the list, counted from 1, is the group number that the request needs: the
        // task at index 0 goes out as group 1. Walking by index also bears a list that changes
        // during a claim.
        for (int i = 0; i < tasks.Count; i++)
            if (!tasks[i].IsTaken)
                hand.Call<Pb.TaskTribeSingleRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_SINGLE_REWARD_REQ, new Pb.TaskTribeSingleRewardReq { groupID = i + 1, name = tasks[i].Name });
        for (int stage = 1; stage <= 3; stage++)
            hand.Call<Pb.TaskTribeStageRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_STAGE_REWARD_REQ, new Pb.TaskTribeStageRewardReq { stageID = stage });
        for (int task = 1; task <= 4; task++)
            hand.Ask<GameLimitTaskAwardRsp>(CMD.GameFamilyLimitTaskAwardReq, new GameLimitTaskAwardReq { TaskId = task });
    }

    private static void FlipCards(Hand hand)
    {
        if (Events.Running(hand.Player, CardFlip.Id) == null)
            return;
        CardFlipRecord game = hand.Player.Record<CardFlipRecord>();
        // Picks one of four places at random as long as the game stands at Ready. The status is
        // read afresh each time round, so a joker or the end of the game stops it, and so does a
        // refused card.
        while (game.Status == CardFlipStatus.Ready && hand.Post(URLs.GuessOpenCard, "pos=" + hand.World.Dice.Next(4)) != null)
        {
        }
        // Only a decided game is left. One that stopped at Ready because a card was refused stays
        // open and goes on at the next visit.
        if (game.Status is CardFlipStatus.Joker or CardFlipStatus.Finished)
            hand.Post(URLs.GuessExitGame);
    }

    /// <summary>Straight down where the ground allows it, with a few cells to the sides.</summary>
    private static void DigForTheBox(Hand hand)
    {
        CoinMinerRecord mine = hand.Player.Record<CoinMinerRecord>();
        // Goes on to another shaft as long as the reply shows no waiting time; a waiting time or a
        // null reply ends the visit.
        while (hand.Ask<GameMiningDetailRsp>(CMD.GameMiningDetailReq, new GameMiningDetailReq()) is { FlushTime: 0 })
        {
            // Cells is one flat array, row after row, so a cell's row is its index divided by
            // Columns and its column is the remainder.
            int way = mine.Cells.Length / MineShaft.Columns;
            for (int row = 0; row < way; row++)
            {
                // Read again for each row, because digging and blasting further up may already
                // have emptied cells down here.
                int[] cells = [.. Enumerable.Range(row * MineShaft.Columns, MineShaft.Columns).Where(cell => mine.Cells[cell] is not (MineShaft.Rock or MineShaft.Empty))];
                int box = Array.Find(cells, cell => mine.Cells[cell] == MineShaft.Box);
                // A row with the box costs one dig, at the box itself. In others the first cell
                // that can be dug is taken, and in odd rows a second: 1 + row % 2 gives 1, 2, 1,
                // 2. A refused shovel ends the whole visit and leaves the shaft as it is.
                foreach (int cell in box > 0 ? [box] : cells.Take(1 + row % 2))
                    if (hand.Ask<GameMiningUseItemRsp>(CMD.GameMiningUseItemReq, new GameMiningUseItemReq { ItemType = PropertyType.MiningItemShovel, DestroyCells = { cell } }) == null)
                        return;
                if (box > 0)
                    break;
                // Comes after the shovel, because a bomb needs an empty cell in this row to lie
                // in.
                Blast(hand, mine.Cells, row);
            }
            // Without this return a refused award would leave the shaft unchanged and the outer
            // loop would dig it again.
            if (hand.Ask<GameMiningRewardRsp>(CMD.GameMiningFinalAwardReq, new GameMiningRewardReq()) == null)
                return;
            // The longer sets come first, since the shorter ones are made of the same numbers and
            // could use up what the longer ones need.
            foreach (string set in (string[])["2_4_5_6", "1_3_5_6", "2_4_5", "1_3_5"])
                hand.Ask<GameMiningBabyTradeRsp>(CMD.GameMiningTradeReq, new GameMiningBabyTradeReq { GroupId = set });
        }
    }

    /// <summary>A bomb lies in a hollow and breaks the ice around it.</summary>
    private static void Blast(Hand hand, int[] cells, int row)
    {
        // The search covers this one row, yet the index it returns counts from the start of the
        // whole array.
        int hollow = Array.IndexOf(cells, MineShaft.Empty, row * MineShaft.Columns, MineShaft.Columns);
        if (hollow < 0 || hand.Player.Amount(PropertyType.MiningItemBomb) == 0)
            return;
        // Row and column are compared separately, so the block of three by three is cut off at the
        // edges; plain index steps would run over from the end of one row into the next. Rock and
        // hollows are left out, the bomb's own cell among them, so at most eight cells remain.
        int[] around = [.. Enumerable.Range(0, cells.Length).Where(cell => Math.Abs(cell / MineShaft.Columns - row) <= 1
            && Math.Abs(cell % MineShaft.Columns - hollow % MineShaft.Columns) <= 1 && cells[cell] is not (MineShaft.Rock or MineShaft.Empty))];
        // A bomb is spent only where it breaks at least three cells.
        if (around.Length > 2)
            hand.Ask<GameMiningUseItemRsp>(CMD.GameMiningUseItemReq, new GameMiningUseItemReq { ItemType = PropertyType.MiningItemBomb, DestroyCells = { around } });
    }

    private static void ShootPresents(Hand hand)
    {
        hand.Post(URLs.MagicTreeInfo);
        // One round shoots at each box still marked true. A magic bottle is used only while
        // snowballs are left, and if it is accepted the boxes are read anew for another round;
        // otherwise the loop ends.
        do
        {
            List<bool> boxes = hand.Player.Record<MagicTreeRecord>().Boxes;
            for (int box = 0; box < boxes.Count && hand.Player.Amount(PropertyType.SnowBall) > 0; box++)
                if (boxes[box])
                    hand.Post(URLs.MagicTreeShot, $"boxId={box + 1}");
        }
        while (hand.Player.Amount(PropertyType.SnowBall) > 0 && hand.Post(URLs.UseMagicBottle) != null);
        // Sets of six are traded until refused, and only then sets of five, which would otherwise
        // take the pieces that a six needs.
        foreach (string set in (string[])["1_2_3_4_5_6", "1_2_3_4_5"])
            while (hand.Post(URLs.MagicTreeReward, "options=" + set) != null)
            {
            }
    }

    private static void FillOrders(Hand hand)
    {
        if (hand.Post(URLs.IndentMissionData) == null)
            return;
        for (int order = 1; order <= 6; order++)
            hand.Post(URLs.IndentMissionSimpleReward, "id=" + order);
        hand.Post(URLs.IndentMissionBatchReward);
    }

    private static void LayPuzzle(Hand hand)
    {
        hand.Ask<GamePieceHardSelectRsp>(CMD.GamePieceHardSelectReq, new GamePieceHardSelectReq { HardType = 2 });
        if (hand.Ask<GamePieceDetailRsp>(CMD.GamePieceDetailReq, new GamePieceDetailReq()) is not { } detail)
            return;
        // Tasks are paid before pieces are laid, so pieces won by them can be laid in the same
        // visit.
        foreach (PieceTaskVo task in detail.PieceInfo.TaskList)
            hand.Ask<GamePieceTaskRewardRsp>(CMD.GamePieceTaskRewardReq, new GamePieceTaskRewardReq { TaskId = task.TaskId });
        // Piece1 + piece expects nine piece types with consecutive values in PropertyType.
        for (int piece = 0; piece < 9; piece++)
            if (hand.Player.Amount(PropertyType.Piece1 + piece) > 0)
                hand.Ask<GamePieceLightRsp>(CMD.GamePieceLightReq, new GamePieceLightReq { PiecePropId = PropertyType.Piece1 + piece, Light = true });
        // Magic pieces go where the last ones are missing.
        PuzzleRecord puzzle = hand.Player.Record<PuzzleRecord>();
        // Magic pieces are used only if they complete the picture, and at most two of them. With 7
        // placed and one magic piece nothing happens, as 2 are missing; with 8 placed that one
        // piece is used.
        if (puzzle.Difficulty > 0 && 9 - puzzle.Placed.Count is > 0 and var missing && missing <= Math.Min(2, hand.Player.Amount(PropertyType.PieceMagic)))
            for (int piece = 1; piece <= 9; piece++)
                if (!puzzle.Placed.Contains(piece))
                    hand.Ask<GamePieceMagicTradeRsp>(CMD.GamePieceMagicReq, new GamePieceMagicTradeReq { PiecePropId = PropertyType.Piece1 + piece - 1 });
        hand.Ask<GamePieceFinishRsp>(CMD.GamePieceFinishReq, new GamePieceFinishReq());
    }

    /// <summary>Coins for a few spins are always there; the building comes first.</summary>
    private static void HuntTreasure(Hand hand)
    {
        long budget = hand.Coins / 5;
        // The floor is fixed before the first spin: of 1,000,000 coins 800,000 stay. Coins won on
        // the way lengthen the game, and the last spin may end a little below the floor.
        long floor = hand.Coins - budget;
        while (hand.Coins > floor && hand.Ask<TreasureSpinRsp>(CMD.GameTreasureSpinReq, new TreasureSpinReq { Bet = 1 }) != null)
            hand.Ask<TreasureAwardRsp>(CMD.GameTreasureRewardReq, new TreasureAwardReq());
    }

    private static void ThrowDarts(Hand hand)
    {
        if (hand.Post(URLs.LuckyPoolList) == null)
            return;
        // The player's own pool comes first, then those of friends, with seven boxes each until
        // the darts run out. ToList keeps the walk independent of changes to the friends.
        foreach (long owner in Friends.Of(hand.Player).Friends.Prepend(hand.Player.Uid).ToList())
            for (int box = 1; box <= 7 && hand.Player.Amount(PropertyType.Dart) > 0; box++)
                hand.Post(URLs.LuckyPoolBeatBox, $"tuid={owner}&number={box}");
    }

    private static void FightBoss(Hand hand)
    {
        if (hand.Call<Pb.DungeonEntranceRsp>(Pb.CMD.CMD_DUNGEON_ENTRANCE_REQ, new Pb.DungeonEntranceReq()) == null)
            return;
        // At most two bosses a visit. The call gives the key, the info request turns it into a key
        // and sign for the shots, and shots follow until no health remains or one is refused. If
        // the call or the info is refused, no further boss is tried.
        for (int call = 0; call < 2 && hand.Call<Pb.DungeonCallRsp>(Pb.CMD.CMD_DUNGEON_CALL_REQ, new Pb.DungeonCallReq()) is { } boss
            && hand.Call<Pb.DungeonInfoRsp>(Pb.CMD.CMD_DUNGEON_INFO_REQ, new Pb.DungeonInfoReq { dungeonKey = boss.dungeonKey }) is { } fight; call++)
            while (hand.Call<Pb.DungeonShotRsp>(Pb.CMD.CMD_DUNGEON_SHOT_REQ, new Pb.DungeonShotReq
            {
                dungeonKey = fight.dungeonKey, sign = fight.sign, uid = hand.Player.Uid, damage = 550,
            }) is { remainHp: > 0 })
            {
            }
        // Goes by the record and not by the fights above, so prizes still lying there from earlier
        // visits are claimed too. The keys are copied because a claim may take its prize out of
        // the record.
        foreach (string prize in hand.Player.Record<DungeonRecord>().Prizes.Select(static prize => prize.Key).ToList())
            hand.Call<Pb.DungeonRewardRsp>(Pb.CMD.CMD_DUNGEON_REWARD_REQ, new Pb.DungeonRewardReq { dungeonKey = prize });
    }

    private static void Dance(Hand hand)
    {
        if (hand.Ask<SnoutkinPartyInfoRsp>(CMD.SnoutkinPartyInfoReq, new SnoutkinPartyInfoReq()) is not { } party)
            return;
        // Draws of ten go first and single ones use up the rest: enough for 23 draws makes two
        // tens and three ones.
        foreach (int times in (int[])[10, 1])
            while (hand.Ask<SnoutkinPartyDrawRsp>(CMD.SnoutkinPartyDrawReq, new SnoutkinPartyDrawReq { Times = times }) != null)
            {
            }
        // The stages were read before the draws, but only their thresholds are used, so the list
        // is still good for claiming now.
        foreach (SnoutkinPartyProgressInfo stage in party.Levels)
            hand.Ask<SnoutkinPartyProgressRewardRsp>(CMD.SnoutkinPartyProgressRewardReq, new SnoutkinPartyProgressRewardReq { Progress = stage.Times });
    }

    /// <summary>With the coins that wait for the next building.</summary>
    private static void Sail(Hand hand)
    {
        if (hand.Post(URLs.SnoutAdventureInfo) == null)
            return;
        long floor = hand.Coins / 2;
        // A reward is always tried first and is not bound by the floor; only if there is none, and
        // coins are above half of what was there at the start, is the first of five parts bought
        // that is accepted. Each success starts the round again.
        while (hand.Post(URLs.SnoutAdventureReward) != null || (hand.Coins > floor && Enumerable.Range(1, 5).Any(part => hand.Post(URLs.SnoutAdventureBuy, "buildID=" + part) != null)))
        {
        }
    }
}
