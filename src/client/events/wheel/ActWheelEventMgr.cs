namespace Snoutkin.Client;

public sealed class ActWheelEventMgr : MonoSingleton<ActWheelEventMgr>
{
    public bool IsActWheelEventAnimation => false;

    /// <summary>Hears of the event as soon as one runs.</summary>
    public void AddDataInitWatch(Action<ActWheelEventData> callback) { }
}
