namespace Snoutkin.Client;

/// <summary>The progress of the wheel event, below the wheel.</summary>
public sealed class ActWheelEvent : Component
{
    public void SetWheelEventData(ActWheelEventData? data) { }
}

/// <summary>The running wheel event.</summary>
public sealed class ActWheelEventData;

/// <summary>The progress of the wheel-score event, below the wheel.</summary>
public sealed class NewActWheelEvent : Component
{
    public void SetWheelEventData() { }
}
