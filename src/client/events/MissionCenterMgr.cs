/*
 * Declares a singleton through MonoSingleton, without a body here.
 */
namespace Snoutkin.Client;

public sealed class MissionCenterMgr : MonoSingleton<MissionCenterMgr>;
