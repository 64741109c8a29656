namespace Snoutkin.Client;

public sealed class WheelEventPassStageMgr : MonoSingleton<WheelEventPassStageMgr>;
