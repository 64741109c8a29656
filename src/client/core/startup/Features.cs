using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Everything that the features say about themselves. The game's shared tables are read from here.</summary>
public sealed partial class Features
{
    private const int Last = int.MaxValue;

    private Features()
    {
        foreach (var feature in Implementations.Of<IFeature>())
            feature.Register(this);
    }

    public static Features All { get; } = new();

    internal List<(int Place, Action<Node> Add)> Managers { get; } = [];
    internal Dictionary<WinID, string> WindowPaths { get; } = [];
    internal Dictionary<string, Action<JObject>> Pushes { get; } = [];
    internal Dictionary<JumpType, Func<object?, IEnumerator>> Jumps { get; } = [];
    internal Dictionary<string, RewardKind> Rewards { get; } = [];
    internal Dictionary<GuideID, Func<GuideBase>> Guides { get; } = [];
    internal Dictionary<string, string> PropertyEvents { get; } = [];

    /// <summary>A manager that lives as long as a login session.</summary>
    /// <param name="place">Lower ones come to life earlier, those without a place after all others.</param>
    public void Manager<T>(int place = Last) where T : Component, new() => Managers.Add((place, static session => session.Add<T>()));

    /// <summary>A window and its template: "Bell/BellPopup" is "Assets/Bell/BellPopup".</summary>
    public void Window(WinID id, string template) => WindowPaths.Add(id, "Assets/" + template);

    /// <summary>Windows whose templates lie in one folder and are called like them.</summary>
    public void Windows(string folder, params ReadOnlySpan<WinID> ids)
    {
        foreach (var id in ids)
            Window(id, $"{folder}/{id}");
    }

    /// <summary>What happens when the servers tell something unasked.</summary>
    public void Push(string messageType, Action<JObject> handle) => Pushes.Add(messageType, handle);

    /// <summary>A way that other features take to this one.</summary>
    public void Jump(JumpType type, Func<object?, IEnumerator> way) => Jumps.Add(type, way);

    public void Jump(JumpType type, Func<IEnumerator> way) => Jump(type, _ => way());
    public void Jump(JumpType type, WinID opens) => Jump(type, _ => JumpInfoHelper.Open(opens));

    /// <summary>A reward that is not drawn, shown or explained as all others are.</summary>
    public void Reward(string property, RewardKind kind) => Rewards.Add(property, kind);

    public void Guide(GuideID id, Func<GuideBase> make) => Guides.Add(id, make);

    /// <summary>Something that players own, and the event that tells of its change.</summary>
    public void Property(string name, string changeEvent) => PropertyEvents.Add(name, changeEvent);
}
