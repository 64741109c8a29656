using System.Collections;

namespace Snoutkin.Client;

public enum UIMainMoveAnimatType { Horizontal, Vertical }

public sealed class UIMainMgr : MonoSingleton<UIMainMgr>
{
    public IEnumerator LoadAssetAndCreate()
    {
        yield break;
    }

    public IEnumerator MoveOutView(UIMainMoveAnimatType type)
    {
        yield break;
    }

    public IEnumerator MoveBackView()
    {
        yield break;
    }
}
