/*
 * Shows one set of pieces and a box that opens the reward panel for it. SetData draws everything
 * from the given set and remembers it. When a piece count changes, the item redraws itself from
 * that memory, so the panel around it need not pass the set in again.
 */
namespace Snoutkin.Client;

/// <summary>A set of pieces with its box. The box shakes when the set is whole.</summary>
public sealed class CoinMinerExchangeItem : Component
{
    private const string Ready = "3";

    [Child("Box")] private Button _giftBtn = null!;
    [Child("Box/Anim")] private ClipPlayer _boxAnim = null!;
    [Child("Pieces")] private Node _pieces = null!;
    private Image[] _pieceItem = [];
    private ExchangeItemData? _data;

    protected override void Awake()
    {
        _pieceItem = [.. _pieces.Children.Select(static piece => piece.Get<Image>()!)];
        // Reads _data at the click, so the panel gets the set shown now and not the one from
        // Awake.
        _giftBtn.OnClick += () => UIManager.Open(WinID.CoinMinerExchangeRewardPanel, _data);
        this.Hear(EventNames.MinePieceNumChange, OnPieceNumChange);
    }
    private void OnPieceNumChange(object? _) => SetData(_data);

    public void SetData(ExchangeItemData? group)
    {
        _data = group;
        // An item without a set hides itself, and stays hidden when a piece change calls SetData
        // again with the same null.
        Node.SetActive(group != null);
        if (group == null)
            return;
        // The slots are fixed by the layout. A set of three pieces in five slots gives null for
        // the last two, and ShowPiece hides them.
        for (int i = 0; i < _pieceItem.Length; i++)
            ShowPiece(_pieceItem[i], group.pieceId.ElementAtOrDefault(i));
        bool isWhole = CoinMinerMgr.Instance.CanExchangeItem(group.pieceId);
        // Comes before the check, so a box whose set is no longer whole goes back to its pose too.
        _boxAnim.SetupPose();
        if (!isWhole)
            return;
        Debug.Log("[CoinMinerExchangeItem] can get Reward groupId: " + group.groupId);
        _boxAnim.Play(Ready, loop: true);
    }

    private static void ShowPiece(Image image, string? piece)
    {
        image.Node.SetActive(piece != null);
        if (piece == null)
            return;
        string name = PropertyNames.MinePiece + piece;
        image.Sprite = GetSprite(name);
        // Only their colours tell the miners apart: a missing one is pale, not grey.
        image.Alpha = CoinMinerMgr.Instance.GetPropNumById(name) > 0 ? 1 : .35f;
    }

    /// <summary>The event's own look goes first.</summary>
    private static Sprite? GetSprite(string name) =>
        (ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { SkinName.Length: > 0 } ? SkinUIMgr.Instance.GetSpriteFromImages("coinMiner", name) : null)
            ?? Global.Assets.RewardAssets?.Get(name);
}
