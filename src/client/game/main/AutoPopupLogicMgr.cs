/*
 * Declares an empty singleton manager that adds no behaviour to its base.
 */
namespace Snoutkin.Client;

public sealed class AutoPopupLogicMgr : MonoSingleton<AutoPopupLogicMgr>;
