namespace Snoutkin.Client;

/// <summary>A ticket on its way to the entrance.</summary>
public sealed class BetCardFlyAnimation : Component
{
    private static Node? s_destTrans;

    /// <summary>Spins bring tickets only while this is there.</summary>
    public static Node? DestTrans { get => s_destTrans.IsAlive() ? s_destTrans : null; set => s_destTrans = value; }

    protected override void Awake()
    {
        Node.SetParent(Global.Canvas.Content.Node);
        Node.SetAsLastSibling();
        (Node.LocalPosition, Node.Scale) = (0, 1);
    }
}
