using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>A player with enough stars is led from the egg to the first game with a toy.</summary>
public sealed class PetGuideTests
{
    private static GameRun Begin(params string[] open) => GameRun.LoggedIn(equip: player =>
    {
        var island = player.Record<IslandRecord>();
        (island.Id, island.Parts[0].Level, island.Parts[1].Level) = (2, 5, 3);
        player.Record<ModulesRecord>().Open.AddRange(open);
    });

    /// <param name="name">Where pictures of what the guide asks for go.</param>
    private static void Follow(GameRun game, string name)
    {
        int moves = 0;
        var player = new GuidedPlayer(game) { OnMove = _ => game.SavePicture($"{name}-{++moves:00}") };
        game.Until("the guide begins", static () => GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock), seconds: 20);
        player.PlayUntil("the guide ends", () =>
        {
            foreach (string alone in (string[])["ModuleUnlockPanel/Open", "UIPetHatchView/Egg/Touch", "UIPetHatchView/Pet/Confirm", "UIPetToyRewardView/Confirm", "UIPetToyUpgradeView/CloseButton"])
                if (GameTime.Frame % 30 == 0 && GameStateMgr.Instance.InputEnabled && game.Find(alone) is { } node && game.Find("UIGuide/Finger/Hand") == null)
                    game.Tap(EngineRun.PlaceOf(node));
            return !GuideMgr.Instance.IsGuiding();
        }, seconds: 150);
    }

    /// <summary>The spin button waits for this guide, and the server's next offer does not name the pets any more.</summary>
    [Fact]
    public void AnUnlockWithoutAnAnswerIsAskedForAgain()
    {
        using var game = Begin("bet");
        game.Faults.Set("action/funcActive", new Fault(FaultKind.LoseAnswer), times: 3);
        Follow(game, "pet-guide-lost");
        Assert.Equal(PetIds.Dog, PetMgr.Instance.Data.FollowPetID);
    }

    /// <summary>While the guide asks, nothing else can be done: it must not ask for ever.</summary>
    [Fact]
    public void WhoIsRefusedTheUnlockPlaysOn()
    {
        using var game = Begin("bet");
        game.Faults.Refuse("action/funcActive", (int)ERROR.ErrPublicLocked);
        Follow(game, "pet-guide-refused");
        Assert.False(ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet));
        game.Until("the player is free", () => GameRun.CanTap && GameSceneController.Instance.IsFingerSwipeEnable(), seconds: 10);
        game.Tap("PointerHandle");
        game.Check("the wheel turns", static () => WheelMgr.Instance.IsInSpin, true);
    }

    [Fact]
    public void TheFirstPetIsMetStepByStep()
    {
        using var game = Begin("bet");
        Follow(game, "pet-guide");
        var data = PetMgr.Instance.Data;
        Assert.Equal((PetIds.Dog, 20, 1), (data.FollowPetID, data.GetPetData(PetIds.Dog)!.Exp, data.GetPetToyData(PetIds.Dog)!.Level));
        game.Seconds(1);
        game.Tap("UIPetMainView/Content/Back");
        game.Until("nothing is held any more", () => GameRun.CanTap && GameSceneController.Instance.IsFingerSwipeEnable(), seconds: 10);
        game.CheckLog();
    }
}
