using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Gives servers in the same process the time to answer before the clock, which both follow, goes on.</summary>
public sealed class Answers(DrivenClock clock, Func<GameServer> server)
{
    private readonly Patience _patience = new();

    /// <summary>Their requests went out on a connection that the server refused, for one.</summary>
    private readonly HashSet<int> _lost = [];

    public void Wait()
    {
        _lost.IntersectWith(Replies);
        if (!_patience.Wait(HaveAllCome, () => HashCode.Combine(clock.Ringing, WebRequest.Running, Replies.Count(), Replies.Sum())))
            _lost.UnionWith(Replies);
    }

    private static IEnumerable<int> Replies => GameManager.Instance?.gameSocket.Awaited ?? [];

    /// <summary>All that the server will say before the clock goes on has been said, or waits for the next frame.</summary>
    private bool HaveAllCome()
    {
        if (clock.Ringing > 0 || WebRequest.Running > server().WithheldForms)
            return false;
        // The next frame takes it up, and may ask for more.
        if (MainThread.HasWork || GameManager.Instance?.gameSocket is not { } socket)
            return true;
        if (socket.IsConnecting)
            return false;
        return !socket.IsReady() || socket.Awaited.All(NeverComes);
    }

    private bool NeverComes(int reply) => reply == GameSocket.HeartPacketSeqRSP || _lost.Contains(reply) || server().Withholds(reply);
}
