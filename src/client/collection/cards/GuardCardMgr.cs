/*
 * Gives callers fixed answers about the card feature, while CheckAndGetGroupReward, being an
 * iterator, runs its callback only once the returned routine is first stepped, then ends.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class GuardCardMgr : MonoSingleton<GuardCardMgr>
{
    public bool HasInitGuardCardInfo => false;
    public GuardCardData? Data { get; private set; }
    public bool IsGuardOpen() => false;
    public bool IsSetBlastOnline() => false;
    public bool IsSetBlastSpecialItem(string itemName) => false;
    public string GetCurAwardRateRange() => "0";
    public void OnReceiveCardHandler(JToken push) { }

    public IEnumerator CheckAndGetGroupReward(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}
