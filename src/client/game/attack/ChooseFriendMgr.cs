/*
 * Has nothing beyond what its singleton base provides.
 */
namespace Snoutkin.Client;

public sealed class ChooseFriendMgr : MonoSingleton<ChooseFriendMgr>;
