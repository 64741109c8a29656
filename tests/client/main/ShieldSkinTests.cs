/*
 * Tests the collection of shield skins: its list and detail window, the change of the worn skin,
 * and the gain of a skin. The constructor loads the whole scene and then fills Mgr.Data with four
 * skins and two stages, as if the server had answered. After that the tests change the data
 * themselves and raise the events that normally follow an answer, so the order of data first,
 * event second matters throughout. Windows open with a delay and are waited for through UIManager.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

public sealed class ShieldSkinTests : MainSceneTest
{
    private static ShieldSkinMgr Mgr => ShieldSkinMgr.Instance;

    public ShieldSkinTests()
    {
        LoadWholeScene();
        // Skins 1, 2 and 4 belong to the player and 3 is locked, which gives the 3 of 4 on the
        // screen. The first stage is already received, so progress is shown towards the second,
        // which asks for 4.
        Mgr.Data.ParseData(new ShieldSkinInfoRsp
        {
            ShieldSkins = { Skin(1, 1, ShieldSkinStatus.Wearing), Skin(2, 1, ShieldSkinStatus.UnLocked), Skin(3, 2, ShieldSkinStatus.Locked), Skin(4, 3, ShieldSkinStatus.UnLocked) },
            LevelRewards = { Stage(1, 2, true), Stage(2, 4, false) },
        });
    }

    /// <summary>
    /// All skins carry the same time, so their order in the list can't come from it.
    /// </summary>
    private static ShieldSkinItem Skin(int id, int quality, ShieldSkinStatus status) =>
        new() { ID = id, Quality = quality, Status = (int)status, ObtainedTime = Noon.ToUnixTimeSeconds() };

    private static ShieldSkinLevelReward Stage(int level, int num, bool received) => new()
    {
        Level = level, Num = num, IsReceived = received,
        Rewards = { new Reward { PropID = PropertyType.Energy, Min = 50, Max = 50 }, new Reward { PropID = PropertyType.Money, Min = 1_000_000, Max = 1_000_000 } },
    };

    [Fact]
    public void TheCollectionLeadsToADetailThatStepsRound()
    {
        // While the wheel's buttons are off, Show must open nothing. The block is lifted on the
        // same channel that set it.
        GameStateMgr.Instance.WheelButonEnabled.SetValue(false, GameStateChannel.Game);
        UIShieldSkin.Show();
        Seconds(1);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIShieldSkin));
        GameStateMgr.Instance.WheelButonEnabled.SetValue(true, GameStateChannel.Game);
        UIShieldSkin.Show();
        Until("the collection is open", static () => UIManager.Instance.IsWinShowing(WinID.UIShieldSkin));
        Seconds(2);
        SavePicture("shield-skins");
        Assert.Equal(("3 /4", "3/4"), (TextOf("Count"), TextOf("Stage")));
        // Higher quality stands first: skin 4 has quality 3, skin 3 has 2, and 1 and 2 share the
        // last rank.
        Assert.Equal([4, 3, 1, 2], ((UIShieldSkin)UIManager.Instance.GetWinInstance(WinID.UIShieldSkin)!).CurShowItemsList.Select(static skin => skin.ID));
        Assert.Equal(3, Mgr.GetNewShieldSkinNum());

        // Opening a detail marks that skin as seen, which brings the number of new ones from 3
        // down to 2.
        UIShieldSkinInfo.Show(2);
        Until("the detail is open", static () => UIManager.Instance.IsWinShowing(WinID.UIShieldSkinInfo));
        Seconds(1);
        SavePicture("shield-skin-info");
        Assert.Equal(("Sea shell", "USE", 2), (TextOf("Title"), TextOf("Wear"), Mgr.GetNewShieldSkinNum()));
        // Skin 2 is last in the list, so a step right wraps round to the first, skin 4. Two steps
        // left go back over the end to 2 and then to 1, the one being worn.
        Tap("Right");
        Assert.Equal("Dragon fire", TextOf("Title"));
        Tap("Left");
        Tap("Left");
        Assert.Equal(("Star shield", "IN USE"), (TextOf("Title"), TextOf("Wear")));
        // The answer for another skin has taken its time.
        EventCenter.Invoke(EventNames.OnShieldSkinChanged);
        Seconds(1);
        Assert.False(UIManager.Instance.IsWinShowing(WinID.UIShieldSkinInfo));
    }

    [Fact]
    public void ANewLookShowsItselfAndGoesToAllShields()
    {
        EventCenter.Invoke(EventNames.OnShieldSkinInfoBack);
        Seconds(1);
        var slot = UIMainMgr.Instance.GetUIMain()!.Node.GetInChildren<MainShieldSlotItem>()!.Node.Find("Shield")!.Get<Image>()!;
        // Read only after the event above has dressed the slot in the worn skin; otherwise the
        // final comparison could pass without any change of skin.
        var before = slot.Sprite;
        Mgr.Data.OnWearSkin(2);
        EventCenter.Invoke(EventNames.OnShieldSkinChanged);
        // The event comes twice on purpose: the repetition must neither disturb the running
        // animation nor block the next change.
        EventCenter.Invoke(EventNames.OnShieldSkinChanged);
        Until("the shield comes forward", static () => UIManager.Instance.IsWinShowing(WinID.UIShieldSkinChangeMask));
        // Held by reference because the icon leaves "Items" during its flight, and its new parent
        // is what tells that it has landed.
        var icon = Get("Items").GetInChildren<EventIconShieldItem>()!;
        Seconds(.25f);
        SavePicture("shield-skin-change");
        Seconds(.35f);
        SavePicture("shield-skin-change2");
        Until("it is back on the wheel", () => !UIManager.Instance.IsWinOpened(WinID.UIShieldSkinChangeMask) && icon.Node.Parent!.Name != "Items");
        Seconds(2);
        SavePicture("shield-skin-changed");
        Assert.NotSame(before, slot.Sprite);
        // Back to the first skin, to show that the earlier change has left the way free for
        // another.
        Mgr.Data.OnWearSkin(1);
        EventCenter.Invoke(EventNames.OnShieldSkinChanged);
        Until("the next change shows itself too", static () => UIManager.Instance.IsWinShowing(WinID.UIShieldSkinChangeMask));
    }

    [Fact]
    public void ASkinThatThePlayerHasBecomesEnergyAndNothingElse()
    {
        // Skin 3 is the locked one, so the first gain really adds it. The identical reward further
        // down then meets a skin that is owned and takes the way of the exchange.
        new RewardDisplayInfo(new RewardData(new RewardItemData(PropertyNames.ShieldSkin, 120, 120, 3))).Display();
        Until("the new skin is shown", static () => UIManager.Instance.IsWinShowing(WinID.UIGainShieldSkin));
        Seconds(1);
        SavePicture("shield-skin-gain");
        Assert.True(RewardMgr.Instance.IsDisplayingReward);
        Tap("Confirm");
        Seconds(2);
        // Ownership is entered in the client's data by the gain itself, with no new answer from a
        // server, and the reward queue is free again after the tap.
        Assert.Equal((true, false), (Mgr.IsOwenShield(3), RewardMgr.Instance.IsDisplayingReward));

        new RewardDisplayInfo(new RewardData(new RewardItemData(PropertyNames.ShieldSkin, 120, 120, 3))).Display();
        Until("the exchange is shown", static () => UIManager.Instance.IsWinShowing(WinID.UIGainShieldSkinTransEnergy));
        Seconds(1);
        SavePicture("shield-skin-exchange");
        Tap("Confirm");
        Seconds(3);
        Assert.False(UIManager.Instance.IsWinOpened(WinID.UIGainShieldSkinTransEnergy));
    }
}
