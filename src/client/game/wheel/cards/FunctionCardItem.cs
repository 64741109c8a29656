/*
 * Draws one kind of function card and turns a tap on it into an event. SetData has to come first:
 * it keeps the record, fills in the texts and pictures, and so lets the waiting CountDown start
 * its ticks of one second. A tap raises FunctionCardUseEvent, which the cards themselves listen
 * for: they switch off, and those of another kind fade away. SetUse gives the chosen look, both to
 * the tapped card and to a copy that is filled with isUse true.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The face of a function card: in the panel, on its way to the wheel, and as a prize.</summary>
public sealed partial class FunctionCardItem : Component
{
    [Child("Card")] private Button _btn = null!;
    [Child("Card")] private Image _cardImg = null!;
    [Child("Card/Name")] private Text _nameText = null!;
    [Child("Card/NumBg/Num")] private Text _numText = null!;
    [Child("Card/Time")] private Text _timeText = null!;
    [Child("Card/Icon")] private Image _icon = null!;
    [Child("Card/Lock", Optional = true)] private Image? _lockIcon;
    [Child("Card/NumBg")] private Image _numTxtImg = null!;
    [Child("Card")] private Group _canvasGroup = null!;
    [Child("Skeleton")] private ClipPlayer _skeleton = null!;
    private const float SmallestWords = 15;
    private static readonly Color InUse = Color.Parse("A3560C");

    private ObjectCache? _objectCache;
    private FunctionCardData? _data;
    private bool _isUse, _isEnable = true;

    /// <summary>Shown as a prize: no countdown, never locked.</summary>
    public bool isReward { get; set; }

    protected override void Awake()
    {
        _btn.OnClick += OnItemClickHandle;
        _skeleton.Node.SetActive(false);
        this.Hear(EventNames.FunctionCardUseEvent, OnFunctionCardUseHandle);
    }

    protected override void OnEnable() => StartRoutine(CountDown());

    public void SetIsEnable(bool isEnable) => _isEnable = isEnable;

    public void SetData(FunctionCardData data, bool isUse)
    {
        (_data, _isUse, _objectCache) = (data, isUse, Global.Assets.FunctionCardAssets);
        _nameText.Content = Language.GetText("Store.PropertyName." + data.key, true);
        _numText.Content = "X" + data.num;
        _lockIcon?.Node.SetActive(IsLockShow());
        _timeText.Content = data.LeftTime >= 1 ? Utils.SecondToHMS(data.LeftTime) : "";
        if (isUse)
            SetUse();
        // A kind without cards takes the picture with the suffix, so "FunctionCardIconFire"
        // becomes "FunctionCardIconFire_Lock"; a prize keeps the plain one even at 0.
        _icon.Sprite = _objectCache?.GetSprite(data.num == 0 && !isReward ? data.iconName + "_Lock" : data.iconName);
        _icon.SetNativeSize();
    }

    /// <summary>
    /// With a font size of 30, a scale of 0.5 gives 15 and passes, while 0.35 gives 10.5 and fails.
    /// </summary>
    public bool IsReadable(float scale) => _nameText.FontSize * scale >= SmallestWords;

    /// <summary>The picture says enough, and one card needs no number.</summary>
    public void ShowPictureOnly(bool hasNumber)
    {
        _nameText.Node.SetActive(false);
        _numTxtImg.Node.SetActive(hasNumber && _data?.num > 1);
    }

    private bool IsLockShow() => !isReward && !(_isUse && _data!.LeftTime > 0) && _data!.num < 1;

    /// <summary>The look of the chosen card. It takes no more taps and hears of no other card.</summary>
    public void SetUse()
    {
        _timeText.Content = "";
        Enabled = false;
        _isEnable = false;
        SetPicture(_cardImg, "BG2");
        SetPicture(_numTxtImg, "TextBG2");
        _nameText.Color = InUse;
        if (_numText.Get<Outline>() is { } outline)
            outline.Color = InUse;
    }

    private void SetPicture(Image image, string name)
    {
        // A picture that the cache lacks leaves the old one in place instead of blanking the card.
        image.Sprite = _objectCache?.GetSprite(name) ?? image.Sprite;
        image.SetNativeSize();
    }

    private void OnItemClickHandle()
    {
        if (!_isEnable || _data == null)
            return;
        var cards = FunctionCardMgr.Instance;
        // A tap on the kind in use takes it back. This comes before the check for an empty stock,
        // so a kind that has just run out can still be cancelled. The manager's countdown stops
        // silently once the card is no longer its own, so the wheel has to be reset from here.
        if (cards.UsingCardData?.key == _data.key)
        {
            cards.UsingCardData = null;
            EventCenter.Invoke(EventNames.ResetWheelItemsEvent);
            Debug.Log("[FunctionCardItem] cancel function card ");
            return;
        }
        if (_data.num <= 0)
            return;
        EventCenter.Invoke(EventNames.FunctionCardUseEvent, new FunctionCardUseParams(_data, Node.Position, () => Node.SetActive(false)));
        // The panel may have closed and destroyed this card within the 0.1 seconds, hence the
        // check that it is alive.
        Utils.DelayCall(() =>
        {
            if (this.IsAlive())
                SetUse();
        }, 0.1f);
    }

    private void OnFunctionCardUseHandle(object? args)
    {
        if (args is not FunctionCardUseParams chosen)
            return;
        Enabled = false;
        if (chosen.data.key != _data?.key)
            PlayDisAppearAniamtion();
    }

    private IEnumerator CountDown()
    {
        // The component can be enabled before SetData has run, and the loop below reads the
        // record.
        yield return Wait.Until(() => _data != null);
        while (!isReward && !_isUse && _data!.num > 0)
        {
            if (_data.LeftTime > 0)
            {
                _timeText.Content = Utils.SecondToHMS(_data.LeftTime);
            }
            else
            {
                // The first card is over. Dropping it moves LeftTime on to the next one, and
                // SetData redraws number, time and lock; with none left, num is 0 and the loop
                // ends.
                _data.SubFunctionCard();
                SetData(_data, false);
            }
            yield return Yielders.GetWaitForSeconds(1);
        }
    }
}
