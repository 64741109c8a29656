namespace Snoutkin.Client;

public sealed class NewWheelEventMgr : MonoSingleton<NewWheelEventMgr>;
