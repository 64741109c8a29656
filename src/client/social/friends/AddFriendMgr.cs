using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Asks others to be friends, and ends friendships.</summary>
public sealed class AddFriendMgr : ObjectSingleton<AddFriendMgr>
{
    private bool _isAdding;

    /// <summary>False at once while another request is on its way.</summary>
    public IEnumerator SendAddFriendRequest(int fuid, Action<bool>? callback, bool showTips)
    {
        if (_isAdding)
        {
            callback?.Invoke(false);
            yield break;
        }
        _isAdding = true;
        bool isDone = false;
        try
        {
            var operation = HTTP.SendRequest("relation/add", new WebForm { { "fuid", fuid } }, processErrorCodeByDefault: showTips);
            yield return operation;
            isDone = JsonUtils.GetRequestRet(operation.GetJsonData()) == 0;
        }
        finally
        {
            _isAdding = false;
        }
        callback?.Invoke(isDone);
    }

    public IEnumerator SendDelFriendRequest(int fuid, Action<bool>? callback)
    {
        var operation = HTTP.SendRequest("relation/del", new WebForm { { "fuid", fuid } });
        yield return operation;
        bool isDone = JsonUtils.GetRequestRet(operation.GetJsonData()) == 0;
        if (isDone)
            TopTip.Show(Language.GetText("Friend.DeleteSuccessTip"));
        callback?.Invoke(isDone);
    }

    public void OnReceiveAddFriendMsg(JToken push) { }
}
