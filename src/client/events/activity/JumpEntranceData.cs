/*
 * Makes creators for records whose tap runs one given action, a jump or the opening of a window;
 * the action is bound when the creator is made, before an entry arrives.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A door that only leads to its feature.</summary>
public sealed class JumpEntranceData(Action _open) : ActivityData
{
    public override void HandleEntranceClick() => _open();

    public static Func<JToken?, ActivityData> To(JumpType target) => To(() => Jump(target));

    public static Func<JToken?, ActivityData> To(WinID window) =>
        To(() => UIManager.Open(window));

    private static Func<JToken?, ActivityData> To(Action open) => json => Create(new JumpEntranceData(open), json);
}
