namespace Snoutkin.Client;

public sealed class LuckyBoxMgr : MonoSingleton<LuckyBoxMgr>
{
    /// <summary>The kind of a box that names none.</summary>
    public const int DefaultBoxId = 202;
}
