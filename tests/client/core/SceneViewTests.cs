/*
 * Drives GameSceneController through its view changes, by calling the switch routines directly, by
 * swipes and with the back key. The constructor starts a whole session and then turns input off
 * and on, because the start of play alone does not open content and swipes. Run and Swipe let
 * enough time pass for a change to finish before the state is read.
 */
using System.Collections;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class SceneViewTests : ClientTest
{
    private readonly GameSceneController _scene;

    public SceneViewTests()
    {
        NewNode("start").Add<StartScene>();
        Seconds(1);
        // The managers must be there before play starts, hence the second of waiting after
        // StartScene.
        GameManager.Instance.GameStart();
        Global.UserData.Guide = 1;
        TurnInputOffAndOn();
        _scene = GameSceneController.Instance;
    }

    /// <summary>
    /// What counts is the change from false to true, so input is switched off first even though it
    /// is already on.
    /// </summary>
    private static void TurnInputOffAndOn()
    {
        GameStateMgr.Instance.InputEnabled.SetValue(false, GameStateChannel.GameState);
        GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.GameState);
    }

    /// <summary>
    /// Returns the last view, the current view, the transition flag and whether input is back, all
    /// read two seconds after the start.
    /// </summary>
    private (GameSceneType, GameSceneType, bool, bool) Run(IEnumerator change)
    {
        _scene.StartRoutine(change);
        Seconds(2);
        return (_scene.LastSceneType, _scene.CurrentSceneType, _scene.IsInTransitioning(), GameStateMgr.Instance.InputEnabled);
    }

    [Fact]
    public void EverySwitchEndsWithItsViewAndInput()
    {
        // The flag is false before the first switch and true after every finished one below, so a
        // true value here does not mean that a switch is still running.
        Assert.False(_scene.IsInTransitioning());
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Island, true, true), Run(_scene.SwitchWheelToIsland()));
        // Switching to the view that is already shown leaves Wheel as the last view instead of
        // recording Island twice.
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Island, true, true), Run(_scene.SwitchWheelToIsland()));
        Assert.Equal(AudioNames.IslandMusic, AudioPlayer.Instance.MusicHeard);
        Assert.Equal((GameSceneType.Island, GameSceneType.Wheel, true, true), Run(_scene.SwitchIslandToWheel()));
        Assert.Equal(AudioNames.GameBackground, AudioPlayer.Instance.MusicHeard);
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Attack, true, true), Run(_scene.SwitchWheelToAttack()));
        // After an attack the last view reads Wheel, whereas the way back from Steal reports
        // Steal. Code that asks where the player came from has to reckon with this difference.
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Wheel, true, true), Run(_scene.SwitchAttackToWheel()));
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Steal, true, true), Run(_scene.SwitchWheelToSteal()));
        Assert.Equal((GameSceneType.Steal, GameSceneType.Wheel, true, true), Run(_scene.SwitchStealToWheel()));
        Assert.Equal((GameSceneType.Wheel, GameSceneType.Island, true, true), Run(_scene.SwitchWheelToIslandImmediately()));
    }

    [Fact]
    public void SwipesSwitchViewsUnlessSomebodyHoldsThem()
    {
        var events = new List<string>();
        foreach (string name in (string[])[EventNames.SlideToLeft, EventNames.SlideToRight])
            EventCenter.AddListener(name, _ => events.Add(name));
        GameStateMgr.Instance.SceneFingerDragEnabled.SetValue(false, GameStateChannel.Menu);
        Swipe(SwipeDirection.Left);
        Assert.Equal(GameSceneType.Wheel, _scene.CurrentSceneType);
        GameStateMgr.Instance.SceneFingerDragEnabled.SetValue(true, GameStateChannel.Menu);
        Swipe(SwipeDirection.Left);
        Assert.Equal(GameSceneType.Island, _scene.CurrentSceneType);
        GameStateMgr.Instance.SceneFingerSwipEnabled.SetValue(false, GameStateChannel.Menu);
        Swipe(SwipeDirection.Right);
        Assert.Equal(GameSceneType.Island, _scene.CurrentSceneType);
        // Three swipes leave two events. With dragging held the swipe is still announced but
        // switches nothing; with SceneFingerSwipEnabled held it is not even announced.
        Assert.Equal([EventNames.SlideToLeft, EventNames.SlideToLeft], events);
    }

    /// <summary>
    /// Hands the swipe straight to the controller, without going through touch input, and waits for
    /// the switch it may cause.
    /// </summary>
    private void Swipe(SwipeDirection direction)
    {
        _scene.OnFingerSwipe(new Swipe(direction, Vec2.Zero, Vec2.Zero, 0.1f));
        Seconds(1);
    }

    [Fact]
    public void TheBackKeyClosesTheNewestWindow()
    {
        var closed = new List<string>();
        foreach (string name in (string[])["A", "B", "A"])
            EventCenter.Invoke(EventNames.OpenWindow, new BackInfo(name) { close = () => Close(name) });
        // The newest window comes first. Opening A, B and A again gives A, then B A, then A B: a
        // window opened again moves to the front and is not listed twice.
        Assert.Equal("A B", string.Join(" ", PhysicalBtnBack.Names));
        GameStateMgr.Instance.PhysicalBtnBackEnabled.SetValue(false, GameStateChannel.Guide);
        Key(Engine.Key.Escape);
        // While the back button is held, Escape closes nothing, and the list stays as it was for
        // the two presses that follow.
        Assert.Empty(closed);
        GameStateMgr.Instance.PhysicalBtnBackEnabled.SetValue(true, GameStateChannel.Guide);
        Key(Engine.Key.Escape);
        Key(Engine.Key.Escape);
        Assert.Equal(["A", "B"], closed);

        void Close(string name)
        {
            closed.Add(name);
            // Reports the closing as a window would, so that the next Escape reaches B.
            EventCenter.Invoke(EventNames.CloseWindow, new BackInfo(name));
        }
    }
}
