/*
 * Gives ChooseOneMgr the shared instance of MonoSingleton and adds nothing else.
 */
namespace Snoutkin.Client;

public sealed class ChooseOneMgr : MonoSingleton<ChooseOneMgr>;
