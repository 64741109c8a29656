/*
 * Draws lines of players and a set of avatars from the Players template and saves the picture to
 * be looked at; the test itself only checks that nothing failed. The constructor loads the global
 * assets for a second before it shows the template.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class PlayerWidgetTests : PictureTest
{
    private readonly Node _scene;

    public PlayerWidgetTests()
    {
        Global.UserData = new UserData { Uid = 7, Name = "Zuri" };
        NewNode("start").Add<StartScene>();
        CoroutineProxy.Start(Global.Assets.LoadGameGlobalAsset());
        Seconds(1);
        _scene = ShowTemplate("Players");
    }

    private PlayerInfoNode Line(string name) => _scene.Find(name)!.Get<PlayerInfoNode>()!;

    [Fact]
    public void PlayersLookLikeTheirMembership()
    {
        Line("Plain").SetPlayerData(new PlayerBaseData { Uid = 1, Name = "Maximiliano the Great", HeadDefaultId = 3, StarNum = 186, PicFrameId = 1 });
        // The markup makes this name 18 characters long, which the limit of 30 lets through whole.
        Line("Vip").SetPlayerData(new PlayerBaseData { Uid = 2, Name = "<size=90>Bo</size>", HeadDefaultId = 5, IsVip = true, PicFrameId = 9 }, nameMaxLen: 30);
        Line("Svip").SetPlayerData(Global.UserData);
        // Reached by name through reflection, so renaming the type or its property breaks this
        // only at run time.
        var template = (Template)typeof(Node).Assembly.GetType("Snoutkin.Engine.InnerTemplate")!.GetProperty("Template")!.GetValue(_scene.Find("Avatar")!.Components[0])!;
        // Frames 0 to 9 come round again from the eleventh avatar on.
        for (int i = 0; i < 16; i++)
            template.Create<PlayerAvatar>(_scene.Find("Frames")).SetPlayerData(new PlayerBaseData { HeadDefaultId = i, PicFrameId = i % 10 });
        SavePicture("players");
        Assert.Empty(Failures);
    }
}
