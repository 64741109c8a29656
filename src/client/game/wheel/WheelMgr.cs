using System.Collections;

namespace Snoutkin.Client;

public sealed class WheelMgr : MonoSingleton<WheelMgr>
{
    public WheelView? WheelView { get; private set; }
    public UIPlayButton? UiPlayButton { get; private set; }

    public IEnumerator LoadPlayButton()
    {
        yield break;
    }

    public IEnumerator LoadWheel()
    {
        yield break;
    }

    public bool IsWheelModeAuto() => false;
}
