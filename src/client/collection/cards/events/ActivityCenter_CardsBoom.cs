/*
 * Fetches the offers each time the page is enabled and deals them out to the boxes that Awake
 * found below it. Offers and boxes are matched by position alone, so the order of both matters.
 */
namespace Snoutkin.Client;

/// <summary>The card rain's page: what each kind of box holds on top.</summary>
public sealed class ActivityCenter_CardsBoom : Component
{
    private List<CardsBoomBox> _boxes = [];

    protected override void Awake() => _boxes = Node.GetAllInChildren<CardsBoomBox>();
    protected override void OnEnable() => StartRoutine(GuardCardMgr.Instance.GetGuardBoxProductList(Show));

    private void Show(List<GuardBoxProductItemData> offers)
    {
        // Unknown kinds go first, so they take up no box. With three offers left, a fourth box
        // gets null and hides its bonus.
        var boxes = offers.FindAll(static offer => offer.Type != GuardBoxType.Unknown);
        for (int i = 0; i < _boxes.Count; i++)
            _boxes[i].SetData(boxes.ElementAtOrDefault(i));
    }
}

public sealed class CardsBoomBox : Component
{
    [Child("Addition")] private Node _addition = null!;
    [Child("Addition/Text")] private Text _additionText = null!;

    public void SetData(GuardBoxProductItemData? offer)
    {
        _addition.SetActive(offer is { BonusCardNum: > 0 });
        _additionText.Content = StringUtils.Format("+{0}", offer?.BonusCardNum ?? 0);
    }
}
