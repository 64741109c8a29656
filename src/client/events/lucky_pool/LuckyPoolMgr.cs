/*
 * Takes its behaviour from MonoSingleton and adds no members.
 */
namespace Snoutkin.Client;

public sealed class LuckyPoolMgr : MonoSingleton<LuckyPoolMgr>;
