namespace Snoutkin.Client;

public sealed class GameDebuger : Component
{
    private static GameDebuger? s_instance;

    public static GameDebuger GetInstance() =>
        s_instance.IsAlive() ? s_instance : s_instance = new Node(nameof(GameDebuger), Stage.Root).Add<GameDebuger>();
}
