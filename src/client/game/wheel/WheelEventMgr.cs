namespace Snoutkin.Client;

public sealed class WheelEventMgr : MonoSingleton<WheelEventMgr>;
