/*
 * Starts a session, logs out three times and checks that each rebuild replaces the managers
 * without piling up listeners, root nodes or routines. The numbers after the first logout are the
 * measure for the later rounds.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class SessionTests : ClientTest
{
    /// <summary>
    /// Single also fails when a rebuild leaves a second GameLogicMgr node behind.
    /// </summary>
    private static IEnumerable<string> Managers =>
        Stage.Root.Children.Single(n => n.Name == "GameLogicMgr").Components.Select(c => c.GetType().Name);

    [Fact]
    public void ThreeLogoutsLeaveNothingDoubled()
    {
        NewNode("start").Add<StartScene>();
        Seconds(1);
        Assert.Null(Stage.Root.Find("start"));
        // The timed holds come with the states, which add them to their own object.
        var managers = Managers.ToList();
        Assert.Contains(nameof(WheelMgr), managers);
        Assert.Equal(managers.Distinct(), managers);
        Assert.NotSame(CoroutineProxy.Behaviour, CoroutineProxy.NotDestoryBehaviour);
        (int, int, int Routines)? first = null;

        for (int i = 0; i < 3; i++)
        {
            var before = GameStateMgr.Instance;
            GameManager.Instance.GameStart();
            EventCenter.Invoke(EventNames.Logout, 5);
            Seconds(1);
            // A second logout arrives while the first is still pending. Until now the old session
            // is in place; the rebuild happens during the following 2.5 seconds, and both logouts
            // together must leave a single set of managers.
            EventCenter.Invoke(EventNames.Logout);
            Assert.Same(before, GameStateMgr.Instance);
            Seconds(2.5f);
            Assert.Equal((GameStatus.Login, Global.NoLoginType), (Global.GameStatus, Global.autoLoginType));
            Assert.NotSame(before, GameStateMgr.Instance);
            Assert.Equal(managers, Managers);
            // The login that goes on behind the window may have more or less to do.
            var now = (EventCenter.ListenerCount, Stage.Root.Children.Count, Routines.Count);
            first ??= now;
            // Listeners and root nodes have to match the first round exactly. The routine count is
            // replaced by the first one for this comparison and only checked as an upper limit
            // below.
            Assert.Equal(first, now with { Item3 = first.Value.Routines });
            Assert.InRange(Routines.Count, 0, first.Value.Routines);
        }
    }
}
