/*
 * Gives WheelFeature a manager to register, with no members beyond those of MonoSingleton.
 */
namespace Snoutkin.Client;

public sealed class FunctionCardMgr : MonoSingleton<FunctionCardMgr>;
