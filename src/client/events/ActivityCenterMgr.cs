/*
 * Declares the type as a singleton through MonoSingleton, without a body here.
 */
namespace Snoutkin.Client;

public sealed class ActivityCenterMgr : MonoSingleton<ActivityCenterMgr>;
