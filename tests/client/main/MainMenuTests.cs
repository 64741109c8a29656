/*
 * Drives the main menu panel by taps and by the back key, in a scene without a server. The
 * constructor loads background and main view before it opens the panel, and keeps the instance
 * whose IsMenuOpen the tests read. Since opening and closing are animated, the tests wait before
 * they look at the state.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class MainMenuTests : MainSceneTest
{
    private readonly UIMainMenuPanel _menu;

    public MainMenuTests()
    {
        Run(GameBackGround.LoadAssetAndCreate());
        Run(UIMainMgr.Instance.LoadAssetAndCreate());
        Run(UIManager.Instance.OpenWin(WinID.UIMainMenuPanel));
        _menu = UIMainMenuPanel.Instance!;
        Seconds(1);
    }

    [Fact]
    public void OpensAndClosesWithItsRows()
    {
        Tap("MenuButton");
        Seconds(1);
        SavePicture("main-menu");
        Assert.True(_menu.IsMenuOpen);
        Assert.False(GameStateMgr.Instance.UIMainEntranceVisible);
        Assert.Equal(["Build", "Map", "Shop", "Shields", "Friends", "Invite", "Bad guys", "Ranking", "News", "Settings"],
            _menu.Node.FindDeep("Items")!.Children.Select(static row => row.Find("Name")!.Get<Text>()!.Content));
        // This spot belongs to no row; a tap there closes the menu and brings the entrances back.
        Tap(new Vec2(600, 500));
        Seconds(1);
        Assert.False(_menu.IsMenuOpen);
        Assert.True(GameStateMgr.Instance.UIMainEntranceVisible);
    }

    [Fact]
    public void TheBackKeyClosesTheMenuBeforeAnythingElse()
    {
        PhysicalBtnBack.Init();
        Tap("MenuButton");
        Seconds(1);
        PhysicalBtnBack.OnClick();
        Seconds(1);
        Assert.False(_menu.IsMenuOpen);
        // The closed menu must have taken its name off the list, or the next press of the back key
        // would still be meant for it.
        Assert.Empty(PhysicalBtnBack.Names);
    }

    /// <summary>Impatient taps on the way out must not lose where the player wanted to go.</summary>
    [Fact]
    public void ARowLeadsOnOnceHoweverOftenItIsTapped()
    {
        Tap("MenuButton");
        Seconds(1);
        Tap("Ranking");
        Tap("Ranking");
        // The third tap is the one that merely closes the menu elsewhere. Here it comes after a
        // row was chosen, and the jump must still be noted as coming from the main menu.
        Tap(new Vec2(600, 500));
        Seconds(2);
        Assert.Equal((false, JumpFormType.MainMenu), (_menu.IsMenuOpen, JumpInfoHelper.LastOrigin));
        Assert.True(GameStateMgr.Instance.InputEnabled);
    }
}
