using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class PetMgr : MonoSingleton<PetMgr>
{
    private const float Timeout = 10;

    public PetRuntimeData Data { get; } = new();

    protected override void OnAwake()
    {
        base.OnAwake();
        EventCenter.AddListener(EventNames.EnterMainScene, OnLoginSucc);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventCenter.RemoveListener(EventNames.EnterMainScene, OnLoginSucc);
    }

    private void OnLoginSucc(object? _) => StartRoutine(GetInfo());

    public IEnumerator GetInfo()
    {
        var operation = HTTP.SendRequest("pet/get", timeout: Timeout);
        yield return operation;
        var reply = operation.GetJsonData();
        if (JsonUtils.GetRequestRet(reply) == 0)
            Data.ParseData(reply);
    }

    /// <summary>Sends the dog to look for the cash king among the islands of the present raid.</summary>
    public static IEnumerator RequestFindCashKing(int petId, Action<bool, JToken?>? callback)
    {
        var operation = HTTP.SendRequest("pet/cashKing", new WebForm { { "petId", petId } }, timeout: Timeout);
        yield return operation;
        var reply = operation.GetJsonData();
        callback?.Invoke(JsonUtils.GetRequestRet(reply) == 0, reply);
    }

    public void SetFollowPetInfo(JToken? json) { }
    public bool HasPet() => false;

    /// <summary>0 while no pet follows the player.</summary>
    public int FollowPetID => 0;
    public void OpenPet() => ComingTip.Show();
}
