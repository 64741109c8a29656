/*
 * Adds nothing to MonoSingleton but a type of its own.
 */
namespace Snoutkin.Client;

public sealed class RichTextAssetsMgr : MonoSingleton<RichTextAssetsMgr>;
