namespace Snoutkin.Client;

/// <summary>Runs the guides that explain a feature when it is met for the first time.</summary>
public sealed class GuideMgr : Component
{
    private static GuideMgr? s_instance;

    public static GuideMgr Instance
    {
        get
        {
            if (!s_instance.IsAlive())
                s_instance = new Node(nameof(GuideMgr), Stage.Root).Add<GuideMgr>();
            return s_instance;
        }
    }

    public bool IsGuiding() => false;
}
