namespace Snoutkin.Client;

public sealed class WheelEventPassStageMgr : MonoSingleton<WheelEventPassStageMgr>
{
    public bool IsShowItem => false;

    public void OnWheelEventPassStage(int passStage) { }
}
