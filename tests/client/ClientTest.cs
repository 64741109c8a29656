using System.Collections;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>An empty scene with a clock that the test turns, and a client that has heard of nothing yet.</summary>
public abstract class ClientTest : EngineRun
{
    protected static readonly DateTimeOffset Noon = new(2026, 3, 14, 12, 0, 0, TimeSpan.Zero);

    /// <summary>One for the process: downloads need not be copied for each test.</summary>
    internal static readonly string Data = Directory.CreateTempSubdirectory("snoutkin-test-").FullName;

    static ClientTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(Data, recursive: true);

    protected ClientTest() : base(Noon)
    {
        Debug.enabled = false;
        WebCall.Send = static _ => new SilentCall();
        EventCenter.RemoveAll();
        Language.Forget();
        GuideConfig.Reset();
        LoadAssets();
        Language.Initialize();
    }

    /// <summary>The game's own way to its content, as after the start-up.</summary>
    private static void LoadAssets()
    {
        BuiltContent.Open();
        DataFolder.Use(Data);
        Utils.StreamingAssets = Folders.Shipped;
        var node = NewNode("Assets");
        node.Add<GameAssetsManager>();
        node.Add<AssetBundleManager>();
        CoroutineProxy.Start(Load());

        static IEnumerator Load()
        {
            yield return AssetBundleManager.Instance.Initialize();
            yield return GameAssetsManager.Instance.LoadManifest();
            GameAssetsManager.Instance.SetActiveVariants([Language.CurrentLanguage]);
        }
    }

    protected static Node NewNode(string name = "Node") => new(name, Stage.Root);
}

/// <summary>Counts how often the game asked to be closed.</summary>
public sealed class Closing : Host
{
    public int Times { get; private set; }
    public override void CloseWindow() => Times++;
}

/// <summary>A network that never answers: a test that wants more brings its own.</summary>
public sealed class SilentCall : IWebCall
{
    public bool IsDone => false;
    public int Status => 0;
    public string Error => "";
    public byte[] Bytes => [];
    public void Dispose() { }
}
