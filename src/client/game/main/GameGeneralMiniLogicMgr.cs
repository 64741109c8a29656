/*
 * Offers general entry points that do nothing: the coroutine ends at its first step and the other
 * methods have empty bodies.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class GameGeneralMiniLogicMgr : MonoSingleton<GameGeneralMiniLogicMgr>
{
    public IEnumerator GetLoginViewSkin()
    {
        yield break;
    }

    public void GameStartCheckAutoPopup() { }
    public void OnEnterMainSceneHandler() { }
    public void ShowQuitPanel() { }
}
