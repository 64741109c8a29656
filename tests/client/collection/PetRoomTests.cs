using Snoutkin.Engine;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>A player with pets: the first egg, the room, cake, snacks and eggs that follow.</summary>
public sealed class PetRoomTests
{
    private const string Room = "UIPetMainView/Content/";

    private static GameRun WithPets(Action<Player>? equip = null) => GameRun.LoggedIn(equip: player =>
    {
        player.Record<ModulesRecord>().Open.AddRange(["bet", "pet"]);
        equip?.Invoke(player);
    });

    private static PetRuntimeData Data => PetMgr.Instance.Data;

    private static void Enter(GameRun game)
    {
        game.Seconds(2);
        game.Tap(Stage.Root.GetInChildren<PetEntrance>()!.Node);
        game.Until("the room is there", () => game.Sees(Room + "FeedExp"), seconds: 10);
        game.Seconds(2);
    }

    [Fact]
    public void TheFirstPetHatchesAndIsFed()
    {
        using var game = WithPets();
        game.Seconds(2);
        game.SavePicture("pets-egg-at-the-wheel");
        game.Tap(Stage.Root.GetInChildren<PetEntrance>()!.Node);
        game.Until("the egg is there", () => game.Sees("UIPetHatchView/Egg/Touch"), seconds: 10);
        game.Seconds(1);
        game.SavePicture("pets-egg");
        for (int tap = 1; tap <= 4; tap++)
        {
            game.Tap("UIPetHatchView/Egg/Touch");
            game.Seconds(.8f);
            game.SavePicture("pets-egg-" + tap);
        }
        game.Until("the dog is out", () => game.Sees("Biscuit"), seconds: 5);
        game.Seconds(.4f);
        game.SavePicture("pets-hatching");
        game.Seconds(1.5f);
        game.SavePicture("pets-hatched");
        game.Tap("UIPetHatchView/Pet/Confirm");
        game.Until("the room is there", () => game.Sees(Room + "FeedExp"), seconds: 10);
        game.Seconds(2);
        game.SavePicture("pets-room");
        game.Tap(Room + "FeedExp");
        game.Seconds(1);
        game.SavePicture("pets-cake");
        game.Seconds(2);
        Assert.Equal((1, 20), (Data.GetPetData(PetIds.Dog)!.Level, Data.GetPetData(PetIds.Dog)!.Exp));
        for (int cake = 0; cake < 2; cake++)
        {
            game.Tap(Room + "FeedExp");
            game.Seconds(1.3f);
        }
        game.SavePicture("pets-level-up");
        game.Seconds(3);
        Assert.Equal(2, Data.GetPetData(PetIds.Dog)!.Level);
        game.Tap(Room + "FeedEnergy");
        game.Seconds(.9f);
        game.SavePicture("pets-snack");
        game.Seconds(3);
        game.Tap(Stage.Root.GetAllInChildren<UIPetListBtn>()[PetIds.Bear - 1].Node);
        game.Seconds(1);
        game.SavePicture("pets-room-egg");
        game.Tap(Room + "Back");
        game.Seconds(2);
        game.SavePicture("pets-dog-at-the-wheel");
        game.CheckLog();
    }

    [Fact]
    public void ToysAreDrawnPlayedWithAndMadeBetter()
    {
        using var game = WithPets(player =>
        {
            Pets.Give(player, Pets.Dog);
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
        game.Tap("UIPetToyView/Balls/Ball");
        game.Until("the price is asked", () => game.Sees("UICommonDialogDiamond"), seconds: 5);
        game.Seconds(1);
        game.SavePicture("toys-price");
        game.Tap("UICommonDialogDiamond/Confirm");
        TakeToy(game);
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
        game.Until("input is back", () => GameStateMgr.Instance.InputEnabled.Value, seconds: 5);
        game.SavePicture("toys-played");
        game.CheckLog();
    }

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

    private static void TakeToy(GameRun game)
    {
        game.Until("the prize is shown", () => game.Sees("UIPetToyRewardView/Confirm"), seconds: 15);
        game.Seconds(1);
        game.SavePicture("toys-prize");
        game.Tap("UIPetToyRewardView/Confirm");
        game.Seconds(2);
    }
}
