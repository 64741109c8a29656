/*
 * Loads the wheel and the play button into the main scene and is the door through which other code
 * fades them, asks about them or steers automatic spins. LoadWheel and LoadPlayButton are separate
 * coroutines, so either view may still be missing when a call comes, and the members here test for
 * that. A press goes from the button's callback to OnPlayButtonClick, which starts the spin. Once
 * a card's spin is over, ResetWheelItemsEvent leads back to OnResetWheelItemsHandle, which chooses
 * what stands on the disc and tells the view by another event.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Owns the wheel and the play button, and leads every spin from the press to the moment in which the next one may start.</summary>
public sealed partial class WheelMgr : MonoSingleton<WheelMgr>
{
    /// <summary>The protocol's number for what a slot gives.</summary>
    public readonly Dictionary<string, Tarnwick.Com.Orbelle.Proto.WheelEventType> wheelEventDict = new()
    {
        [WheelEventType.Attack] = Tarnwick.Com.Orbelle.Proto.WheelEventType.Fire,
        [WheelEventType.Steal] = Tarnwick.Com.Orbelle.Proto.WheelEventType.Steal,
        [WheelEventType.Shield] = Tarnwick.Com.Orbelle.Proto.WheelEventType.Shield,
        [WheelEventType.Energy] = Tarnwick.Com.Orbelle.Proto.WheelEventType.Energy,
    };

    /// <summary>
    /// Kept for their alpha alone; null until the node has been built and put into the scene.
    /// </summary>
    private Group? wheelCanvas, playButtonCanvas;

    /// <summary>Null until the main scene is loaded.</summary>
    public WheelView? WheelView { get; private set; }
    public UIPlayButton? UiPlayButton { get; private set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnergyRecoverEvent, OnEnergyRecoverHandle),
        (EventNames.ResetWheelItemsEvent, OnResetWheelItemsHandle),
    ];

    public IEnumerator LoadWheel()
    {
        // An iterator can't return the node, so LoadNode hands it to a callback; it stays null
        // when nothing could be created.
        Node? wheel = null;
        yield return LoadNode("Assets/Wheel/WheelNode", node => wheel = node);
        if (wheel?.Get<WheelView>() is not { } view)
            yield break;
        // Set before the disc is built, so others can meet a view whose parts are still loading.
        // Its SetWheelInfo waits for them by itself.
        WheelView = view;
        yield return view.CreateWheelGo();
        wheel.SetParent(Global.Canvas.Scene.Node);
        wheelCanvas = wheel.Get<Group>();
        view.SetWheelInfo(Global.UserData.WheelInfoData);
        // The button may have come first. Moved to the end, it follows the wheel among the
        // siblings again.
        UiPlayButton?.Node.SetAsLastSibling();
    }

    public IEnumerator LoadPlayButton()
    {
        Node? button = null;
        yield return LoadNode("Assets/PlayButton/PlayButtonNode", node => button = node);
        if (button?.Get<UIPlayButton>() is not { } playButton)
            yield break;
        UiPlayButton = playButton;
        yield return playButton.CreatePlayButtonView();
        button.SetParent(Global.Canvas.Scene.Node);
        playButtonCanvas = button.Get<Group>();
        // Hung in last, so that no press starts a spin before the button's own view is built.
        playButton.SetTriggleCallback(OnPlayButtonClick);
    }

    /// <summary>
    /// Calls take once the load is complete, with null if the asset is no template, so callers must
    /// test what they get.
    /// </summary>
    private static IEnumerator LoadNode(string path, Action<Node?> take)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        take((request.GetAsset(0) as Template)?.Create(Global.Canvas.Scene.Node));
    }

    /// <summary>The novice guide brings wheel and button in bit by bit.</summary>
    public void SetWheelOpacity(float alpha)
    {
        if (wheelCanvas != null)
            wheelCanvas.Alpha = alpha;
    }

    public void SetPlayButtonOpacity(float alpha)
    {
        if (playButtonCanvas != null)
            playButtonCanvas.Alpha = alpha;
    }

    /// <summary>
    /// OnPlayButtonClick switches it off for the spin. Finish sets it again, and leaves it off if
    /// TriggerIfStillPressed answers true.
    /// </summary>
    public void SetPlayButtonEnbale(bool enable) => GameStateMgr.Instance.WheelButonEnabled.SetValue(enable, GameStateChannel.Game);

    /// <summary>Far away from everything while there is no wheel.</summary>
    public Vec2 GetWheelCkAvatarPosition() =>
        WheelView.IsAlive() ? WheelView.GetCkAvatarPosition() : new Vec2(float.PositiveInfinity, float.PositiveInfinity);

    public bool IsWheelModeAuto() => UiPlayButton.IsAlive() && UiPlayButton.Mode == PlayButtonMode.Auto;

    public void BreakAutoSpin() => TellAutoSpin(EventNames.WheelStopAutoRoll);

    /// <summary>Pauses are counted: whoever pauses resumes once.</summary>
    public void PauseAutoSpin() => TellAutoSpin(EventNames.WheelPauseAutoRoll);
    public void ResumeAutoSpin() => TellAutoSpin(EventNames.WheelResumeAutoRoll);

    /// <summary>
    /// Outside auto mode, or without a button, nothing is sent, so callers need not ask for the
    /// mode first.
    /// </summary>
    private void TellAutoSpin(string eventName)
    {
        if (IsWheelModeAuto())
            EventCenter.Invoke(eventName);
    }

    /// <summary>
    /// Searches the items now on the wheel; null if none has this id, the first one if several do.
    /// </summary>
    public WheelItemData? GetWheelItemData(int rewardId) => Global.UserData.WheelInfoData.GetItems().Find(slot => slot.RewardId == rewardId);

    /// <summary>
    /// EndCardUse clears UsingCardData before it sends this event. In the other order the used card
    /// would be laid on the wheel once more.
    /// </summary>
    private void OnResetWheelItemsHandle(object? _)
    {
        if (Global.UserData.WheelInfoData is not { } info)
            return;
        // What a card has made of the wheel holds until its spin.
        if (FunctionCardMgr.Instance.UsingCardData != null)
        {
            FunctionCardMgr.Instance.ReplaceWheelItems();
            return;
        }
        // Written before the event goes out, because the view reads the slots from this same
        // object.
        info.items = info.GetCurrentItems();
        EventCenter.Invoke(EventNames.WheelInfoUpdateEvent, info);
    }
}
