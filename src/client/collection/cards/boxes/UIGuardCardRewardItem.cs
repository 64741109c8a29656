/*
 * Puts the card back to the start of its flight whenever it is enabled: 300 units below its local
 * origin, unrotated, its light transparent. The flight itself isn't started here.
 */
namespace Snoutkin.Client;

/// <summary>A card that flies.</summary>
public sealed class UIGuardCardRewardItem : Component
{
    private static readonly Vec2 FlightStart = (0, -300);

    [Child("Card")] private GuardCardItem _cardItem = null!;
    [Child("Light")] private Image _lightImg = null!;

    public Image LightImg => _lightImg;

    protected override void OnEnable()
    {
        Node.LocalPosition = FlightStart;
        _cardItem.Node.Rotation = 0;
        _lightImg.Color = Color.White.WithAlpha(0);
    }

    public void SetItem(RewardItemData reward) => _cardItem.SetItemByReward(reward);
}
