using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A door that only leads to its feature, until that one brings a record of its own.</summary>
public sealed class JumpEntranceData(JumpType _target) : ActivityData
{
    public JumpEntranceData() : this(JumpType.None) { }

    public override void HandleEntranceClick()
    {
        if (_target == JumpType.None)
            ComingTip.Show();
        else
            Jump(_target);
    }

    public static Func<JToken?, ActivityData> To(JumpType target) => json => Create(new JumpEntranceData(target), json);
}
