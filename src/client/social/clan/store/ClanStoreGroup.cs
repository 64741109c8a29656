/*
 * Sizes the row, makes one cell for each product and, where there is a heading, runs the event's
 * countdown in it.
 */
namespace Snoutkin.Client;

/// <summary>One shelf; that of the running event counts its time.</summary>
public sealed class ClanStoreGroup : Component
{
    [Child("Cells")] private Node _container = null!;
    [Child("Cell")] private Template _clanStoreItemPerfab = null!;

    // Only on the shelf of the event.
    [Child("Head/Text", Optional = true)] private Text? _headText = null;
    [Child("Head/Help", Optional = true)] private Button? _helpBtn = null;

    private Routine? _countDown;

    protected override void Awake()
    {
        if (_helpBtn != null)
            _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
                new UICommonHelpPanelParam(Language.GetText("Clan.StoreView.Rule", true)));
    }

    public void SetData(ClanStoreData shelf, float height)
    {
        Node.SetSize((Node.Width, height));
        // SetData may run again on the same row, so the old cells go at once, before new ones are
        // added to the container.
        _container.DestroyChildren(now: true);
        foreach (var product in shelf.productList)
            _clanStoreItemPerfab.Create<ClanStoreProductItemView>(_container).SetItemData(product);
        // The older routine must end first, or two would write to the same heading.
        StopRoutine(_countDown);
        if (_headText != null)
            _countDown = this.CountDown(_headText, ClanLimitTaskLabel.TimeLeft, null, "Clan.StoreView.Group.1");
    }
}
