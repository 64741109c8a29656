namespace Snoutkin.Client;

public sealed class ActWheelEventMgr : MonoSingleton<ActWheelEventMgr>;
