/*
 * Plays through the pet room as a player would: a logged-in game is tapped by node path or shown
 * text, waits for what each tap should bring, and saves pictures on the way. Each test prepares
 * its player through the callback of WithPets and, directly or after a failed try, goes in through
 * Enter, which needs the game to stand at the wheel. Results are read from the client's pet data
 * or, where the server must have taken part, from the server's own records through Server.Change.
 * The steps inside a test build on one another, so moving one changes what the later ones find.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>A player with pets: the first egg, the room, cake, snacks and eggs that follow.</summary>
public sealed class PetRoomTests
{
    /// <summary>
    /// Put in front of a node's name to give its path, so Room + "Get" is
    /// "UIPetMainView/Content/Get".
    /// </summary>
    private const string Room = "UIPetMainView/Content/";

    /// <summary>
    /// Opens the two modules first and runs the test's own callback on the same player afterwards,
    /// so the callback has the last word. Without a callback the player has just the opened
    /// modules.
    /// </summary>
    private static GameRun WithPets(Action<Player>? equip = null) => GameRun.LoggedIn(equip: player =>
    {
        player.Record<ModulesRecord>().Open.AddRange(["bet", "pet"]);
        equip?.Invoke(player);
    });

    /// <summary>
    /// Asks the manager at each use instead of keeping the data, so a test sees what belongs to the
    /// game it has running.
    /// </summary>
    private static PetRuntimeData Data => PetMgr.Instance.Data;

    /// <summary>
    /// Leaves the room open and at rest: the wait for the feeding button proves that it opened, and
    /// the two seconds after it let the room settle before the next tap.
    /// </summary>
    private static void Enter(GameRun game)
    {
        game.Seconds(2);
        game.Tap(Stage.Root.GetInChildren<PetEntrance>()!.Node);
        game.Until("the room is there", () => game.Sees(Room + "FeedExp"), seconds: 10);
        game.Seconds(2);
    }

    /// <summary>
    /// One long visit in which the dog is fed, the cat is hatched, the bear cannot be paid for and
    /// the cat becomes the follower.
    /// </summary>
    [Fact]
    public void PetsAreFedHatchedAndFollow()
    {
        using var game = WithPets(player =>
        {
            Pets.Give(player, Pets.Dog);
            // Stocks are set to run out exactly: three cakes for three taps, and one snack so that
            // the second tap on FeedEnergy has to open the shop.
            player.SetAmount(PropertyType.PetExp, 3);
            player.SetAmount(PropertyType.PetSnacks, 1);
        });
        game.Seconds(2);
        game.SavePicture("pets-at-the-wheel");
        Enter(game);
        game.SavePicture("pets-room");
        // Taken before the feeding and read after it, so the check below also needs the client to
        // update this same object and not to put a new one in its place.
        var dog = Data.GetPetData(PetIds.Dog)!;
        for (int cake = 1; cake <= 3; cake++)
        {
            game.Tap(Room + "FeedExp");
            game.Seconds(1.3f);
            game.SavePicture("pets-cake-" + cake);
        }
        game.Seconds(3);
        // The third cake ends exactly on the new level, with nothing left over.
        Assert.Equal((2, 0), (dog.Level, dog.Exp));
        game.Tap(Room + "FeedEnergy");
        game.Seconds(.9f);
        game.SavePicture("pets-snack");
        game.Seconds(3);
        game.Tap(Room + "FeedEnergy");
        game.Until("the shop offers snacks", () => game.Sees("QuickStorePopup"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("pets-no-snack");
        game.Tap("QuickStorePopup/CloseButton");
        game.Seconds(1);

        // The cat is not owned yet, so its page offers Get, which leads to the egg.
        game.Tap(ListButton(PetIds.Cat));
        game.Seconds(1);
        game.SavePicture("pets-room-egg");
        game.Tap(Room + "Get");
        game.Until("the egg is there", () => game.Sees("UIPetHatchView/Egg/Touch"), seconds: 10);
        game.Seconds(1);
        // Four taps must be enough to open the egg; the wait after them only gives the cat five
        // seconds to appear.
        for (int tap = 1; tap <= 4; tap++)
        {
            game.Tap("UIPetHatchView/Egg/Touch");
            game.Seconds(.8f);
            game.SavePicture("pets-egg-" + tap);
        }
        game.Until("the cat is out", () => game.Sees("UIPetHatchView/Pet/Confirm"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("pets-hatched");
        game.Tap("UIPetHatchView/Pet/Confirm");
        game.Seconds(1);
        game.Tap(ListButton(PetIds.Bear));
        game.Seconds(1);
        game.SavePicture("pets-room-paid-egg");
        game.Tap(Room + "Get");
        game.Until("there are too few diamonds", () => game.Sees("QuickStorePopup"), seconds: 5);
        game.Seconds(1);
        game.Tap("QuickStorePopup/CloseButton");
        game.Seconds(1);
        // The bear was the last one chosen, so the cat is picked again before Follow is tapped.
        game.Tap(ListButton(PetIds.Cat));
        game.Seconds(1);
        game.Tap(Room + "Follow");
        game.Until("the cat follows", () => game.Sees("With you"), seconds: 5);
        game.Seconds(.4f);
        game.SavePicture("pets-follow");
        // Looked up once, so that press and release hit the same point. The picture is taken in
        // between, while the button is held.
        var place = EngineRun.PlaceOf(game.Get(Room + "Skill2"));
        game.Press(place);
        game.Seconds(.3f);
        game.SavePicture("pets-skill");
        game.Release(place);
        game.Tap(Room + "Back");
        game.Seconds(2);
        game.SavePicture("pets-cat-at-the-wheel");
        // Asks the server, because the text seen in the room only shows what the client believes.
        Assert.Equal(PetIds.Cat, game.Server.Change(Global.UserData.Uid, static player => Pets.Of(player).Follower));
        game.CheckLog();
    }

    /// <summary>All five with closed and open eyes, hungry, and with what they have earned.</summary>
    [Fact]
    public void EveryPetIsAtHome()
    {
        using var game = WithPets(static player =>
        {
            // Levels differ from pet to pet: number 3, for example, gets 2 * 3 - 1 = 5. The
            // elephant alone has no energy, for the hungry look; the others have 90.
            for (int pet = Pets.Elephant; pet <= Pets.Dragon; pet++)
            {
                Pets.Give(player, pet);
                (player.Record<PetsRecord>().Pets[pet].Level, player.Record<PetsRecord>().Pets[pet].Energy) = (2 * pet - 1, pet == Pets.Elephant ? 0 : 90);
            }
        });
        Enter(game);
        for (int pet = PetIds.Elephant; pet <= PetIds.Dragon; pet++)
        {
            // The follower's button is left alone, as its page is taken to be on show already.
            if (Data.FollowPetID != pet)
                game.Tap(ListButton(pet));
            game.Seconds(3);
            game.SavePicture("pet-home-" + pet);
            // Waits for the lids themselves instead of a fixed time, so the next picture catches
            // the eyes closed.
            game.Until("it closes its eyes", () => game.Sees("UIPetMainView/Pet/Lids"), seconds: 12);
            game.SavePicture($"pet-home-{pet}-blinks");
        }
        game.Tap(Room + "Help");
        game.Until("the help is there", () => game.Sees("UICommonHelpPanel"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("pets-help");
        game.CheckLog();
    }

    /// <summary>
    /// Relies on the list showing the pets in the order of their ids, counted from 1: id 1 is the
    /// button at index 0. The room has to be open, or there is no button to index.
    /// </summary>
    private static Node ListButton(int pet) => Stage.Root.GetAllInChildren<UIPetListBtn>()[pet - 1].Node;

    /// <summary>Without the pets' answer there is no room to stand in, and the way back is open.</summary>
    [Fact]
    public void WithoutAnAnswerThePlayerStaysAtTheWheel()
    {
        using var game = WithPets(static player => Pets.Give(player, Pets.Dog));
        game.Seconds(2);
        // Set only after the login and the two seconds, so that it meets the request that follows
        // the tap.
        game.Faults.Refuse("pet/get", 500);
        game.Tap(Stage.Root.GetInChildren<PetEntrance>()!.Node);
        // Gives the tap time to take effect; checked at once, the condition below could hold
        // simply because nothing had happened yet.
        game.Seconds(1);
        game.Until("the wheel is free again", () => GameRun.CanTap && !UIManager.Instance.IsWinOpened(WinID.UIPetMainView), seconds: 10);
        game.Faults.Clear();
        // Going in for real is the last check: it fails if the refused try has left anything that
        // blocks the entrance.
        Enter(game);
    }

    /// <summary>
    /// Follows a toy from the first draw to a paid one, then to its second star and to play.
    /// </summary>
    [Fact]
    public void ToysAreDrawnPlayedWithAndMadeBetter()
    {
        using var game = WithPets(player =>
        {
            Pets.Give(player, Pets.Dog);
            // Using the skill beforehand gives the play at the end some energy to bring back to
            // 100.
            Pets.UseSkill(player, Pets.Dog);
            player.SetAmount(PropertyType.Diamond, 1000);
            player.Record<PetsRecord>().Wands = 3;
        });
        Enter(game);
        game.Tap(Room + "PlayToy");
        game.Until("the pet has no toy yet", () => game.Sees("Biscuit has no toy yet"), seconds: 5);
        game.Seconds(1);
        game.Tap("Confirm");
        game.Seconds(1);
        game.Tap(Room + "BuyToy");
        game.Until("the shop is there", () => game.Sees("UIPetToyView/Balls"), seconds: 5);
        game.Seconds(2);
        game.SavePicture("toys-shop");
        DrawToy(game, "toys-draw");
        Assert.Equal(1, Data.GetPetToyData(PetIds.Dog)!.Level);
        game.SavePicture("toys-shop-cooling");
        // The first draw went ahead without a question; this one comes while the ball is cooling
        // and must ask for diamonds, which the 1000 given above cover.
        game.Tap("UIPetToyView/Balls/Ball");
        game.Until("the price is asked", () => game.Sees("UICommonDialogDiamond"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("toys-price");
        game.Tap("UICommonDialogDiamond/Confirm");
        TakeToy(game);
        // Sets the count on the server and then in the client's data, so both agree on 5 wands
        // before the upgrade, whatever the draws have changed.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<PetsRecord>().Wands = 5);
        Data.SetMagicSticksCount(5);
        game.Tap("UIPetToyView/Toy2");
        game.Until("the toy is shown", () => game.Sees("UIPetToyUpgradeView/Upgrade"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("toys-toy");
        game.Tap("UIPetToyUpgradeView/Upgrade");
        game.Until("the toy has a second star", () => Data.GetPetToyData(PetIds.Dog)!.Level, 2, seconds: 5);
        game.Seconds(.8f);
        game.SavePicture("toys-better");
        game.Tap("UIPetToyUpgradeView/CloseButton");
        game.Seconds(1);
        game.Tap("UIPetToyView/CloseButton");
        game.Seconds(1);
        game.Tap(Room + "PlayToy");
        game.Seconds(1.2f);
        game.SavePicture("toys-play");
        game.Until("the pet has rested", () => Data.GetPetData(PetIds.Dog)!.CurEnergy, 100, seconds: 5);
        // Full energy does not yet mean that the player may tap again, so input is waited for
        // separately.
        game.Until("input is back", () => GameStateMgr.Instance.InputEnabled.Value, seconds: 5);
        game.SavePicture("toys-played");
        game.CheckLog();
    }

    /// <summary>
    /// Takes eight pictures half a second apart, four seconds in all from the tap, named for
    /// example toys-draw-1 to toys-draw-8. Needs the shop open and a draw that asks no price.
    /// </summary>
    private static void DrawToy(GameRun game, string name)
    {
        game.Tap("UIPetToyView/Balls/Ball");
        for (int moment = 1; moment <= 8; moment++)
        {
            game.Seconds(.5f);
            game.SavePicture($"{name}-{moment}");
        }
        TakeToy(game);
    }

    /// <summary>
    /// Ends both the free and the paid draw and leaves the shop open. The fifteen seconds have to
    /// cover whatever is shown before the prize.
    /// </summary>
    private static void TakeToy(GameRun game)
    {
        game.Until("the prize is shown", () => game.Sees("UIPetToyRewardView/Confirm"), seconds: 15);
        game.Seconds(1);
        game.SavePicture("toys-prize");
        game.Tap("UIPetToyRewardView/Confirm");
        game.Seconds(2);
    }

    [Fact]
    public void FriendsHelpAndAreAsked()
    {
        using var game = WithPets(static player =>
        {
            Pets.Give(player, Pets.Dog);
            Pets.UseSkill(player, Pets.Dog);
        });
        Enter(game);
        game.Tap(Room + "Messages");
        game.Seconds(3);
        // Saved before the wait, so there is a picture even if no mail comes; the later one has
        // the same name.
        game.SavePicture("pets-mail");
        game.Until("there is mail", () => game.Sees("UIPetFriendMsgView/Avatar"), seconds: 10);
        game.Seconds(1);
        game.SavePicture("pets-mail");
        game.Tap("UIPetFriendMsgView/AskHelp");
        game.Until("the friends are listed", () => game.Sees("UIPetFriendInviteView/CheckButton"), seconds: 10);
        game.Seconds(1);
        // Sent with nobody ticked on purpose, to get the notice instead of an invitation.
        game.Tap("UIPetFriendInviteView/Send");
        game.Until("nobody is chosen", () => game.Sees("Choose at least one friend"), seconds: 5);
        // Who stays away would not come.
        string friend = game.Server.Change(Global.UserData.Uid, static player => Bots.Active(player.World, Friends.Of(player).Friends)[0].Record<AccountRecord>().Name);
        game.Tap("UIPetFriendInviteView/CheckButton");
        game.Tap("UIPetFriendInviteView/List/Name");
        game.Seconds(1);
        game.SavePicture("pets-invite");
        // The row is found by the friend's shown name, so its place in the list does not matter.
        game.Tap(friend);
        game.Tap("UIPetFriendInviteView/Send");
        game.Seconds(2);
        // Read on the server, where the friend's help must have arrived within the two seconds.
        Assert.True(game.Server.Change(Global.UserData.Uid, static player => Pets.EnergyOf(player, Pets.Dog)) >= 90);
        game.Tap(Room + "Messages");
        game.Until("a friend has helped", () => game.Sees("has played with your pet"), seconds: 10);
        game.Seconds(1);
        game.SavePicture("pets-mail-helped");
        game.CheckLog();
    }

    [Fact]
    public void TheBearComesAlongAndBringsCoins()
    {
        using var game = WithPets(static player =>
        {
            Pets.Give(player, Pets.Dog);
            Pets.Give(player, Pets.Bear);
            player.Record<PetsRecord>().Pets[Pets.Bear].Level = 9;
            // Fixes where the next spin stops, so that it pays money and the sum can be foretold.
            player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Money);
        });
        Enter(game);
        game.Tap(ListButton(PetIds.Bear));
        game.Seconds(1);
        game.Tap(Room + "Follow");
        game.Until("the bear follows", () => Data.FollowPetID, PetIds.Bear, seconds: 5);
        game.Seconds(2);
        game.SavePicture("pets-bear");
        game.Tap(Room + "Back");
        for (int moment = 1; moment <= 4; moment++)
        {
            game.Seconds(.5f);
            game.SavePicture("pets-bear-comes-" + moment);
        }
        game.Seconds(2);
        // Read just before the spin, so the difference below holds nothing but its winnings.
        long before = Global.UserData.Money.Value;
        game.Tap("PointerHandle");
        // More money alone is not enough: the wheel must be back too, so that the payment is over
        // when it is measured.
        game.Until("the wheel has paid", () => Global.UserData.Money.Value > before && BattleRun.IsAtTheWheel, seconds: 30);
        long slot = Global.UserData.WheelInfoData.GetItems().First(static item => item.EventType == WheelEventType.Money).Value;
        // At level 9 the bear adds 11 percent, rounded down by whole-number division: a slot of
        // 105 gives 1155 / 100 = 11 and so 116 in all.
        Assert.Equal(slot + slot * 11 / 100, Global.UserData.Money.Value - before);
        game.CheckLog();
    }

    /// <summary>Feeding, playing, drawing and changing pets all at once, faster than anything is shown.</summary>
    [Fact]
    public void HastyTapsHurtNobody()
    {
        // A fixed seed repeats the same choices for as long as the same buttons are on show, which
        // helps to replay a failure.
        var random = new Random(2);
        using var game = WithPets(static player =>
        {
            foreach (int pet in (int[])[Pets.Dog, Pets.Cat, Pets.Bear])
            {
                Pets.Give(player, pet);
                player.Record<PetsRecord>().Toys[pet] = new Toy();
                Pets.UseSkill(player, pet);
            }
            // Plenty of everything, so that 250 taps do not end in empty stocks.
            foreach (var type in (PropertyType[])[PropertyType.PetExp, PropertyType.PetSnacks, PropertyType.Diamond])
                player.SetAmount(type, 1000);
        });
        Enter(game);
        double lastFree = GameTime.Now;
        var trail = new List<string>();
        for (int i = 0; i < 250; i++)
        {
            // Collected anew in each round, since panels open and close under the taps. The name
            // filter keeps the taps on pet buttons and off the rest of the game.
            var buttons = Stage.Root.GetAllInChildren<Button>().Where(static b => b is { IsActiveAndEnabled: true, Interactable: true } && b.Node.ToString().Contains("Pet", StringComparison.Ordinal)).ToArray();
            if (buttons.Length > 0)
            {
                var node = buttons[random.Next(buttons.Length)].Node;
                trail.Add(node.ToString());
                game.Tap(EngineRun.PlaceOf(node));
            }
            // About one wait in six is long enough for something to finish; the others cut it
            // short. On average that is (1.5 + 5 * 0.15) / 6 = 0.375 seconds, some 94 for the
            // whole run.
            game.Seconds(random.Next(6) == 0 ? 1.5f : .15f);
            if (GameStateMgr.Instance.InputEnabled)
                lastFree = GameTime.Now;
            string last = string.Join(", ", trail.TakeLast(8));
            // Input may go off while something is shown, but not for 15 seconds of game time on
            // end. The last eight buttons in the message tell how it came to that.
            Assert.True(GameTime.Now - lastFree < 15, "input stays off after " + last);
            // Find gives the default value when no line matches, which the pattern turns down, so
            // only a logged exception with a text fails the test.
            if (game.Lines.Find(static line => line.Level == LogLevel.Exception) is { Text.Length: > 0 } failure)
                Assert.Fail($"{failure.Text}\nafter {last}");
        }
    }
}
