/*
 * Lets pets help in attacks and raids, and checks what the player is told, what the pet's energy
 * is afterwards and what the server remembers. With hands out pets before the spin, so that their
 * icons are offered once the fight opens. A test then taps an icon before it taps a target, except
 * for the dog, whose search makes the choice itself. Other tests take away the dog's answer or
 * start with a tired bear, to see that the player can still go on.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Each pet helps in its own way, once, and is more tired afterwards.</summary>
public sealed class PetSkillTests
{
    /// <summary>
    /// The energy a pet has when it is given. The checks after a fight expect this less one
    /// SkillCost, which also shows that the skill was charged just once.
    /// </summary>
    private const int Rested = 100;

    private static BattleRun With(WheelResultType result, params int[] pets) => new(result, equip: player =>
    {
        foreach (int pet in pets)
            Pets.Give(player, pet);
    });

    /// <summary>
    /// Reads the client's copy of the pet, so the energy checks also prove that the new value has
    /// reached the client.
    /// </summary>
    private static PetData Pet(int id) => PetMgr.Instance.Data.GetPetData(id)!;

    /// <summary>
    /// The words belong to the pet's own result. Only the dragon meets shields, two of them,
    /// because its skill is to get past them.
    /// </summary>
    [Theory]
    [InlineData(Pets.Elephant, 0, "nobody saw")]
    [InlineData(Pets.Bear, 0, "Bramble")]
    [InlineData(Pets.Dragon, 2, "flew through the shield")]
    public void PetsHelpInAnAttack(int pet, int shields, string words)
    {
        using var run = With(WheelResultType.Fire, Pets.Elephant, Pets.Bear, Pets.Dragon);
        var game = run.Game;
        game.Until("the pets are offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        // The victim's id is kept for the check after the fight, when the server's list of bad
        // guys is read from the victim's side.
        long target = run.OnServer(player =>
        {
            long uid = player.Record<AttackRecord>().Target;
            player.World.Player(uid).SetAmount(PropertyType.Shield, shields);
            return uid;
        });
        game.Seconds(2);
        var icons = Stage.Root.GetAllInChildren<UIPetUseSkillPetIcon>();
        Assert.Equal(3, icons.Count);
        // The three icons share one path, so the right one is found by its pet's id instead of by
        // its place in the row.
        game.Tap(icons.Find(icon => icon.Data!.Id == pet)!.Node);
        game.Seconds(1);
        string name = "pet-" + pet;
        run.Pictures(name + "-chosen", 0);
        game.Tap("BtnBuilding");
        run.Pictures(name, .4f, .8f, 1.2f, 1.6f, 2, 2.4f, 2.8f, 3.2f, 3.6f, 4, 4.4f, 4.8f, 5.2f, 5.6f, 6, 6.4f, 6.8f, 7.2f, 7.6f, 8);
        game.Until("the result is told", () => game.Sees(words), seconds: 20);
        game.Seconds(1);
        run.Pictures(name + "-result", 0);
        run.BackAtTheWheel();
        Assert.Equal(Rested - Pets.SkillCost, Pet(pet).CurEnergy);
        bool isRemembered = run.OnServer(player => player.World.Player(target).Record<BadGuysRecord>().Guys.Exists(guy => guy.Uid == player.Uid));
        // The elephant's attack must leave no entry for the player in the victim's BadGuysRecord;
        // the bear's and the dragon's must.
        Assert.Equal(pet != Pets.Elephant, isRemembered);
        game.CheckLog();
    }

    /// <summary>
    /// No bubble is tapped here: the tap on the dog's icon has to carry the raid through to its
    /// end.
    /// </summary>
    [Fact]
    public void TheDogFindsTheCashKing()
    {
        using var run = With(WheelResultType.Steal, Pets.Dog);
        var game = run.Game;
        game.Until("the dog is offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        game.Seconds(1);
        run.Pictures("pet-2-chosen", 0);
        game.Tap("Icons/Content/Button");
        run.Pictures("pet-2", .4f, .8f, 1.2f, 1.6f, 1.8f, 2, 2.2f, 2.4f, 2.8f, 3.2f);
        game.Until("the king is found", () => game.Sees("You have found the cash king"), seconds: 20);
        run.BackAtTheWheel();
        Assert.Equal(Rested - Pets.SkillCost, Pet(Pets.Dog).CurEnergy);
        game.CheckLog();
    }

    [Fact]
    public void WithoutTheDogsAnswerThePlayerChooses()
    {
        using var run = With(WheelResultType.Steal, Pets.Dog);
        var game = run.Game;
        // Only the dog's request is refused. The raid's own request still works, so the player can
        // tap a bubble afterwards and be paid.
        game.Faults.Refuse("pet/cashKing", 500);
        game.Until("the dog is offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        game.Seconds(1);
        game.Tap("Icons/Content/Button");
        game.Until("the dog gives up", () => game.Sees("Your dog has lost the trail"), seconds: 10);
        game.Until("the bubbles are back", () => game.Sees("Slot2/Button"), seconds: 10);
        game.Seconds(1);
        game.Tap("Slot0/Button");
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    [Fact]
    public void CatsGuardCoinsAndMakeMoreOfThem()
    {
        using var run = With(WheelResultType.Steal, Pets.Cat);
        var game = run.Game;
        // Puts a petSubMoney of 5,000 into the server's answer, so the client has such a sum to
        // deal with whatever this raid came to.
        game.Faults.Change("userweapon/steal", static answer => answer["data"]!["petSubMoney"] = 5_000);
        game.Until("the cat is offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        game.Seconds(1);
        game.Tap("Icons/Content/Button");
        game.Seconds(1);
        game.Tap("Slot1/Button");
        run.Pictures("pet-3", 3, 3.4f, 3.8f, 4.2f, 4.6f, 5, 5.4f, 5.8f, 6.2f, 7, 7.8f);
        game.Until("the result is told", () => game.Sees("You take"), seconds: 20);
        run.BackAtTheWheel();
        Assert.Equal(Rested - Pets.SkillCost, Pet(Pets.Cat).CurEnergy);
        game.CheckLog();
    }

    /// <summary>A snack or a little film wakes them.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void TiredPetsCanBeWoken(int snacks)
    {
        using var run = new BattleRun(WheelResultType.Fire, equip: player =>
        {
            Pets.Give(player, Pets.Bear);
            // Too little energy for the skill, so the icon cannot simply be chosen.
            player.Record<PetsRecord>().Pets[Pets.Bear].Energy = 10;
            player.SetAmount(PropertyType.PetSnacks, snacks);
        });
        var game = run.Game;
        game.Until("the pets are offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        game.Seconds(1);
        run.Pictures($"pet-tired-{snacks}", 0);
        if (snacks > 0)
        {
            game.Tap("Icons/Content/Button");
            game.Until("the mascot asks", () => game.Sees("too tired"), seconds: 5);
            game.Seconds(1);
            run.Pictures("pet-tired-asked", 0);
            game.Tap("UICommonDialogSnout/Confirm");
            // The snack has to lift the energy from 10 to 60, which does not make the pet fully
            // rested but is enough for the skill.
            game.Until("the pet is awake", () => Pet(Pets.Bear).CurEnergy, 60, seconds: 10);
            game.Seconds(1);
            // The first tap only brought up the question; now that the bear is awake, the same tap
            // chooses it.
            game.Tap("Icons/Content/Button");
        }
        else
        {
            game.Tap("PetUseSkillView/Film");
            game.Until("the film is offered", () => game.Sees("WatchAdView"), seconds: 5);
            game.Seconds(1);
            run.Pictures("pet-film", 0);
            game.Tap("WatchAdView/Panel/Content/Watch");
            // The film restores the full 100. No tap on the icon follows, yet the result must name
            // Bramble, so the bear has to be chosen already.
            game.Until("the pet is awake", () => Pet(Pets.Bear).CurEnergy, Rested, seconds: 40);
        }
        game.Seconds(1);
        game.Tap("BtnBuilding");
        game.Until("the result is told", () => game.Sees("Bramble"), seconds: 20);
        run.BackAtTheWheel();
        game.CheckLog();
    }

    [Fact]
    public void ADogThatNobodyHeardOfSearchesOnWithoutGettingMoreTired()
    {
        using var run = With(WheelResultType.Steal, Pets.Dog);
        var game = run.Game;
        game.Until("the dog is offered", () => game.Sees("Icons/Content/Button"), seconds: 40);
        game.Seconds(1);
        // Set twice because a request without an answer is sent once more; with one loss the
        // second try would succeed and the dog would not give up.
        game.Faults.Set("pet/cashKing", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap("Icons/Content/Button");
        game.Until("the dog gives up", () => game.Sees("Your dog has lost the trail"), seconds: 60);
        // Both the bubbles and the icon must be back, since the player may choose alone or send
        // the dog again.
        game.Until("the player chooses again", () => game.Sees("Slot2/Button") && game.Sees("Icons/Content/Button"), seconds: 60);
        game.Seconds(2);
        game.Tap("Icons/Content/Button");
        game.Until("the king is found", () => game.Sees("You have found the cash king"), seconds: 20);
        run.BackAtTheWheel();
        // The server has heard the lost requests as well as the last one, but together they may
        // cost only one SkillCost.
        Assert.Equal(Rested - Pets.SkillCost, Pet(Pets.Dog).CurEnergy);
    }
}
