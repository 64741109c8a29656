/*
 * Plays the light trail as two clips on one player: the flight with its particles, then the
 * arrival. ShowLightUpMapIsland starts it; OnComplete runs after each clip, and after the flight
 * it tells the owner and starts the arrival.
 */
namespace Snoutkin.Client;

/// <summary>A trail of light that flies over the map and lights the new island.</summary>
public sealed class OpenNextIslandParticleTraceView : Component
{
    private const string Flight = "lizi", Arrival = "tx";

    [Child("Spine")] private ClipPlayer _spine = null!;
    [Child("Particle")] private Node _particleGo = null!;
    private Action? _endTraceCallback;

    protected override void Awake()
    {
        _spine.Node.SetActive(false);
        _particleGo.SetActive(false);
        _spine.OnComplete = OnComplete;
    }

    public void SetEndTraceCallback(Action callback) => _endTraceCallback = callback;

    public void ShowLightUpMapIsland()
    {
        _spine.Node.SetActive(true);
        _particleGo.SetActive(true);
        _spine.Play(Flight);
    }

    private void OnComplete(string clip)
    {
        if (clip != Flight)
        {
            _spine.Node.SetActive(false);
            return;
        }
        _particleGo.SetActive(false);
        // Invisible for .12 seconds while the clips change; the node stays active because the
        // arrival plays on it.
        _spine.Alpha = 0;
        Utils.DelayCall(() => _spine.Alpha = 1, .12f);
        _endTraceCallback?.Invoke();
        _spine.Play(Arrival);
    }
}
