namespace Snoutkin.Client;

public sealed class PopupMgr : Component
{
    private static PopupMgr? s_instance;

    public static PopupMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public bool PopupActive { get; private set; }

    protected override void Awake() => s_instance = this;
}
