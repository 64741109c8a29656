using System.Collections;

namespace Snoutkin.Client;

public sealed class MessageCenterMgr : MonoSingleton<MessageCenterMgr>
{
    public int IsAmsg { get; set; }
    public int rewardCount => 0;
    public void ReceiveNewMessageHandler() { }

    public IEnumerator LoadLanguageConfig()
    {
        yield break;
    }
}
