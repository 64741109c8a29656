namespace Snoutkin.Client;

public sealed class WheelEventLimitTimesMgr : MonoSingleton<WheelEventLimitTimesMgr>;
