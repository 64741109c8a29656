/*
 * Checks the switches that decide whether the player may act, from a single GameState up to the
 * set in GameStateMgr. A GameState leaves its default while at least one channel holds it and
 * returns when the last one lets go. The manager links such states together, driven by the
 * GameStart event, by InputEnabled and by LoadingActive. GameStateUtils adds holds that end by
 * themselves after a time, a condition or a routine.
 */
using System.Collections;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class GameStateTests : ClientTest
{
    private readonly GameStateMgr _states;

    public GameStateTests() => _states = NewNode("session").Add<GameStateMgr>();

    /// <summary>
    /// Names the states that are false at the moment, in the order of this array, which is also the
    /// order in the expected strings.
    /// </summary>
    private string Off => string.Join(" ", new[]
    {
        _states.InputEnabled, _states.UnderPopupEnabled, _states.ContentEnabled, _states.SceneFingerSwipEnabled, _states.PhysicalBtnBackEnabled,
        _states.UIMainVisible,
    }.Where(s => !s.Value).Select(s => s.Describe().Split('=')[0]));

    [Fact]
    public void EveryOwnerHasToLetGo()
    {
        var changes = new List<bool>();
        var state = new GameState(true, "x");
        state.OnValueChanged += changes.Add;
        state.SetValue(false, GameStateChannel.Popup);
        state.SetValue(false, GameStateChannel.Attack);
        Assert.Equal("Popup;Attack", state.GetChangedChannels());
        state.SetValue(true, GameStateChannel.Popup);
        Assert.False(state);
        state.SetValue(true, GameStateChannel.Attack);
        // Two holds and two releases raise just two events, one at the first hold and one at the
        // last release.
        Assert.Equal([false, true], changes);
        state.SetValue(false, (GameStateChannel)64);
        Assert.Equal("Game", state.GetChangedChannels());

        // With a default of false the roles are reversed: true is the held value, and it stays
        // until Attack lets go as well.
        var loading = new GameState(false, "y");
        loading.SetValue(true, GameStateChannel.Popup);
        loading.SetValue(true, GameStateChannel.Attack);
        loading.SetValue(false, GameStateChannel.Popup);
        Assert.True(loading);
    }

    [Fact]
    public void CountersNestHolds()
    {
        var state = new GameState(true, "x");
        var counter = new StateReferenceCounter(state, GameStateChannel.Popup);
        var seen = new[] { false, false, true, true, true, false, true }.Select(value =>
        {
            counter.SetValue(value);
            return state.Value;
        });
        // The count runs 1, 2, 1, 0, 0, 1, 0. The surplus true in fifth place is not saved up, or
        // the false after it would fail to close the state.
        Assert.Equal([false, false, false, true, true, false, true], seen);
    }

    /// <summary>The road of a login: the first frame, the island load, the start of play, a loading overlay.</summary>
    [Fact]
    public void TheMainScreenOpensOnlyWithTheGameAndWithInput()
    {
        Frames(1);
        Assert.Equal("UnderPopupEnabled ContentEnabled SceneFingerSwipEnabled UIMainVisible", Off);
        _states.InputEnabled.SetValue(false, GameStateChannel.GameState);
        EventCenter.Invoke(EventNames.GameStart);
        // GameStart shows the main screen even while input is held, but the held input takes the
        // back button down with it.
        Assert.Equal("InputEnabled UnderPopupEnabled ContentEnabled SceneFingerSwipEnabled PhysicalBtnBackEnabled", Off);
        _states.InputEnabled.SetValue(true, GameStateChannel.GameState);
        // InputEnabled going from false to true is what opens the remaining states.
        Assert.Equal("", Off);
        _states.LoadingActive.SetValue(true, GameStateChannel.Popup);
        Assert.Equal("InputEnabled UnderPopupEnabled ContentEnabled SceneFingerSwipEnabled PhysicalBtnBackEnabled", Off);
        _states.LoadingActive.SetValue(false, GameStateChannel.Popup);
        Assert.Equal("", Off);
    }

    [Fact]
    public void WithoutInputComingBackTheStartOfPlayIsNotEnough()
    {
        Frames(1);
        EventCenter.Invoke(EventNames.GameStart);
        // Input was never off here, so it has no change to true that could open these three.
        Assert.Equal("UnderPopupEnabled ContentEnabled SceneFingerSwipEnabled", Off);
    }

    [Fact]
    public void HoldsEndWithWhatTheyWaitFor()
    {
        Frames(1);
        EventCenter.Invoke(EventNames.GameStart);
        // This hold also supplies the off and on of input that opens ContentEnabled; without it
        // the content checks further down would start from a closed state.
        GameStateUtils.DisableInputUntil(0.5f);
        Seconds(0.5f);
        Assert.False(_states.InputEnabled);
        Seconds(0.1f);
        Assert.True(_states.InputEnabled);

        bool isDone = false;
        // The routine fails in its second step and must release its own hold then. If it did not,
        // ContentEnabled would stay false after isDone is set.
        GameStateUtils.DisableContentUntil(Fails());
        GameStateUtils.DisableContentUntil(() => isDone);
        Frames(3);
        Assert.False(_states.ContentEnabled);
        isDone = true;
        Frames(1);
        Assert.True(_states.ContentEnabled);

        GameStateUtils.ActiveLoadingUntil(Wait.Seconds(10));
        Assert.False(_states.InputEnabled);
        // Switching off the node that runs the holds releases them at once, long before the ten
        // seconds are over.
        _states.Node.SetActive(false);
        Assert.True(_states.InputEnabled);
    }

    private static IEnumerator Fails()
    {
        yield return null;
        throw new InvalidOperationException("on purpose");
    }
}
