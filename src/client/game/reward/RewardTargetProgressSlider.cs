/*
 * Spreads marks for a list of targets along a bar and turns a value into the share of the bar to
 * fill. Init must come before SetValue: it sorts the targets, settles the Auto type and creates
 * the marks, and FillOf then uses the same type and targets. Marks and targets share one index, in
 * ascending order of value, which the fill callback and the lookups by index rely on.
 * SetProgressValue goes round the targets and sets a share directly.
 */
namespace Snoutkin.Client;

/// <summary>A value on a bar at which something is given. Features add what they need.</summary>
public class RewardTargetData(int value = 0, RewardData? reward = null)
{
    public int Value = value;
    public RewardData? reward = reward;

    /// <summary>
    /// Ascending order, in the form that List.Sort takes. CompareTo cannot overflow as a
    /// subtraction of two values could.
    /// </summary>
    public static int SortByValue(RewardTargetData a, RewardTargetData b) => a.Value.CompareTo(b.Value);
}

/// <summary>Where the marks of a bar stand: by their values, or all as far from one another.</summary>
public enum TargetSliderType { Auto = 0, DivideWithSameDensity = 1, DivideWithSameDistance = 2 }

/// <summary>A progress bar with prizes along it. Reaching a prize's value brings the filling exactly to its mark.</summary>
public sealed class RewardTargetProgressSlider : Component
{
    private const string Tag = "[RewardTargetProgressSlider]", AppearClip = "wishTargetBoxAppear";
    private const float FillSeconds = 0.8f, CrowdedShare = 0.25f;

    [FromTemplate] private TargetSliderType _sliderType;
    [FromTemplate] private bool _showOriginItem;

    /// <summary>Above 0 no mark stands beyond it.</summary>
    [FromTemplate] private float _endPointMaxPos = -1;
    [Child("Fill")] private UIFillSlicedImage _progressSlicedImage = null!;
    [Child("Marks")] private Node _itemParentTrans = null!;
    [Child("Origin", Optional = true)] private Node? _originItemGO = null;
    [Child("Mark")] private Template _markTemplate = null!;
    [Child("Front", Optional = true)] private Node? _progressFrontBg = null;
    private readonly List<Node> _itemGoList = [];
    private List<RewardTargetData> _targetDataList = [];
    private Action<Node, int>? _setItemAction;
    private float _wholeSliderLength;
    private bool _initGoStatus, _initWithAnima;
    private Tween? _tween;

    /// <summary>
    /// Relies on the ascending order made in Init. The 1 for an empty list keeps FillOf from
    /// dividing by zero.
    /// </summary>
    public int MaxTargetValue => _targetDataList.Count > 0 ? _targetDataList[^1].Value : 1;
    public float SliderValue => _progressSlicedImage.sliceFillAmount;
    public Node? OriginItemGO => _originItemGO;

    /// <param name="setItemAction">Fills the mark of a target, counted in the order of their values.</param>
    public void Init<T>(List<T> targetDataList, Action<Node, int>? setItemAction, bool initGoStatus = true, bool initWithAnima = false) where T : RewardTargetData
    {
        (_initGoStatus, _initWithAnima) = (initGoStatus, initWithAnima);
        // Old marks go even when the new list is empty, which leaves a bar without marks.
        DestoryItemsAndClearData();
        if (targetDataList.Count > 0)
        {
            _wholeSliderLength = _progressSlicedImage.IsHorizontal ? _itemParentTrans.Width : _itemParentTrans.Height;
            _setItemAction = setItemAction;
            // A sorted copy, so the caller's list keeps its order. OrderBy is stable: targets of
            // equal value stay in the order they came in.
            _targetDataList = [.. targetDataList.OrderBy(static target => target.Value)];
            LoadMarks();
        }
        _originItemGO?.SetActive(_showOriginItem);
    }

