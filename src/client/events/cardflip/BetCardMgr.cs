namespace Snoutkin.Client;

public sealed class BetCardMgr : MonoSingleton<BetCardMgr>
{
    public bool CanShow { get; set; } = true;
    public BetCardData? GetBetCardData() => null;
    public void Open(bool isFromEntrance, Action? callback) 
    {
        if (isFromEntrance)
            ComingTip.Show();
        callback?.Invoke();
    }
}
