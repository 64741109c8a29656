/*
 * Shows one wild card with a countdown and a button that leads to the exchange panel. Show opens
 * the window with the reward as its parameter, and the window closes when the countdown ends or
 * when it was given no reward. MagicGuardCardItem, which draws the picture, serves the exchange
 * panel as well.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Reminds the player of a wild card, as long as it lasts.</summary>
public sealed class GuardMagicCardTipPanel : UIWin
{
    [Child("Panel/Content/Card")] private MagicGuardCardItem _card = null!;
    [Child("Panel/Content/Countdown/Text")] private CountdownTimeText _countdown = null!;
    [Child("Panel/Content/Use")] private Button _useBtn = null!;
    private RewardItemData? _reward;

    public static IEnumerator Show(RewardItemData reward) => UIManager.Instance.OpenWin(WinID.GuardMagicCardTipPanel, null, reward);

    protected override void OnAwake()
    {
        base.OnAwake();
        _useBtn.OnClick += () =>
        {
            CloseWithoutParam();
            if (_reward != null)
                CoroutineProxy.Start(MagicCardExchangePanel.Show(_reward));
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _reward = openParams as RewardItemData;
        if (_reward == null)
        {
            CloseWithoutParam();
            return;
        }
        _card.SetData(_reward);
        // The countdown takes a point in time, so the seconds left are added to the present: at
        // 1000 with 60 left it is given 1060.
        _countdown.StartCountdown(NewDays.LocalTimeStamp + _reward.LeftSecond, CloseWithoutParam);
    }
}

/// <summary>The picture of a wild card.</summary>
public sealed class MagicGuardCardItem : Component
{
    [Child("Picture")] private Image _cardImg = null!;

    /// <summary>The ordinary one, the purple one, the one for diamond cards.</summary>
    [FromTemplate] private List<Sprite> _cardSprites = [];

    /// <summary>
    /// Kinds not named here take picture 0. If the list is too short for the index, the result is
    /// null and not an exception.
    /// </summary>
    public void SetData(RewardItemData item) => _cardImg.Sprite = _cardSprites.ElementAtOrDefault(
        item.PropertyName switch { PropertyNames.PurpleMagicCard => 1, PropertyNames.MagicCardDiamond => 2, _ => 0 });
}
