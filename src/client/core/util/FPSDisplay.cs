/*
 * Averages the frame time and writes it out as milliseconds and frames per second.
 */
namespace Snoutkin.Client;

/// <summary>Shows how long a frame takes.</summary>
public sealed class FPSDisplay : Component
{
    private static Node? instance;

    [Child("Text")] public Text text = null!;

    private float deltaTime;

    protected override void Awake()
    {
        // The newest display wins: an earlier one that still lives is destroyed.
        if (instance.IsAlive())
            instance.Destroy();
        instance = Node;
    }

    /// <summary>
    /// Moves a tenth of the way to the newest frame: from 0, frames of 20 ms give 2, then 3.8.
    /// </summary>
    protected override void Update() => deltaTime += (GameTime.Delta - deltaTime) * 0.1f;

    protected override void LateUpdate() =>
        text.Content = StringUtils.Format("{0} ms ({1} fps)", (int)(deltaTime * 1000), deltaTime > 0 ? (int)(1 / deltaTime) : 0);
}
