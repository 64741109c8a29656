using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// The tester's console: texts that begin with "@" and are typed into ordinary fields of the game. It lives through logouts.
/// </summary>
public sealed partial class GameDebuger : Component
{
    private const string TemplatePath = "Assets/Debuger/{0}";

    private readonly GameCommandOverlay _fpsCmdHandler = new("FPSDisplay", PrefsKeys.Fps);
    private readonly GameCommandOverlay _langCmdHandler = new("LanguageSelector", PrefsKeys.LanguageSelector);
    private readonly GameCommandLog _logCmdHandler = new();
    private bool _isTestToolInit;

    public static GameDebuger? Instance { get; private set; }

    public static GameDebuger GetInstance()
    {
        if (Instance.IsAlive())
            return Instance;
        var node = new Node(nameof(GameDebuger), Stage.Root);
        node.Stretch();
        return node.Add<GameDebuger>();
    }

    protected override void Awake()
    {
        if (Instance.IsAlive())
        {
            Debug.LogError("Duplicated Game Debuger!");
            Remove();
            return;
        }
        Instance = this;
        _fpsCmdHandler.Restore();
        _logCmdHandler.Restore();
        _langCmdHandler.Restore();
    }

    /// <summary>Puts the test tools on the screen, once.</summary>
    public void CreateDebugButton()
    {
        if (_isTestToolInit)
            return;
        _isTestToolInit = true;
        InstGameobject("TestTool", false, null);
    }

    public void CloseLangSelector() => _langCmdHandler.Hide();
    public void DestroyReporter() => _logCmdHandler.Close();

    /// <param name="callback">Gets the new object, or nothing when there is no such template.</param>
    public void InstGameobject(string name, bool isSetParent, Action<Node?>? callback) =>
        StartRoutine(Load(StringUtils.Format(TemplatePath, name), isSetParent ? Node : Stage.Root, callback));

    private static IEnumerator Load(string path, Node parent, Action<Node?>? callback) =>
        GlobalAssets.LoadAsset<Template>(path, template =>
        {
            var go = template?.Create(parent);
            callback?.Invoke(go);
        });

    public static void DestroyGo(Node? go) => go?.Destroy();
}
