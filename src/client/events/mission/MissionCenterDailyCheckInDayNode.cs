/*
 * Draws one day: its label, its reward and the mark of a claimed day. SetClaimed remembers the
 * last state, so that redrawing the whole row with animation pops only the marks that are new.
 */
namespace Snoutkin.Client;

/// <summary>One day of the row.</summary>
public sealed class MissionCenterDailyCheckInDayNode : Component
{
    private const float PopSeconds = .12f;

    /// <summary>The pictures of few coins and little energy are small.</summary>
    private static readonly int[] SmallPictures = [1, 2, 101, 102, 103];

    [FromTemplate] private float _pictureSize = 1;
    [Child("Day")] private Text _dayText = null!;
    [Child("Num")] private Text _numText = null!;
    [Child("Claimed")] private Node _claimed = null!;
    [Child("Item")] private Image _itemImage = null!;

    private Vec2 _markScale;
    private bool _isClaimed;

    protected override void Awake()
    {
        // The pop ends at this scale, so it is read before a pop can change it.
        _markScale = _claimed.Scale;
        _claimed.SetActive(false);
    }

    /// <param name="day">Counted from 1.</param>
    public void SetDay(int day) => _dayText.Content = Language.GetText("MissionCenter.DailyCheckIn.Day" + day);

    public void SetReward(RewardItemData reward, int picture)
    {
        PropertyUtils.SetRewardNumText(_numText, reward, "{0}");
        _itemImage.Sprite = Global.Assets.StoreAtlas?.Get("store_prd_" + picture);
        _itemImage.SetNativeSize();
        // With a _pictureSize of 1, a listed picture is drawn at .75 of its native size and
        // another one at .6.
        _itemImage.Node.Scale = (SmallPictures.Contains(picture) ? .75f : .6f) * _pictureSize;
    }

    public void SetClaimed(bool isClaimed, bool hasAnimat)
    {
        bool isNew = isClaimed && !_isClaimed;
        _isClaimed = isClaimed;
        _claimed.SetActive(isClaimed);
        if (!isNew || !hasAnimat)
            return;
        // Starts at double size, then goes to .8, 1.2 and 1 times the mark's scale in .36 seconds.
        _claimed.Scale = _markScale * 2;
        Tween.Sequence(_claimed.ScaleTo(_markScale * .8f, PopSeconds), _claimed.ScaleTo(_markScale * 1.2f, PopSeconds), _claimed.ScaleTo(_markScale, PopSeconds));
    }
}