    private void LoadMarks()
    {
        // Auto compares the first target with the last. Targets 10, 20, 30 give 0.33, above 0.25,
        // so marks stand in proportion to their values; 5, 20, 100 give 0.05, so they stand at
        // 1/3, 2/3 and 1, where the low ones would otherwise crowd at the start. The choice
        // replaces Auto in the field and so holds for later Init calls too.
        if (_sliderType == TargetSliderType.Auto)
            _sliderType = (float)_targetDataList[0].Value / MaxTargetValue > CrowdedShare
                ? TargetSliderType.DivideWithSameDensity : TargetSliderType.DivideWithSameDistance;
        float length = _endPointMaxPos > 0 ? _endPointMaxPos : _wholeSliderLength;
        for (int i = 0; i < _targetDataList.Count; i++)
        {
            float share = _sliderType == TargetSliderType.DivideWithSameDensity
                ? (float)_targetDataList[i].Value / MaxTargetValue : (i + 1f) / _targetDataList.Count;
            var mark = _markTemplate.Create(_itemParentTrans);
            mark.SetActive(_initGoStatus);
            // Listed, activated and placed before the callback runs, so the callback can already
            // look the mark up by index or change its visibility.
            _itemGoList.Add(mark);
            mark.LocalPosition = _progressSlicedImage.IsHorizontal ? (length * share, mark.LocalPosition.Y) : (mark.LocalPosition.X, length * share);
            _setItemAction?.Invoke(mark, i);
            // Each mark starts a tenth of a second after the one before: the third at 0.2 seconds.
            if (_initWithAnima && mark.Get<ClipPlayer>() is { } player)
                Utils.DelayCall(() => player.Play(AppearClip), i * 0.1f);
        }
    }

    public void SetValue(int currentValue, bool showAni = false)
    {
        Debug.Log(StringUtils.Format(Tag + " _sliderType:{0}", _sliderType));
        float fill = FillOf(currentValue);
        // A tween still running would go on overwriting the fill set here.
        _tween?.Kill();
        if (showAni)
            TweenFill(fill);
        else
            _progressSlicedImage.sliceFillAmount = fill;
    }

    private float FillOf(int value)
    {
        if (_sliderType == TargetSliderType.DivideWithSameDensity)
            return (float)value / MaxTargetValue;
        // Auto is left only while Init has not yet been given a target, so there is nothing to
        // measure against.
        if (_sliderType == TargetSliderType.Auto)
            return 0;
        // Every target takes an equal part of the bar, and the value moves through the part
        // between its neighbours. With targets 10, 20, 50 and value 35, two are reached: 2/3 + (35
        // - 20) / (50 - 20) / 3 = 0.83. TakeWhile stops at the first target above the value, so
        // past the first one the divisor is positive even with duplicates.
        int count = Math.Max(1, _targetDataList.Count), reached = _targetDataList.TakeWhile(target => value >= target.Value).Count();
        float fill = (float)reached / count;
        if (reached >= _targetDataList.Count)
            return fill;
        int from = reached > 0 ? _targetDataList[reached - 1].Value : 0, to = _targetDataList[reached].Value;
        return fill + (float)(value - from) / (to - from) / count;
    }

    private void TweenFill(float fill)
    {
        Debug.Log(StringUtils.Format(Tag + " 3startValue: {0}, sliderValue:{1}", SliderValue, fill));
        // The start is read from the bar itself, so the movement continues from whatever is filled
        // now.
        _tween = Tween.Of(_progressSlicedImage, fill, FillSeconds, () => SliderValue, share => _progressSlicedImage.sliceFillAmount = share);
    }

    /// <param name="value">0 to 1.</param>
    public void SetProgressValue(float value, bool isAnim = false)
    {
        Debug.Log(StringUtils.Format(Tag + " SetProgressValue: {0}", value));
        if (isAnim)
            TweenFill(value);
        else
            _progressSlicedImage.sliceFillAmount = value;
    }

    public void RefreshItems()
    {
        // Runs the callback again on the existing marks with the same indices; nothing is created
        // or moved.
        for (int i = 0; i < _itemGoList.Count; i++)
            _setItemAction?.Invoke(_itemGoList[i], i);
    }

    public void ShowHideItems(bool show) => _itemGoList.ForEach(mark => mark.SetActive(show));

    public void DestoryItemsAndClearData()
    {
        _itemGoList.ForEach(static mark => mark.Destroy());
        _itemGoList.Clear();
        _targetDataList = [];
    }

    public void UpdateProgressFG(bool isShow) => _progressFrontBg?.SetActive(isShow);

    public void SetSliceImageSprite(Sprite? sprite)
    {
        if (sprite != null)
            _progressSlicedImage.Sprite = sprite;
    }

    /// <summary>
    /// The slider's own list, not a copy: the next Init empties it, and adding or removing marks
    /// would shift the indices used by RefreshItems.
    /// </summary>
    public List<Node> GetItemGoList() => _itemGoList;
    public T? GetItemComponent<T>(int index) where T : class => MarkAt(index)?.Get<T>();

    /// <summary>On the screen; zero for none.</summary>
    public Vec2 GetItemPosition(int index) => MarkAt(index) is { } mark ? Screens.WorldToScreen(mark.Position) : 0;

    /// <summary>
    /// An index out of range, negative ones included, gives null, which the two getters above pass
    /// on as null or zero.
    /// </summary>
    private Node? MarkAt(int index) => index >= 0 && index < _itemGoList.Count ? _itemGoList[index] : null;
}
