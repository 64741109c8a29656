using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class LostSessionTests
{
    /// <summary>Another login of the same player, or a server that has just started anew, makes a session unknown before the socket opens.</summary>
    [Fact]
    public void ASecondSessionTakesThePlaceOfOneThatIsGone()
    {
        using var game = new GameRun();
        int sessions = 0;
        game.Faults.Change<AccPreLoginRsp>(reply =>
        {
            if (sessions++ == 0)
                reply.SessionID = "gone";
        });
        game.LogIn();
        game.Seconds(30);
        Assert.True(sessions > 1);
        Assert.NotEqual(0, Global.UserData.Uid);
        Assert.True(GameManager.Instance.gameSocket.IsReady());
        Assert.DoesNotContain(game.Lines, static line => line.Level == LogLevel.Exception);
    }
}
