/*
 * Adds no members to the singleton that it inherits.
 */
namespace Snoutkin.Client;

public sealed class BadGuysMgr : MonoSingleton<BadGuysMgr>;
