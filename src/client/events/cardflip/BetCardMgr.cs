namespace Snoutkin.Client;

public sealed class BetCardMgr : MonoSingleton<BetCardMgr>
{
    public bool CanShow { get; set; } = true;
    public void Open(bool isFromEntrance, Action? callback) => callback?.Invoke();
}
