/*
 * Checks that a phone's push token ends up in the player's record on the server, although the
 * first two reports are refused. PushService.Current is static: Phone is put there before the game
 * starts and taken away in the finally block.
 */
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class PushTokenTests
{
    private sealed class Phone : PushService
    {
        public override bool IsAvailable => true;
        public override void Subscribe(string topic) => Name("phone 1");
        public void Name(string token) => TellToken(token);
    }

    [Fact]
    public void TheServerLearnsHowToReachADeviceHoweverLateItListens()
    {
        var phone = new Phone();
        PushService.Current = phone;
        try
        {
            using var game = new GameRun();
            game.Faults.Set(URLs.ReportToken, new Fault(FaultKind.Refuse, 1), times: 2);
            game.LogIn();
            game.Until("the third attempt has arrived", () => TokenOn(game), "phone 1", seconds: 30);
            // An empty name comes just before the new one; the server must still end with "phone
            // 2".
            phone.Name("");
            phone.Name("phone 2");
            game.Until("the new name has arrived", () => TokenOn(game), "phone 2");
        }
        finally
        {
            PushService.Current = new PushService();
        }
    }

    private static string TokenOn(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<PushRecord>().Token);
}
