namespace Snoutkin.Client;

/// <summary>Passes the player's swipes on while they are wanted.</summary>
public sealed class TouchInputWrapper : Component
{
    public static event Action<Swipe>? OnFingerSwipe;

    /// <summary>Follows the state of input from its first change on.</summary>
    public bool touchEnable;

    protected override void OnEnable() => Swipes.Swiped += Relay;
    protected override void OnDisable() => Swipes.Swiped -= Relay;

    private void Relay(Swipe finger)
    {
        if (touchEnable)
            OnFingerSwipe?.Invoke(finger);
    }
}
