using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class AttackMgr : MonoSingleton<AttackMgr>
{
    public void StartAttack(JToken? target, int multiple) => WheelMgr.Instance.OnAttackComplete();
}
