namespace Snoutkin.Client;

public sealed class ActWheelEventMgr : MonoSingleton<ActWheelEventMgr>
{
    public bool IsActWheelEventAnimation => false;
}
