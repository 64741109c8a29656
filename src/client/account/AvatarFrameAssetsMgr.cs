/*
 * Declares a singleton that adds no members of its own to MonoSingleton.
 */
namespace Snoutkin.Client;

public sealed class AvatarFrameAssetsMgr : MonoSingleton<AvatarFrameAssetsMgr>;
